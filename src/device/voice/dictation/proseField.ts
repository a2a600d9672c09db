const exactTypes = ['email', 'password', 'url', 'tel', 'search']
const exactNames = /mail|password|url|website|www|login|nip|regon|iban|kod|code|ssid/

/** Whether a field takes sentences: addresses, logins, numbers and codes stay as they were said. */
export function isProseField(field: Element): boolean {
  if (field instanceof HTMLInputElement && exactTypes.includes(field.type)) return false
  const names = ['autocomplete', 'name', 'id'].map((name) => field.getAttribute(name) ?? '')
  return !exactNames.test(names.join(' ').toLowerCase())
}
