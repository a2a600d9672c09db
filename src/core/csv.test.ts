/*
 * Checks the whole text that csvTable returns: the byte order mark, the quotes, the decimal comma,
 * and the apostrophe that keeps typed text such as "-2,5" from running as a formula.
 */
import { expect, test } from 'vitest'
import { csvTable } from './csv'

test('a table of figures begins for spreadsheets, and its lines end only between each other', () => {
  expect(csvTable(['Dzień', 'Przychód'], [['2027-03-24', 1234.5]])).toBe(
    '\uFEFF"Dzień";"Przychód"\r\n"2027-03-24";1234,5',
  )
})

test.each([
  [1234.5, '1234,5'],
  [-2.5, '-2,5'],
  [0.1 + 0.2, '0,30000000000000004'],
  [1e-7, '0,0000001'],
  [Infinity, ''],
  [NaN, ''],
  [null, '""'],
  [undefined, '""'],
  ['-2,5', `"'-2,5"`],
  ['=SUMA(A1)', `"'=SUMA(A1)"`],
  ['+48 600', `"'+48 600"`],
  ['@anna', `"'@anna"`],
  ['Zupa "dnia"; duża', '"Zupa ""dnia""; duża"'],
])('the cell %j is written %s', (cell, written) => {
  // Without headers the first line holds the byte order mark alone, so the cell is the second
  // piece.
  expect(csvTable([], [[cell]]).split('\r\n')[1]).toBe(written)
})
