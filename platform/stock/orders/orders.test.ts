/*
 * Plays the life of an order through the endpoints: generated, sent, received in full or in part,
 * cancelled, and passed on to a sister venue. Each test signs in through a browser of its own and
 * works on seeded orders or on ones it has generated. State is read back through fresh requests,
 * so the checks see what the server holds after each step. The delivery day alone is tested by
 * calling its function directly.
 */
import { expect, test } from 'vitest'
import type {
  OrderGenerationResult,
  PurchaseOrder,
  PurchaseOrderPrintData,
} from '../../../src/stock/orders/records.ts'
import type { StockProduct } from '../../../src/stock/records.ts'
import type { ShoppingList } from '../../../src/stock/shopping/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'
import { deliveryDay } from './book.ts'

/**
 * The readers are functions, not values, so that a test can ask again after each action. A missing
 * id becomes '' in card(), and a null one is compared as it is.
 */
async function supply() {
  const person = openBrowser()
  await person.signIn('supply')
  const orders = async () => (await person.call<PurchaseOrder[]>('GET /orders')).data
  const list = async () => (await person.call<ShoppingList>('GET /shopping')).data
  const card = async (id: string | null = '') =>
    (await person.call<StockProduct[]>('GET /products')).data.find((one) => one.id === id)
  return { person, orders, list, card }
}

test('what runs short is ordered, comes, and is on stock once', async () => {
  const { person, orders, list, card } = await supply()
  const generate = async (replaceDrafts = false) =>
    (await person.call<OrderGenerationResult>('POST /orders/generate', { replaceDrafts })).data
  const { created } = await generate()
  expect(created).toBeGreaterThan(0)
  // A second run without replacing must leave the drafts of the first alone: nothing created, and
  // as many kept as were just made.
  expect(await generate()).toMatchObject({ created: 0, kept: created })

  const isDuck = ({ name }: { name: string }) => name === 'Połówka kaczki'
  const order = (await orders()).find(({ items }) => items.some(isDuck))
  const line = order?.items.find(isDuck)
  await person.call(`POST /orders/${order?.id}/send`)
  // Once sent, the goods must move from what is to be bought to what is on its way, with the
  // amount that was ordered.
  expect((await list()).radar.some(isDuck)).toBe(false)
  expect((await list()).ordered?.find(isDuck)).toMatchObject({ buyAmount: line?.orderAmount })

  // Read before receiving, as the check at the end is about the difference.
  const before = (await card(line?.productId))?.quantity ?? 0
  const received = { [line?.id ?? '']: 18 }
  const receive = () => person.call(`POST /orders/${order?.id}/receive`, { received })
  expect((await receive()).error).toBeNull()
  // The repeated call is the point of the test. Had it been booked too, the stock would stand 36
  // higher instead of 18.
  expect((await receive()).error).toBe('ORDER_ALREADY_RECEIVED')
  expect((await card(line?.productId))?.quantity).toBe(before + 18)
})

test('the number of a cancelled order isn’t given to the next one', async () => {
  const { person, orders } = await supply()
  const generate = () => person.call('POST /orders/generate', { replaceDrafts: false })
  const known = new Set((await orders()).map(({ id }) => id))
  await generate()
  // The newest stand first.
  const oldestNew = (await orders()).findLast(({ id }) => !known.has(id))
  await person.call(`POST /orders/${oldestNew?.id}/cancel`)
  await generate()
  const papers = (await orders()).map(({ id }) =>
    person.call<PurchaseOrderPrintData>(`GET /orders/${id}/document`),
  )
  const refs = (await Promise.all(papers)).map(({ data }) => data.order?.ref)
  // A set drops repeats, so equal sizes mean that no two orders share a number.
  expect(new Set(refs).size).toBe(refs.length)
})

