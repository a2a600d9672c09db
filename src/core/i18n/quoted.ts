/**
 * Puts words between the quotation marks of a language, which are looked up by its two-letter
 * code.
 */
const marks: Record<string, [opening: string, closing: string]> = {
  pl: ['„', '”'],
  ro: ['„', '”'],
  de: ['„', '“'],
  cs: ['„', '“'],
  en: ['“', '”'],
  tr: ['“', '”'],
  nl: ['‘', '’'],
  es: ['«', '»'],
  it: ['«', '»'],
  pt: ['«', '»'],
  ru: ['«', '»'],
  uk: ['«', '»'],
  fr: ['«\u00a0', '\u00a0»'],
}

/** Somebody's own words between the quotation marks of a language. */
export function quoted(words: string, language: string): string {
  // "de-AT" is cut to "de"; a language without an entry gets the Polish marks.
  const [opening, closing] = marks[language.slice(0, 2).toLowerCase()] ?? ['„', '”']
  return opening + words + closing
}
