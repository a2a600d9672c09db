/*
 * Draws a receipt as an SVG and returns it as a data URL. Each row is a pair of left and right
 * text placed by its index, and the height follows from the number of rows, so adding a row needs
 * no other change.
 */
import type { Venue } from '../server/world.ts'
import type { Receipt } from './receiptRecord.ts'

const signs: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;' }
const escaped = (text: string) => text.replace(/[&<>]/g, (sign) => signs[sign] ?? sign)

/** So many letters have room before the amount. */
const nameLength = 30
/**
 * The quantity counts towards the length: a text of 31 letters keeps 29 and gets the ellipsis as
 * its thirtieth.
 */
const shortened = (name: string) =>
  name.length > nameLength ? `${name.slice(0, nameLength - 1)}…` : name

/** The paper, drawn, as an address that a page can show. */
export function receiptPicture({ name }: Venue, { items, total, number }: Receipt, at: string) {
  const amount = (value: number) => value.toFixed(2).replace('.', ',')
  const rows = [
    [name, ''],
    [at, `#${number}`],
    ...items.map((line) => [shortened(`${line.qty} × ${line.name}`), amount(line.value)]),
    ['SUMA PLN', amount(total)],
  ]
  // Escaping comes after the shortening, so no escaped sign is cut in half.
  const texts = rows.flatMap(([left = '', right = ''], row) => {
    const y = 40 + row * 26
    return [
      `<text x="16" y="${y}">${escaped(left)}</text>`,
      `<text x="344" y="${y}" text-anchor="end">${escaped(right)}</text>`,
    ]
  })
  // Four rows give 144, with the last line of text at 118.
  const height = 40 + rows.length * 26
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 360 ${height}"><rect width="360" height="${height}" fill="#fff"/><g font-family="monospace" font-size="14">${texts.join('')}</g></svg>`
  return `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`
}
