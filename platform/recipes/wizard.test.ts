/*
 * Walks the recipe wizard through the browser helper as a kitchen user: bases are proposed,
 * applied and read back from the book, then dishes of one category get their proposals.
 */
import { expect, test } from 'vitest'
import type { GeneratedBases, GeneratedDishes, RecipeBook } from '../../src/recipes/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

test('proposed bases become products that take each other, and are proposed once', async () => {
  const cook = openBrowser()
  await cook.signIn('kitchen')
  const propose = async () =>
    (await cook.call<GeneratedBases>('POST /menu/recipes/generate/bases', {})).data.bases
  // Lines proposed without a quantity get 5, as if the cook had filled them in.
  const bases = (await propose()).map((base) => ({
    ...base,
    lines: base.lines.map((line) => ({ ...line, quantity: line.quantity ?? 5 })),
  }))
  const apply = () => cook.call('POST /menu/recipes/generate/bases/apply', { bases })
  expect((await apply()).data).toEqual({
    created: [{ name: 'Sos beszamelowy' }, { name: 'Farsz mięsny' }, { name: 'Pulpeciki' }],
    rawCreated: ['Gałka muszkatołowa'],
  })
  // The same body sent twice is refused because its names now exist, and for the same reason
  // nothing is proposed any more.
  expect((await apply()).error).toBe('INGREDIENT_NAME_TAKEN')
  expect(await propose()).toEqual([])
  const { data: book } = await cook.call<RecipeBook>('GET /menu/recipes/book')
  const balls = book.semis.find(({ name }) => name === 'Pulpeciki')
  // The line shows the name of another base, which proves that the reference by place became a
  // real ingredient.
  expect(balls?.lines[0]).toEqual({ name: 'Farsz mięsny', quantity: 5000, unit: 'g' })
})

test('only dishes without a recipe get one proposed', async () => {
  const cook = openBrowser()
  await cook.signIn('kitchen')
  const { data } = await cook.call<GeneratedDishes>('POST /menu/recipes/generate/dishes', {
    categoryId: 'dania-glowne',
  })
  expect(data.dishes.map(({ name, lines }) => [name, lines.map((line) => line.name)])).toEqual([
    ['Golonka pieczona w piwie', ['Musztarda', 'Chrzan']],
    ['Placek po węgiersku', ['Ziemniaki']],
  ])
})
