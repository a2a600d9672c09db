/*
 * Checks both ways of writing złoty against one table of amounts.
 */
import { expect, test } from 'vitest'
import { polishMoney, zlotyText } from './moneyTexts'

/** In this table "_" stands for the no-break space. */
const visible = (text: string) => text.replaceAll('\u00a0', '_')

// Only 1234.5 tells the two apart: cards leave four digits ungrouped. Zero is an amount, null a
// dash.
test.each([
  [null, '—', '—'],
  [0, '0,00_zł', '0,00_zł'],
  [1234.5, '1234,50_zł', '1_234,50_zł'],
  [12_345, '12_345,00_zł', '12_345,00_zł'],
  [8.575, '8,58_zł', '8,58_zł'],
])('%s is written %s and %s', (amount, card, elsewhere) => {
  expect(visible(polishMoney(amount))).toBe(card)
  expect(visible(zlotyText(amount))).toBe(elsewhere)
})
