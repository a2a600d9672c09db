/** Recognisers write in small letters: every sentence gets its capital. */
export function capitalizeSentences(text: string): string {
  return text.replace(
    /(^\s*|[.!?]\s+)(\p{Ll})/gu,
    (_, before: string, letter: string) => before + letter.toLocaleUpperCase(),
  )
}
