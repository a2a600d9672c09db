/*
 * Checks the wrapping, sizing and file naming of poster texts with a made-up ruler instead of a
 * real font. Because a letter's width depends on the size alone, the expected lines and sizes
 * follow from counting characters.
 */
import { expect, test } from 'vitest'
import { fitPosterLine, layVenueName, posterFileSlug, wrapPosterText } from './posterText'

/** Every letter is as wide as a tenth of its size. */
const measure = (text: string, size: number) => (text.length * size) / 10

test.each([
  ['Bar Pod Lipą', 8, ['Bar Pod', 'Lipą']],
  ['  Bar \n Pod  Lipą ', 40, ['Bar Pod Lipą']],
  ['U Konstantynopolitańczyka', 10, ['U', 'Konstantyn', 'opolitańcz', 'yka']],
  ['Oko', 0.5, ['O', 'k', 'o']],
  [' ', 10, []],
])('"%s" on lines of %d letters', (text, width, lines) => {
  expect(wrapPosterText(text, width, (part) => part.length)).toEqual(lines)
})

// At 150 px a letter takes 15 px, so 300 px hold 20: "Restauracja Pod" and "Złotym Lwem" fit. At
// 104 px they hold 28, and the last name still needs three.
test.each([
  ['Restauracja Pod Złotym Lwem', 150, 2],
  ['Restauracja Stara Kamienica Rynek 12', 150, 2],
  ['Wyszynk Staropolskiego Gościnnego', 134, 2],
  ['Restauracja pod Starym Dębem i Młodą Lipą nad Wisłą', 106, 2],
  ['Restauracja pod Starym Dębem i Młodą Lipą nad Wisłą w Krakowie', 104, 3],
])('"%s" is set at %d px on %d lines', (name, size, lines) => {
  const laid = layVenueName(name, 300, measure)
  expect([laid.size, laid.lines.length]).toEqual([size, lines])
})

test('a long line shrinks in steps, but stays readable', () => {
  expect(fitPosterLine('Kraków', 60, 84, 500, measure)).toBe(84)
  // Six letters take 50.4 px at 84, 48 at 80 and 45.6 at 76, the first to fit in 47.
  expect(fitPosterLine('Kraków', 47, 84, 500, measure)).toBe(76)
  expect(fitPosterLine('Kraków', 1, 84, 500, measure)).toBe(24)
})

test.each([
  ['Café Łąka', 'caf-laka'],
  ['„Żółć & Gęś”', 'zolc-ges'],
  ['★★★', 'morenta'],
  ['a'.repeat(50), 'a'.repeat(40)],
])('the file of "%s"', (name, slug) => {
  expect(posterFileSlug(name)).toBe(slug)
})