test('goods without a card are named, and nothing of the delivery is booked', async () => {
  const { person, orders, card } = await supply()
  // Relies on a seeded draft that mixes a line without a card with one that has a card.
  const draft = (await orders()).find(({ items }) => items.some(({ productId }) => !productId))
  // The first line does have a card. Its unchanged stock shows that the delivery is refused as a
  // whole, not booked up to the line that fails.
  const productId = draft?.items[0]?.productId
  const before = await card(productId)
  const refused = await person.call(`POST /orders/${draft?.id}/receive`, { received: {} })
  expect(refused).toMatchObject({
    error: 'PO_LINE_NO_PRODUCT',
    data: { items: [{ name: 'Kwiaty na stoły' }] },
  })
  expect((await card(productId))?.quantity).toBe(before?.quantity)
})

// 1 January 2027 is a Friday, and '1,4' stands for Monday and Thursday. One day of lead time gives
// Saturday, so Monday the 4th is next. Four days give Tuesday the 5th, so that Monday is too early
// and Thursday the 7th is taken. With no fixed days, two days of lead time lead straight to Sunday
// the 3rd.
test.each([
  ['the next day that the supplier drives', '1,4', 1, '2027-01-01', '2027-01-04'],
  ['not before the goods are packed', '1,4', 4, '2027-01-01', '2027-01-07'],
  ['any day where none are fixed', '', 2, '2027-01-01', '2027-01-03'],
])('a delivery comes on %s', (_, deliveryDays, leadTimeDays, orderedOn, expected) => {
  expect(deliveryDay({ deliveryDays, leadTimeDays }, orderedOn)).toBe(expected)
})

test('what came for a sister venue waits until it has been passed on', async () => {
  const owner = openBrowser()
  await owner.signIn('founder')
  const shared = async () => {
    const { data } = await owner.call<PurchaseOrder[]>('GET /orders')
    return data.find(({ hasSplits }) => hasSplits)
  }
  const order = await shared()
  expect(order?.splitsPending).toBe(true)
  const path = `GET /stock-transfers/order/${order?.id}`
  interface PassingOn {
    rows: { productId: string; name: string; transferred: number }[]
    planned: Record<string, Record<string, number>>
  }
  const { data } = await owner.call<PassingOn>(path)
  // The plan is keyed by product and then by venue, so the first inner key is the venue that
  // waits.
  const [toVenueId = ''] = Object.keys(Object.values(data.planned)[0] ?? {})
  const send = (goods: PassingOn['rows']) => {
    const lines = goods.map(({ productId }) => {
      // The plan is the one read at the start. That holds for both calls, since each product is
      // sent once and its open amount hasn't changed by then.
      return { productId, qty: data.planned[productId]?.[toVenueId] }
    })
    return owner.call('POST /stock-transfers', { toVenueId, sourceOrderId: order?.id, lines })
  }
  await send(data.rows.slice(0, 1))
  expect((await owner.call<PassingOn>(path)).data.rows).toMatchObject([
    { name: 'Mąka pszenna', transferred: 10 },
    { name: 'Oliwa', transferred: 0 },
  ])
  // One of two products passed on isn't enough: the order stays pending until the oil has gone as
  // well.
  expect((await shared())?.splitsPending).toBe(true)
  await send(data.rows.slice(1))
  expect((await shared())?.splitsPending).toBe(false)
})

test('of goods that came in part, the rest is back on the list', async () => {
  const { person, orders, list } = await supply()
  await person.call('POST /orders/generate', { replaceDrafts: true })
  const isDuck = ({ name }: { name: string }) => name === 'Połówka kaczki'
  const order = (await orders()).find(({ items }) => items.some(isDuck))
  const { id = '', orderAmount = 0 } = order?.items.find(isDuck) ?? {}
  await person.call(`POST /orders/${order?.id}/send`)
  // Every other line is stated as 0, so that the duck is the only thing that came. The spread
  // below puts its 1 over that 0.
  const received = Object.fromEntries(order?.items.map((line) => [line.id, 0]) ?? [])
  await person.call(`POST /orders/${order?.id}/receive`, { received: { ...received, [id]: 1 } })
  // Of 6 ordered and 1 received, 5 would be back on the list, with 6 kept as the amount it was
  // part of.
  expect((await list()).radar.find(isDuck)).toMatchObject({
    receivedAmount: 1,
    partialFrom: orderAmount,
    buyAmount: orderAmount - 1,
  })
})
