/*
 * Runs the recipe rules through the endpoints, as a signed-in owner would. The tests cover
 * allergens reaching the guests' menu, refused loops, deletions and duplicate names, the recipe
 * history, and stock that depends on what a package holds.
 */
import { expect, test } from 'vitest'
import type { Ingredient, Recipe, RecipeHistoryEntry } from '../../src/recipes/records.ts'
import type { StockProduct } from '../../src/stock/records.ts'
import type { MenuBoard } from '../../src/menu/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

/**
 * Each lookup asks the server again, so calling it after a change shows the new state.
 */
async function kitchen() {
  const owner = openBrowser()
  await owner.signIn('owner')
  const ingredient = async (name: string) => {
    const { data } = await owner.call<Ingredient[]>('GET /ingredients')
    return data.find((one) => one.name === name)
  }
  const card = async (name: string) => {
    const { data } = await owner.call<StockProduct[]>('GET /products')
    return data.find((one) => one.name === name)
  }
  return { owner, ingredient, card }
}

test('guests are told of an allergen that an ingredient turns out to have', async () => {
  const { owner } = await kitchen()
  await owner.call('PATCH /ingredients/marchewka', { allergens: ['seler'] })
  // Carrots are in the stock, and the stock is in the children's soup.
  await owner.call('PUT /menu/items/frytki/recipe', {
    lines: [{ ingredientId: 'bulion-drobiowy', quantity: 50 }],
  })
  const { data } = await owner.call<MenuBoard>('GET /menu/board')
  // The allergen has to come up two levels: from carrot to stock, and from stock to the fries.
  const fries = data.flatMap(({ items }) => items).find(({ id }) => id === 'frytki')
  expect(fries?.allergens).toEqual(['seler'])
})

test('nothing is made of itself, nor lost while something is made of it', async () => {
  const { owner, ingredient } = await kitchen()
  const dough = await ingredient('Ciasto pierogowe')
  // The dumplings already take the dough in their own batch, so making the dough from them would
  // close a circle.
  const lines = [{ ingredientId: 'pierogi-ruskie-lepione', quantity: 1 }]
  const path = `/ingredients/${dough?.id}`
  expect((await owner.call(`PUT ${path}/recipe`, { lines })).error).toBe('RECIPE_CYCLE')
  expect((await owner.call(`DELETE ${path}`)).error).toBe('INGREDIENT_IN_USE')
  // Differs from the existing name only in case, which is enough to be refused.
  const taken = { name: 'ciasto PIEROGOWE', unit: 'g' }
  expect((await owner.call('POST /ingredients', taken)).error).toBe('INGREDIENT_NAME_TAKEN')
})

test('an earlier recipe comes back as a new version', async () => {
  const { owner } = await kitchen()
  const path = '/menu/items/zurek-na-zakwasie/recipe'
  const read = async () => (await owner.call<Recipe>(`GET ${path}?withVersion=1`)).data
  const first = await read()
  const saved = await owner.call<{ guessedYield?: number }>(`PUT ${path}`, {
    lines: [{ ingredientId: 'zakwas-zytni', quantity: 8000 }],
    editVersion: first.editVersion,
  })
  // 8000 of one ingredient is over 3000, and 8000 / 400 makes 20 portions.
  expect(saved.data.guessedYield).toBe(20)
  expect((await owner.call(`PUT ${path}`, { lines: [], editVersion: 1 })).error).toBe('STALE_EDIT')
  const { data: history } = await owner.call<RecipeHistoryEntry[]>(`GET ${path}/history`)
  // The history gives the number of lines instead of the lines, with the state just saved first.
  // The refused save has left no entry.
  expect(history.map(({ lines, by }) => [lines, by])).toEqual([
    [1, 'Olga'],
    [4, 'Piotr'],
  ])
  await owner.call(`POST ${path}/restore/${history[1]?.id}`)
  // The content is that of the first read, but the version goes on to 3: restoring counts as a
  // save, and the refused attempt does not.
  expect(await read()).toEqual({ ...first, editVersion: 3 })
})

test('an ingredient is counted once somebody says what its package holds', async () => {
  const { owner, ingredient, card } = await kitchen()
  const caraway = await card('Kminek')
  expect([caraway?.conversionPending, (await ingredient('Kminek'))?.stockQuantity]).toEqual([
    true,
    0,
  ])
  // Until this is set the card can't be counted in grams and adds nothing. Afterwards the 750
  // expected is three times 250.
  await owner.call(`PATCH /products/${caraway?.id}`, { ingredientPerUnit: 250 })
  expect((await ingredient('Kminek'))?.stockQuantity).toBe(750)
})
