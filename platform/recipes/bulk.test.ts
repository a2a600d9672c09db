/*
 * Checks the bulk board for ingredients through its endpoints, as signed-in people of the demo
 * venue. One test compares what three roles may do, the other answers the stock questions and then
 * reads the recipe book to see the effect. The expected names and numbers come from the seeded
 * data, so they change with it.
 */
import { expect, test } from 'vitest'
import type { IngredientBulkBoard, StockAnswerReply } from '../../src/recipes/bulk/records.ts'
import type { RecipeBook } from '../../src/recipes/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

/**
 * Opens a browser of its own for each person, and hands it back so that a test can go on calling
 * as the same one.
 */
async function board(name: string) {
  const person = openBrowser()
  await person.signIn(name)
  const { data } = await person.call<IngredientBulkBoard>('GET /ingredients/bulk')
  return { person, data }
}

test('everybody may do with the ingredients what their work is', async () => {
  const rights = async (name: string) => {
    const { data } = await board(name)
    const { dimensions, canAllergens, canMerge } = data
    // The number of tabs stands for access to stock: allergens are shown to all staff, and the
    // second tab is added for those who keep stock.
    return [dimensions.length, canAllergens, canMerge]
  }
  expect(await rights('owner')).toEqual([2, true, true])
  expect(await rights('kitchen')).toEqual([1, true, true])
  expect(await rights('supply')).toEqual([2, false, false])
})

test('ingredients without stock get a card, another’s card or another’s place in recipes', async () => {
  const { person, data } = await board('owner')
  const names = (rows: { name: string }[]) => rows.map(({ name }) => name)
  expect(names(data.stock)).toEqual(['Liść laurowy', 'Drożdże świeże', 'Woda niegazowana'])
  expect(data.stock[1]?.mergeOptions[0]?.name).toBe('Drożdże')

  // One request mixes two answers that succeed with one that is refused, to show that a refusal
  // doesn't stop the others.
  const { data: reply } = await person.call<StockAnswerReply>('POST /ingredients/bulk/stock', {
    items: [
      { ingredientId: 'lisc-laurowy', action: 'card' },
      { ingredientId: 'drozdze-swieze', action: 'merge', targetId: 'drozdze' },
      { ingredientId: 'woda-niegazowana', action: 'link', productId: 'towar-maslo' },
    ],
  })
  // Three answers less one skipped.
  expect(reply.done).toBe(2)
  expect(reply.skipped).toEqual([
    { ingredientId: 'woda-niegazowana', reason: 'PRODUCT_ALREADY_LINKED' },
  ])
  // The refused ingredient stays on the returned board, still waiting for an answer.
  expect(names(reply.board.stock)).toEqual(['Woda niegazowana'])
  const { data: book } = await person.call<RecipeBook>('GET /menu/recipes/book')
  const dough = book.semis.find(({ name }) => name === 'Ciasto na pizzę')
  // After the merge, the dough's line bears the name of the target card.
  expect(dough?.lines.at(-1)).toEqual({ name: 'Drożdże', quantity: 60, unit: 'g' })
})
