/*
 * Checks how a written unit becomes a stock unit and how a line's quantity turns into its card's.
 * Lines pass through changedLine and lineInput, so a suggested factor is tested together with the
 * conversion that uses it. The last test follows one factor through new names and another card
 * unit.
 */
import { expect, test } from 'vitest'
import type { StockProduct } from '../../../records'
import { changedLine, emptyLine, lineAmong, lineInput } from './intakeLine'
import { conversionOf, normalizeIntakeUnit } from './lineUnits'

test.each([
  ['mililitr', 'ml'],
  ['mililitrów', 'ml'],
  ['Litry', 'l'],
  ['centylitr', 'szt'],
  ['kilogram', 'kg'],
  ['KG', 'kg'],
  ['worek 25 kg', 'szt'],
  ['pęczek', 'szt'],
  ['skrzynka', 'szt'],
  [null, 'szt'],
])('"%s" on a document is counted in %s', (written, unit) => {
  expect(normalizeIntakeUnit(written)).toBe(unit)
})

function cardIn(unit: StockProduct['unit'], content: Partial<StockProduct> = {}) {
  return { id: 'card', name: 'Karta', unit, quantity: 0, ...content } as StockProduct
}

const weighed = { ingredientPerUnit: 125, ingredientUnit: 'g' } as const

// A kilogram over pieces of 125 g gives a factor of 8, so 2 kg make 16. Undefined means that
// stockQty is left out: the factor is unknown, or the units already agree.
test.each([
  [500, 'mililitr', 'Oliwa', cardIn('l'), 0.5],
  [2.5, 'kg', 'Mąka', cardIn('g'), 2500],
  [2, 'kg', 'Serek', cardIn('szt', weighed), 16],
  [4, 'szt', 'Masło 500 g', cardIn('kg'), 2],
  [6, 'szt', 'Sok 1,5l', cardIn('l'), 9],
  [4, 'szt', 'Masło 200 gram', cardIn('kg'), undefined],
  [3, 'worek 25 kg', 'Mąka', cardIn('kg'), undefined],
  [3, 'pęczek', 'Koperek', cardIn('szt'), undefined],
  [3, 'pęczek', 'Koperek', cardIn('pęczek'), undefined],
  [2, 'opak', 'Chusteczki', cardIn('szt'), undefined],
])('%d %s of "%s" go on stock', (qty, unit, name, card, stockQty) => {
  const line = changedLine({ ...emptyLine(), name, qty, unit }, { productId: 'card' }, [card])
  expect(lineInput(line, [card]).stockQty).toBe(stockQty)
})

test('a factor that somebody typed outlives another name, but not another unit of the card', () => {
  const card = cardIn('kg')
  const named = { ...emptyLine(), name: 'Masło 200 g', unit: 'szt' }
  const picked = changedLine(named, { productId: 'card' }, [card])
  expect(picked.factor).toBe(0.2)
  expect(changedLine(picked, { name: 'Masło 500 g' }, [card]).factor).toBe(0.5)
  // 12 differs from the suggested 0.2, so it counts as typed and a new name leaves it alone.
  const typed = changedLine(picked, { factor: 12 }, [card])
  const renamed = changedLine(typed, { name: 'Masło 500 g' }, [card])
  expect(renamed.factor).toBe(12)
  const inGrams = cardIn('g')
  // The 12 was meant for kg; a card in g drops it for the name's 500.
  const moved = lineAmong([inGrams])(renamed)
  expect(conversionOf(moved, inGrams)?.factor).toBe(500)
})
