const exactTypes = ['email', 'password', 'url', 'tel', 'search']
const exactNames = /mail|password|url|website|www|login|nip|regon|iban|kod|code|ssid/

/**
 * Whether a field takes sentences: addresses, logins, numbers and codes stay as they were said. What
 * neither type nor name tells, `autocapitalize="none"` does, to the phone's keyboard, too.
 */
export function isProseField(field: Element): boolean {
  if (field.getAttribute('autocapitalize') === 'none') return false
  if (field instanceof HTMLInputElement && exactTypes.includes(field.type)) return false
  const names = ['autocomplete', 'name', 'id'].map((name) => field.getAttribute(name) ?? '')
  return !exactNames.test(names.join(' ').toLowerCase())
}
