/*
 * Checks how proposed recipe lines are normalised, flagged for stock and merged into the list of
 * drafts. Butter and the half-made dough are the known ingredients in all the larders, which
 * differ only in their cards: a list with butter, an empty list, or null.
 */
import { expect, test } from 'vitest'
import type { Ingredient } from '@/recipes/records'
import {
  addRecipeProposalRow,
  lineStockFlags,
  recipeUnitOf,
  roundRecipeQty,
  withIngredient,
  type RecipeDraftLine,
} from './recipeDrafts'

const ingredient = (id: string, isSemiFinished = false) =>
  ({ id, name: id, unit: 'g', isSemiFinished }) as Ingredient
const butter = ingredient('butter')
const ingredients = [butter, ingredient('dough', true)]
const larder = { ingredients, cardIngredientIds: ['butter'] }

test('recipes count in grams, millilitres and pieces, to the hundredth', () => {
  const units = ['g', 'ML', 'kg', 'szt', '', undefined]
  expect(units.map(recipeUnitOf)).toEqual(['g', 'ml', 'pcs', 'pcs', 'g', 'g'])
  // Rounding alone would turn 0.004 into 0, so it shows the floor of 0.01.
  expect([0.004, 12.346, 5].map(roundRecipeQty)).toEqual([0.01, 12.35, 5])
})

const line = (ingredientId: string | null, said = {}): RecipeDraftLine => {
  return { key: 0, ingredientId, name: '', quantity: 1, unit: 'g', ...said }
}
const nobodyKnows = { ingredients, cardIngredientIds: null }
const noCards = { ingredients, cardIngredientIds: [] }

test.each([
  ['has a card', line('butter'), larder, ''],
  ['has none', line('butter'), noCards, 'noCard'],
  ['may have one', line('butter'), nobodyKnows, ''],
  ['has none, says the server', line('butter', { noCard: true }), nobodyKnows, 'noCard'],
  ['is made in house', line('dough'), noCards, 'semi'],
  ['is made, says the server', line('butter', { noCard: true, semi: true }), noCards, 'semi'],
  ['was chosen since', withIngredient(line('x', { semi: true }), butter), noCards, 'noCard'],
  ['is new', line(null), nobodyKnows, 'noCard'],
  ['is newer than the page', line('caviar'), noCards, ''],
])('an ingredient %s', (_, asked, kept, flag) => {
  // Both flags are joined into one word, so a case also fails if the two are set together.
  const { noCard, semi } = lineStockFlags(asked, kept)
  expect([noCard && 'noCard', semi && 'semi'].filter(Boolean).join()).toBe(flag)
})

test('a dish that is proposed again keeps its place and loses what was typed', () => {
  const items = [{ id: 'a', name: 'Bigos' }]
  const propose = (rows: Parameters<typeof addRecipeProposalRow>[0], itemId: string, qty: number) =>
    addRecipeProposalRow(rows, { itemId, lines: [{ name: 'x', qty }] }, items, larder)
  // Dish a is proposed, then b, then a again with 0. The new a stays first, and its 0 becomes null
  // because only quantities above zero are kept. No item has the id b and its proposal brings no
  // name, hence the dash.
  const rows = propose(propose(propose([], 'a', 1), 'b', 2), 'a', 0)
  expect(rows).toMatchObject([
    { name: 'Bigos', ticked: true, lines: [{ quantity: null }] },
    { name: '—', lines: [{ quantity: 2 }] },
  ])
})
