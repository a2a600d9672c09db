/** The domains of the one large mail service that delivers to the same box whatever the dots. */
const dotlessDomains = ['gmail.com', 'googlemail.com']

/** Whether two addresses reach the same mailbox, so that an invitation to one is for both. */
export function sameInviteEmail(one: string | null, other: string | null): boolean {
  return !!one && !!other && mailboxOf(one) === mailboxOf(other)
}

function mailboxOf(address: string): string {
  const text = address.trim().toLowerCase()
  const at = text.lastIndexOf('@')
  if (at <= 0) return text
  const domain = text.slice(at + 1)
  const tag = text.indexOf('+', 1)
  const name = text.slice(0, tag > 0 && tag < at ? tag : at)
  if (!dotlessDomains.includes(domain)) return `${name}@${domain}`
  return `${name.replaceAll('.', '')}@${dotlessDomains[0]}`
}
