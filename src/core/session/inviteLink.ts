/**
 * The token of an invitation to this application; null for any other text, whatever site a code
 * points to.
 */
export function inviteTokenOf(code: string, ownHost: string, staffHost: string): string | null {
  let link: URL
  try {
    link = new URL(code.trim())
  } catch {
    return null
  }
  const ours = link.host === ownHost || (staffHost !== '' && link.hostname === staffHost)
  const invitation = link.pathname.replace(/\/+$/, '') === '/invite'
  return ours && invitation ? link.searchParams.get('token') || null : null
}
