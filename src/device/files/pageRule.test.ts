import { expect, test } from 'vitest'
import { parsePageRule } from './pageRule'

// A margin of two lengths is not read, so `14mm 12mm` leaves the default 12; an unknown sheet
// keeps A4.
test.each([
  ['', [210, 297, 12]],
  ['@page { margin: 14mm; }', [210, 297, 14]],
  ['@page { size: A4 portrait; margin: 14mm; }', [210, 297, 14]],
  ['@page{margin:14mm}td{margin:1px}@page{size:a4 landscape;margin:8mm}', [297, 210, 8]],
  ['@page { size: A5 landscape; margin: 0; }', [210, 148, 0]],
  ['@page { size: 105mm 148mm; margin: 0; }', [105, 148, 0]],
  ['@page { size: A5 landscape } @page { margin: 14mm 12mm }', [210, 148, 12]],
  ['@page { size: letter }', [210, 297, 12]],
])('%s is a page of %j mm', (style, [widthMm, heightMm, marginMm]) => {
  expect(parsePageRule(style)).toEqual({ widthMm, heightMm, marginMm })
})
