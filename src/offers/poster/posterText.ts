import { foldPolishText } from '@/core/i18n/foldPolishText'

/** How wide a text is at a size and weight. */
export type MeasureText = (text: string, size: number, weight: number) => number

/** Breaks a text into lines of this width, and inside a word only where that is wider by itself. */
export function wrapPosterText(
  text: string,
  width: number,
  measure: (text: string) => number,
): string[] {
  const lines: string[] = []
  let line = ''
  for (const word of text.split(/\s+/).filter(Boolean)) {
    const joined = line ? `${line} ${word}` : word
    if (measure(joined) <= width) {
      line = joined
      continue
    }
    if (line) lines.push(line)
    const letters = [...word]
    while (letters.length > 1 && measure(letters.join('')) > width) {
      let count = letters.length - 1
      while (count > 1 && measure(letters.slice(0, count).join('')) > width) count--
      lines.push(letters.splice(0, count).join(''))
    }
    line = letters.join('')
  }
  return line ? [...lines, line] : lines
}

export const nameWeight = 700
const nameSizes = { largest: 150, smallest: 104, step: 4 }

/** The venue's name in two lines, as large as that allows; a very long one takes more lines. */
export function layVenueName(name: string, width: number, measure: MeasureText) {
  const { largest, smallest, step } = nameSizes
  const linesAt = (size: number) =>
    wrapPosterText(name, width, (text) => measure(text, size, nameWeight))
  for (let size = largest; size > smallest; size -= step) {
    const lines = linesAt(size)
    if (lines.length <= 2) return { size, lines }
  }
  return { size: smallest, lines: linesAt(smallest) }
}

/** The largest size, from this one down, at which a text stands in one line. */
export function fitPosterLine(
  text: string,
  width: number,
  largest: number,
  weight: number,
  measure: MeasureText,
): number {
  let size = largest
  while (size > 24 && measure(text, size, weight) > width) size -= 4
  return size
}

/** The venue's name as a part of a file's name. */
export function posterFileSlug(name: string): string {
  const slug = foldPolishText(name)
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
    .slice(0, 40)
  return slug || 'morenta'
}
