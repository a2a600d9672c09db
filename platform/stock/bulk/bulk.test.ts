/*
 * Runs the bulk board's requests through a signed-in test browser: saving answers, and hiding
 * cards. Both tests start from the venue's seeded cards and judge by the replies, which carry the
 * state after the change.
 */
import { expect, test } from 'vitest'
import type { StockBulkBoard, StockHideReply } from '../../../src/stock/bulk/records.ts'
import type { StockProduct } from '../../../src/stock/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'

test('answers for a category and for single cards are stored together, and a null clears', async () => {
  const supply = openBrowser()
  await supply.signIn('supply')
  const { data: board } = await supply.call<StockBulkBoard>('GET /products/bulk')
  const [group] = board.categories
  const [first, second] = group?.items ?? []
  const supplierId = board.suppliers.at(-1)?.id
  // The nulls take different ways: packSize falls back to 1, supplierId becomes null, and a null
  // ingredientPerUnit leaves the linked card pending. The price is sent as unitPrice but comes
  // back as grossPrice.
  const { data: after } = await supply.call<StockBulkBoard>('PATCH /products/bulk', {
    groups: [{ categorySlug: group?.slug, supplierId, onlyEmpty: true }],
    items: [
      { productId: first?.id, supplierId: null, packSize: null, unitPrice: 12.3 },
      { productId: second?.id, minQuantity: 4, ingredientPerUnit: null },
    ],
  })
  expect(after.categories[0]).toMatchObject({ slug: group?.slug, supplierId })
  expect(after.categories[0]?.items.slice(0, 2)).toMatchObject([
    { supplierId: null, packSize: 1, grossPrice: 12.3, priceLegacy: false },
    { minQuantity: 4, ingredientPerUnit: null, conversionPending: true },
  ])
})

test('only cards that nobody would miss are deleted', async () => {
  const supply = openBrowser()
  await supply.signIn('supply')
  const { data: cards } = await supply.call<StockProduct[]>('GET /products')
  const onion = cards.find(({ name }) => name === 'Cebula')
  const { ingredientId } = onion ?? {}
  // The new card has no stock, batches or document, and shares the onion's ingredient, so it may
  // go. It also makes the onion spare, so the onion is kept because it is in use.
  const spare = { name: 'Cebula luzem', unit: 'kg', ingredientId }
  const { data: card } = await supply.call<StockProduct>('POST /products', spare)
  const { data } = await supply.call<StockHideReply>('POST /products/bulk/hide', {
    productIds: [onion?.id, card.id],
  })
  expect(data).toMatchObject({ hidden: 1, kept: [{ name: 'Cebula' }] })
})
