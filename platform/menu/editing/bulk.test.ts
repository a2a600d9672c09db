/*
 * Sends one bulk patch as the owner, then checks the answer and a fresh read of the same data. The
 * tests fix which answer wins, category or dish, and that a refused patch leaves nothing behind.
 */
import { expect, test } from 'vitest'
import type { MenuBulkData, MenuBulkPatch } from '../../../src/menu/bulk/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'

async function bulk(patch: MenuBulkPatch) {
  const owner = openBrowser()
  await owner.signIn('owner')
  const { error, data } = await owner.call<MenuBulkData>('PATCH /menu/bulk?channels=1', patch)
  const dishes = new Map(
    data?.categories.flatMap(({ items }) => items).map((item) => [item.id, item]),
  )
  // Read separately from the reply, because after a refusal only this shows what is really stored.
  const { data: after } = await owner.call<MenuBulkData>('GET /menu/bulk?channels=1')
  return { error, dish: (id: string) => dishes.get(id), after }
}

test('a dish is an exception to what its category is told in the same breath', async () => {
  const { dish } = await bulk({
    groups: [
      { categoryId: 'desery', prepTimeMinutes: 5, channelsOff: ['delivery'] },
      { categoryId: 'piwo', vatCode: 'B' },
      { categoryId: 'napoje-zimne', prepMode: 'batch', isAlcohol: true },
    ],
    items: [{ itemId: 'panna-cotta', prepTimeMinutes: null, vatCode: 'A' }],
  })
  // The category's 5 minutes come first and the dish's null then removes them: null is an answer,
  // not a missing one.
  expect(dish('panna-cotta')).toMatchObject({ prepTimeMinutes: null, vatCode: 'A' })
  // Its own word on takeout stays; the one on delivery gives way to the new answer.
  expect(dish('fondant-czekoladowy')).toMatchObject({
    prepTimeMinutes: 5,
    channelOverrides: { takeout: 'off' },
  })
  // The category was told B, but alcohol keeps the highest rate.
  expect(dish('ipa')?.vatCode).toBe('A')
  // Bottles aren't cooked ahead, and what is taxed as food is no alcohol.
  expect(dish('cola')).toMatchObject({ prepMode: 'to_order', isAlcohol: false })
  expect(dish('kompot-z-rabarbaru')).toMatchObject({ prepMode: 'batch', isAlcohol: false })
})

test('one number for two dishes, and nothing is saved', async () => {
  const { error, after } = await bulk({
    groups: [{ categoryId: 'zupy', prepTimeMinutes: 99 }],
    items: [{ itemId: 'frytki', fiscalCode: '1' }],
  })
  expect(error).toBe('PLU_DUPLICATE')
  const soups = after.categories.find(({ id }) => id === 'zupy')?.items
  // The 99 minutes were valid on their own, yet they fall with the duplicate number.
  expect(soups?.[0]?.prepTimeMinutes).toBe(8)
})
