/*
 * Plays through a courier's evening by way of the server's endpoints, from taking an order to
 * handing it over, with the receipts and reports that follow. Each test begins with evening, which
 * signs three people in to one shared world and places a single delivery. After that, step makes a
 * move on that delivery as one of them, and jobOf shows how it stands in that person's queue.
 */
import { expect, test } from 'vitest'
import type { CourierOverviewState, DeliveryQueue } from '../../src/courier/records.ts'
import type { CashReport } from '../../src/fiscal/cash/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

type Browser = ReturnType<typeof openBrowser>

/** Two couriers at work and a manager, with one delivery that waits for somebody. */
async function evening(order: object = {}) {
  // The first browser makes the world and the others are opened on it; without that they wouldn't
  // see the same order.
  const kuba = openBrowser()
  const { world } = kuba
  const [iga, manager] = [openBrowser({ world }), openBrowser({ world })]
  await Promise.all([kuba.signIn('courier'), iga.signIn('rider'), manager.signIn('manager')])
  // The test's own fields come last and so override the defaults, as made: false does for an order
  // still in the kitchen.
  const delivery = { channel: 'delivery', made: true, ...order }
  const [{ sessionId }] = (await kuba.simulate('/guest/takeout', delivery)) as [
    { sessionId: string },
  ]
  for (const courier of [kuba, iga]) await courier.call('POST /delivery/ready', { ready: true })
  // Gives only the error: null means that the move was accepted, a code says why it was refused.
  const step = async (who: Browser, word: string, body: object = {}) =>
    (await who.call(`POST /delivery/${sessionId}/${word}`, body)).error
  // Gives undefined when the order isn't in this person's queue, which a test can check as a
  // result of its own.
  const jobOf = async (who: Browser) => {
    const { data } = await who.call<DeliveryQueue>('GET /delivery/queue?v=2')
    return data.orders.find((one) => one.sessionId === sessionId)
  }
  return { kuba, iga, manager, sessionId, step, jobOf }
}

test('a delivery belongs to the courier who took it, also when the counter hands it out', async () => {
  const { kuba, iga, manager, sessionId, step, jobOf } = await evening()
  expect(await step(kuba, 'take')).toBeNull()
  expect(await step(iga, 'take')).toBe('DELIVERY_TAKEN')
  // Knowing the order isn't enough: a courier who didn't take it can't report it as delivered
  // either.
  expect(await step(iga, 'delivered', { outcome: 'handed' })).toBe('DELIVERY_TAKEN')
  // The counter changes the status by the takeout route, which names no courier, so the next line
  // shows that the order stayed with the one who took it.
  await manager.call(`PATCH /takeout/${sessionId}/status`, { status: 'delivering' })
  expect(await jobOf(kuba)).toMatchObject({ status: 'delivering', courierName: 'Kuba' })
  // Once on the road, the order can't be given back.
  expect(await step(kuba, 'release')).toBe('ORDER_NOT_OPEN')
})

test('a bag that is still in the kitchen goes nowhere, and back to the others with its courier', async () => {
  const { kuba, iga, step, jobOf } = await evening({ made: false })
  await step(kuba, 'take')
  expect(await step(kuba, 'depart')).toBe('COURIER_TOO_EARLY')
  // Going off without releasing the order is what frees it: it leaves this courier's queue, and
  // the other one, refused nothing, can take it.
  await kuba.call('POST /delivery/off')
  expect(await jobOf(kuba)).toBeUndefined()
  expect(await step(iga, 'take')).toBeNull()
})

test('a courier on the road still hands over the order after the day has ended', async () => {
  const { kuba, step, jobOf } = await evening()
  await step(kuba, 'take')
  await step(kuba, 'depart')
  // The day is closed while the order is on its way, before it is handed over.
  await kuba.simulate('/day', { open: false })
  expect(await jobOf(kuba)).toMatchObject({ status: 'delivering' })
  expect(await step(kuba, 'delivered', { outcome: 'handed' })).toBeNull()
  // The queue still answered a moment ago, because of the order on the road. With that handed
  // over, the closed day shuts it.
  expect(await kuba.call('GET /delivery/queue')).toMatchObject({ error: 'OUTSIDE_HOURS' })
})

test('the money at the door is booked once, and the proof is a picture', async () => {
  const { kuba, manager, sessionId, step, jobOf } = await evening({ collect: 'card' })
  await step(kuba, 'take')
  // The counter hands it out unpaid.
  const out = await manager.call(`PATCH /takeout/${sessionId}/status`, { status: 'delivering' })
  expect(out.error).toBeNull()
  // Read before the delivery is finished, to be compared with the receipt further down.
  const owed = (await jobOf(kuba))?.collect
  const page = 'data:text/html;base64,PHNjcmlwdD4='
  // The refused picture must leave the order open, or the next attempt, with a JPEG, couldn't
  // succeed.
  expect(await step(kuba, 'delivered', { outcome: 'door', photoBase64: page })).toBe('BAD_REQUEST')
  const photoBase64 = 'data:image/jpeg;base64,/9j/4A=='
  expect(await step(kuba, 'delivered', { outcome: 'door', photoBase64 })).toBeNull()
  expect(await step(kuba, 'delivered', { outcome: 'door' })).toBe('ORDER_NOT_OPEN')
  // toMatchObject also compares the length of an array, so this proves that there is exactly one
  // receipt despite the repeated call.
  expect(await kuba.simulate('/printer/receipts')).toMatchObject([{ total: owed?.amount }])
  const { data } = await manager.call<CourierOverviewState>('GET /delivery/overview')
  expect(data.delivered).toMatchObject([{ courierName: 'Kuba', outcome: 'door', hasPhoto: true }])
})

test('what was paid in the application has its receipt, too, and went through nobody’s hands', async () => {
  const { kuba, manager, step } = await evening()
  const report = async () => (await manager.call<CashReport>('GET /cash-report')).data
  // The report may hold earlier takings, so the test compares differences and not the amounts
  // themselves.
  const before = await report()
  await step(kuba, 'take')
  await step(kuba, 'depart')
  // The receipt is already there when the courier departs; the test never reports the order as
  // delivered.
  const [{ total }] = (await kuba.simulate('/printer/receipts')) as [{ total: number }]
  const { totals, unattributed, people } = await report()
  expect(total).toBeGreaterThan(0)
  expect(totals.amount - before.totals.amount).toBeCloseTo(total)
  // The whole amount lands under unattributed, and the unchanged people below show that no courier
  // has to account for it.
  expect((unattributed?.amount ?? 0) - (before.unattributed?.amount ?? 0)).toBeCloseTo(total)
  expect(people).toEqual(before.people)
})

test('whoever else says that they deliver today is one of the couriers until they go home', async () => {
  const { manager, step, kuba } = await evening()
  // Somebody who signs in under another role than the couriers, in the same world.
  const zenon = openBrowser({ world: kuba.world })
  await zenon.signIn('supply')
  // Asks the overview anew at each call, so the names before and after going home can be compared.
  const names = async () => {
    const { data } = await manager.call<CourierOverviewState>('GET /delivery/overview')
    return data.couriers.map(({ name }) => name)
  }
  expect((await zenon.call('POST /delivery/ready', { ready: true })).error).toBeNull()
  expect(await names()).toContain('Zenon')
  // Being ready is more than a name on the list: the order can really be taken.
  expect(await step(zenon, 'take')).toBeNull()
  await zenon.call('POST /delivery/ready', { ready: false })
  expect(await names()).not.toContain('Zenon')
})
