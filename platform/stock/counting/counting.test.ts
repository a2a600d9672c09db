/*
 * Runs stocktakes through their endpoints as two signed-in people who share one world, so that
 * what one files the other can preview and approve. Quantities are read from the cards first and
 * the expectations built on them, which keeps the tests free of the seed's exact figures. They
 * cover the correction by difference, an ingredient merged away between count and approval, and
 * the limits on what the person who counted may see and decide.
 */
import { expect, test } from 'vitest'
import type { Stocktake, StocktakePreviewLine } from '../../../src/stock/counting/records.ts'
import type { StockProduct } from '../../../src/stock/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'

async function people() {
  const supply = openBrowser()
  // Opened on the same world, or the manager would look at another stock and never find the count
  // that supply filed.
  const manager = openBrowser({ world: supply.world })
  await supply.signIn('supply')
  await manager.signIn('manager')
  const card = async (name: string) =>
    (await manager.call<StockProduct[]>('GET /products')).data.find((one) => one.name === name)
  return { supply, manager, card }
}

test('a count corrects by its difference, so that what came meanwhile is not lost', async () => {
  const { supply, manager, card } = await people()
  const { id: refId, quantity = 0 } = (await card('Mleko')) ?? {}
  const items = [{ kind: 'product', refId, countedQty: quantity - 2 }]
  const { data: count } = await supply.call<Stocktake>('POST /stocktake', { items })
  // Ten more arrive after the count. With q on the books and q - 2 counted, approval has to end at
  // q + 10 - 2 = q + 8, not at the counted q - 2.
  await supply.call(`PATCH /products/${refId}`, { quantity: quantity + 10 })

  const { data: lines } = await manager.call<StocktakePreviewLine[]>(
    `GET /stocktake/${count.id}/preview`,
  )
  expect(lines).toMatchObject([
    { movedSinceCount: 10, appliedDelta: -2, newQty: quantity + 8, inOtherDraft: false },
  ])
  await manager.call(`POST /stocktake/${count.id}/approve`)
  expect((await card('Mleko'))?.quantity).toBe(quantity + 8)
  // A second approval must be refused, or the -2 would be booked twice.
  expect((await manager.call(`POST /stocktake/${count.id}/approve`)).error).toBe(
    'STOCKTAKE_ALREADY_FINALIZED',
  )
})

test('an ingredient that was merged away since the count keeps nobody from approving the rest', async () => {
  const { supply, manager, card } = await people()
  const { id: refId, quantity = 0 } = (await card('Mleko')) ?? {}
  const { data: count } = await supply.call<Stocktake>('POST /stocktake', {
    items: [
      { kind: 'product', refId, countedQty: quantity - 2 },
      { kind: 'ingredient', refId: 'drozdze-swieze', countedQty: 100 },
    ],
  })
  // The merge happens between count and approval, so the second line has nothing left to correct
  // while the first still does.
  const items = [{ ingredientId: 'drozdze-swieze', action: 'merge', targetId: 'drozdze' }]
  await manager.call('POST /ingredients/bulk/stock', { items })
  const { data } = await manager.call<Stocktake>(`POST /stocktake/${count.id}/approve`)
  expect(data.status).toBe('finalized')
  expect((await card('Mleko'))?.quantity).toBe(quantity - 2)
})

test('whoever counted neither sees the books nor approves the count', async () => {
  const { supply, manager, card } = await people()
  const items = [{ kind: 'product', refId: (await card('Cebula'))?.id, countedQty: 1 }]
  const { data: own } = await supply.call<Stocktake>('POST /stocktake', { items })
  const { data } = await supply.call<{ items: object[] }>(`GET /stocktake/${own.id}`)
  // The figure has to be missing from the reply itself; hiding it on the screen wouldn't be
  // enough.
  expect(data.items).toEqual([expect.not.objectContaining({ theoreticalQty: expect.anything() })])

  // This time the manager counts. The refusal holds because the venue has somebody else who may
  // approve.
  const { data: count } = await manager.call<Stocktake>('POST /stocktake', { items })
  expect(count.canDecide).toBe(false)
  expect((await manager.call(`POST /stocktake/${count.id}/approve`)).error).toBe(
    'STOCKTAKE_APPROVE_SELF_FORBIDDEN',
  )
})
