/**
 * An evening outlasts an update of the application. The files that an open page hasn't fetched yet
 * are gone then, and its buttons lead nowhere: such a page begins anew, here or at the address that
 * was wanted. Says whether it does; without an answer from the server nothing is known.
 */
export async function renewOutdatedPage(wanted?: string): Promise<boolean> {
  const start = document.querySelector<HTMLScriptElement>('script[type=module][src*="/assets/"]')
  if (!start) return false
  const served = await fetch('/', { cache: 'no-store' })
    .then((reply) => (reply.ok ? reply.text() : ''))
    .catch(() => '')
  // What a café's network answers in the server's place is no newer application.
  if (!served.includes('id="app"') || served.includes(new URL(start.src).pathname)) return false
  if (wanted) location.assign(wanted)
  else location.reload()
  return true
}
