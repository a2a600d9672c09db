/*
 * Runs a transfer between two venues of one owner through the endpoints and checks the stock and
 * the transfer book on both sides. The steps build on each other, as every call changes the same
 * demo data.
 */
import { expect, test } from 'vitest'
import type { StockProduct } from '../../src/stock/records.ts'
import type { StockTransfer } from '../../src/stock/transfers/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

test('goods leave one venue and arrive at its sister, once and at their price', async () => {
  const owner = openBrowser()
  await owner.signIn('founder')
  const { data: targets } = await owner.call<{ id: string; name: string }[]>(
    'GET /stock-transfers/targets',
  )
  expect(targets.map(({ name }) => name)).toEqual(['Demo w parku'])
  const flour = async () => {
    const { data } = await owner.call<StockProduct[]>('GET /products')
    return data.find(({ name }) => name === 'Mąka pszenna')
  }
  const card = await flour()
  // The idempotency key depends on the quantity alone, so equal quantities count as the same
  // request.
  const send = (qty: number) => {
    const lines = [{ productId: card?.id, qty }]
    const body = { toVenueId: targets[0]?.id, lines }
    return owner.call('POST /stock-transfers', body, { 'Idempotency-Key': `flour-${qty}` })
  }
  // One more than the 74 on hand is refused.
  expect(await send(75)).toMatchObject({
    error: 'TRANSFER_EXCEEDS_STOCK',
    data: { name: 'Mąka pszenna', onHand: 74, unit: 'kg' },
  })
  await send(20)
  // This repeats the key flour-20 and must move nothing, which leaves 74 - 20 = 54.
  await send(20)
  expect((await flour())?.quantity).toBe(54)

  // A new card there is counted as it is here, and knows what the goods cost.
  const { data: cards } = await owner.call<StockProduct[]>('GET /products')
  const own = cards.find(({ name }) => name === 'Masło')
  // The sister venue has no card of the new name, so the transfer has to create one.
  await owner.call(`PATCH /products/${own?.id}`, { name: 'Masło wiejskie' })
  await owner.call('POST /stock-transfers', {
    toVenueId: targets[0]?.id,
    lines: [{ productId: own?.id, qty: 0.125 }],
  })

  await owner.call('POST /auth/active-venue', { venueId: targets[0]?.id })
  expect((await flour())?.quantity).toBe(94)
  const { data: there } = await owner.call<StockProduct[]>('GET /products')
  const { lastGrossPrice } = own ?? {}
  expect(there.find(({ name }) => name === 'Masło wiejskie')).toMatchObject({
    quantity: 0.125,
    unit: 'kg',
    lastGrossPrice,
  })
  const { data: transfers } = await owner.call<StockTransfer[]>('GET /stock-transfers')
  // The newest comes first: the butter sent last, then the flour, whose 20 kg at 2.95 make 59.
  expect(transfers.slice(0, 2)).toMatchObject([
    { direction: 'in', lines: [{ toQty: 0.125, createdCard: true }] },
    { direction: 'in', fromVenueName: 'Demo nad Wisłą', totalValue: 59, lines: [{ toQty: 20 }] },
  ])
})
