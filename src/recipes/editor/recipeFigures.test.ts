/*
 * Checks the arithmetic behind a recipe's figures: what it makes, how far it is scaled, what goes
 * into it by unit and what it costs.
 */
import { expect, test } from 'vitest'
import { recipePricing } from './recipeCost'
import { recipeMakes, scaleFactor, sumByUnit } from './recipeFigures'

test.each([
  ['dish', null, 1],
  ['dish', 0, 1],
  ['dish', 1, 1],
  ['dish', 10, 10],
  ['semi', null, 1],
  ['semi', 0, 1],
  ['semi', 0.5, 0.5],
] as const)('the quantities of a %s with the yield %s make %s', (type, recipeYield, makes) => {
  expect(recipeMakes(type, recipeYield)).toBe(makes)
})

test('a recipe only grows for another amount than it makes', () => {
  expect(scaleFactor(25, 10)).toBe(2.5)
  // 10.0005 is too close to 10 to count as another amount, and 0 or NaN is no usable one; null
  // then means that nothing is scaled.
  for (const same of [10, 10.0005, 0, Number.NaN]) expect(scaleFactor(same, 10)).toBeNull()
})

test('what goes into a batch is summed up by weight, volume and pieces', () => {
  const line = (quantity: number, unit: 'g' | 'ml' | 'pcs' | null) => ({ quantity, unit })
  // The two weights meet in one sum, 500 + 250 = 750; the line without a unit is left out.
  const lines = [line(500, 'g'), line(200, 'ml'), line(250, 'g'), line(3, 'pcs'), line(9, null)]
  expect(sumByUnit(lines).map(({ sum, unit }) => `${sum} ${unit}`)).toEqual([
    '750 g',
    '200 ml',
    '3 pcs',
  ])
})

test('a dish costs what its goods do, also those that the venue makes itself', () => {
  const card = (ingredientName: string, unitPrice: number | null, ingredientPerUnit = 1000) => {
    return { ingredientName, unitPrice, ingredientPerUnit, isActive: true }
  }
  const semi = (name: string, batchYield: number, used: string) => {
    return {
      name,
      batchYield,
      unit: 'g' as const,
      lines: [{ name: used, quantity: 500, unit: 'g' as const }],
    }
  }
  // Flour goes by its first card: 4 / 1000 = 0.004, so 100 of it cost 0.4. Dough takes 500 of it,
  // which is 2 for a batch of 1000, so 100 cost 0.2. Salt has no price, which leaves Brine without
  // one too, and Loop finds its own entry still null while it is being reckoned.
  const costOf = recipePricing(
    [card('Flour', 4), card('Flour', 9), card('Salt', null)],
    [semi('Dough', 1000, 'Flour'), semi('Brine', 10, 'Salt'), semi('Loop', 10, 'Loop')],
  )
  const cost = (name: string) => costOf([{ name, quantity: 100 }])
  expect(cost('Flour')).toEqual({ amount: 0.4, isMore: false })
  expect(cost('Dough')).toEqual({ amount: 0.2, isMore: false })
  for (const unknown of ['Salt', 'Brine', 'Loop']) {
    expect(cost(unknown)).toEqual({ amount: 0, isMore: true })
  }
})
