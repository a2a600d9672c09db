const tags: Record<string, string> = {
  PL: 'pl-PL',
  EN: 'en-US',
  DE: 'de-DE',
  ES: 'es-ES',
  FR: 'fr-FR',
  IT: 'it-IT',
  PT: 'pt-PT',
  RU: 'ru-RU',
  UK: 'uk-UA',
  CS: 'cs-CZ',
  RO: 'ro-RO',
  NL: 'nl-NL',
  TR: 'tr-TR',
}

/** The tag by which recognisers and voices know a language: "pl" is "pl-PL". */
export function speechLangTag(code: string): string {
  if (code.includes('-')) return code
  return tags[code.toUpperCase()] ?? browserLanguageTag(code) ?? code
}

/** The variety of a language that this device's user prefers, else the one most people speak. */
function browserLanguageTag(code: string): string | null {
  const start = `${code.toLowerCase()}-`
  const preferred = navigator.languages.find((tag) => tag.toLowerCase().startsWith(start))
  if (preferred) return preferred
  try {
    const { language, region } = new Intl.Locale(code).maximize()
    return region ? `${language}-${region}` : null
  } catch {
    return null
  }
}
