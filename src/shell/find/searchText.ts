/** The form in which phrases are kept and compared: lower case, without accents or punctuation. */
export function normalizeSearchText(text: string): string {
  return (
    text
      .toLowerCase()
      // These two letters don't come apart into a base letter and an accent.
      .replaceAll('ł', 'l')
      .replaceAll('ı', 'i')
      .normalize('NFD')
      .replace(/[\u0300-\u036f]/g, '')
      .replace(/[^\p{L}\p{N}]+/gu, ' ')
      .trim()
  )
}
