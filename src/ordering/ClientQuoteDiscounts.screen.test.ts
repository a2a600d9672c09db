/*
 * Renders the discount rows of a quote and compares their texts, once with staff discounts kept
 * and once with those already shown on their lines hidden. The money formatter is plain String, so
 * each expected text is simply the name, a minus sign and the raw amount.
 */
import { expect, test } from 'vitest'
import { renderScreen } from '../../tests/screens/renderScreen'
import QuoteDiscounts from './ClientQuoteDiscounts.vue'

/**
 * Promotions 3 and 4 differ in lineLevel, so hiding drops "Za czekanie" but keeps the nameless
 * one, shown as "Rabat". Number 5 has amount 0 and gets no row either way.
 */
const discounts = [
  { promotionId: '1', kind: 'percent', name: 'Słodki tydzień', amount: 7.5, lineLevel: true },
  { promotionId: '2', kind: 'stamps', name: 'Dziesiąta kawa', amount: 16, lineLevel: true },
  { promotionId: '3', kind: 'staff', name: 'Za czekanie', amount: 3, lineLevel: true },
  { promotionId: '4', kind: 'staff', name: '', amount: 5, lineLevel: false },
  { promotionId: '5', kind: 'amount', name: 'Happy hour', amount: 0, lineLevel: true },
]

test.each([
  [false, ['Słodki tydzień−7.5', 'Nagroda za pieczątki−16', 'Za czekanie−3', 'Rabat−5']],
  [true, ['Słodki tydzień−7.5', 'Nagroda za pieczątki−16', 'Rabat−5']],
])('with staff discounts shown on their lines: %s', async (hideStaffLines, rows) => {
  const quote = { total: 100, lines: [], discounts }
  const { container } = await renderScreen(QuoteDiscounts, {
    props: { quote, money: String, hideStaffLines },
  })
  const shown = [...container.querySelectorAll('[data-kind]')]
  expect(shown.map((row) => row.textContent)).toEqual(rows)
})
