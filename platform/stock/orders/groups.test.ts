/*
 * Tests orders that two venues place together with one supplier, once with everything delivered to
 * a hub and once with a delivery to each. The founder helper signs in and picks the supplier and
 * the first two venues from the board. Its orders function shows the active venue's side, so goTo
 * has to come first when the other venue is checked.
 */
import { expect, test } from 'vitest'
import type {
  GroupOrderBoard,
  PurchaseOrder,
  PurchaseOrderPrintData,
} from '../../../src/stock/orders/records.ts'
import type { ShoppingList } from '../../../src/stock/shopping/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'

const isSentTogether = ({ group, status }: PurchaseOrder) => !!group && status === 'sent'

async function founder() {
  const owner = openBrowser()
  await owner.signIn('founder')
  const { data: board } = await owner.call<GroupOrderBoard>('GET /group-orders')
  const greengrocer = board.suppliers.find(({ name }) => name === 'Zielony Targ')
  const [here, there] = board.venues
  const orders = async () =>
    (await owner.call<PurchaseOrder[]>('GET /orders')).data.filter(isSentTogether)
  const goTo = (venueId?: string) => owner.call('POST /auth/active-venue', { venueId })
  return { owner, greengrocer, here, there, orders, goTo }
}

test('goods of two venues come to one, which knows whose they are', async () => {
  const { owner, greengrocer, here, there, orders, goTo } = await founder()
  // This wish names no hub and has to be refused; the same wish goes through below once hubVenueId
  // is added.
  const wish = { supplierKey: greengrocer?.key, venueIds: [here?.id, there?.id], mode: 'hub' }
  expect(await owner.call('POST /group-orders', wish)).toMatchObject({
    error: 'GROUP_ORDER_HUB_REQUIRED',
  })
  const hubVenueId = here?.id
  const { data } = await owner.call<{ groupId: string }>('POST /group-orders', {
    ...wish,
    hubVenueId,
  })
  const [order] = await orders()
  const pineapple = order?.items.find(({ name }) => name === 'Ananas')
  // Of the 10 ordered, 4 are set aside for the second venue, which leaves 6 for the hub.
  expect(pineapple).toMatchObject({ orderAmount: 10, splits: [{ venueId: there?.id, amount: 4 }] })
  const document = `GET /group-orders/${data.groupId}/document`
  const { data: paper } = await owner.call<PurchaseOrderPrintData>(document)
  expect(paper).toMatchObject({
    totalValue: order?.totalValue,
    sections: [{ venue: { name: here?.name } }],
  })
  // The browser shares the founder's world, so the group order does exist there; this user is
  // still answered with 404.
  const stranger = openBrowser({ world: owner.world })
  await stranger.signIn('owner')
  expect(await stranger.call(document)).toMatchObject({ status: 404 })

  await goTo(there?.id)
  // The second venue does not see an order of its own, yet its shopping list shows the goods as
  // ordered.
  expect(await orders()).toEqual([])
  const { data: list } = await owner.call<ShoppingList>('GET /shopping')
  expect(list.ordered?.map(({ name }) => name)).toContain('Ananas')
})

test('delivered to each, every venue has its own order; what is 0 stays on its list', async () => {
  const { owner, greengrocer, here, there, orders, goTo } = await founder()
  const part = greengrocer?.parts.find(({ venueId }) => venueId === there?.id)
  const pineapple = part?.items.find(({ name }) => name === 'Ananas')
  await owner.call('PATCH /group-orders/items', {
    venueId: there?.id,
    orderId: pineapple?.orderId,
    itemId: pineapple?.id,
    orderAmount: 0,
  })
  const venueIds = [here?.id, there?.id]
  const body = { supplierKey: greengrocer?.key, venueIds, mode: 'each', hubVenueId: null }
  await owner.call('POST /group-orders', body)
  // An array in toMatchObject has to match in length too, so the first venue has exactly one order
  // sent together.
  expect(await orders()).toMatchObject([{ status: 'sent', group: { others: [there?.name] } }])
  await goTo(there?.id)
  const [theirs] = await orders()
  // The pineapple was set to 0 before the order was placed, so only the mint is on it.
  expect(theirs?.items.map(({ name }) => name)).toEqual(['Mięta'])
})
