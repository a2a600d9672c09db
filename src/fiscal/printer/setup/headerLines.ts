/**
 * The lines of a receipt's header without the printer's signs for large or bold letters: an "&" with
 * the letter or digit behind it. A doubled "&" stands for itself.
 */
export function headerLines(text: string | null | undefined): string[] {
  return (text ?? '')
    .replace(/&&|&[a-z\d]/gi, (sign) => (sign === '&&' ? '&' : ''))
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean)
}
