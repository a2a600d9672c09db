/*
 * Mounts a small component around `useQuote` and follows its total on screen while the tests
 * change the lines. `quotedOrder` returns the refs to change along with the quote's own state, and
 * the simulated server tells which requests arrived and can delay one.
 */
import { expect, test } from 'vitest'
import { defineComponent, h, nextTick, ref } from 'vue'
import type { OrderLineInput } from './records'
import { renderScreen } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import { useQuote } from './quote'

const line = (uid: number, menuItemId: string, qty: number) => {
  return { uid, menuItemId, qty, optionIds: [], portionFactor: 1, note: '' }
}

/** An order with its live quote, and how many requests it has cost. */
async function quotedOrder(...start: ReturnType<typeof line>[]) {
  const lines = ref(start)
  const serveMode = ref('here')
  let quoted: ReturnType<typeof useQuote> | undefined
  const order = defineComponent({
    setup() {
      const quote = useQuote(lines, () => ({
        url: '/counter/quote',
        body: { serveMode: serveMode.value },
      }))
      quoted = quote
      // The total shows only while it is fresh, so waiting for a number also waits for the request
      // behind it.
      return () => h('output', quote.fresh.value ? quote.quote.value?.total : '…')
    },
  })
  const screen = await renderScreen(order, { as: 'waiter' })
  if (!quoted) throw new Error('the order was not shown')
  return { lines, serveMode, total: screen.getByRole('status'), ...quoted }
}

async function sentQuantities() {
  const requests = await requestsTo('POST /counter/quote')
  return requests.map(({ body }) => (body as { lines: OrderLineInput[] }).lines.map((l) => l.qty))
}

test('a burst of taps asks once, for what stands at its end', async () => {
  const { lines, total, busy, serveMode } = await quotedOrder(line(1, 'sernik-krakowski', 1))
  lines.value.push(line(2, 'cola', 1))
  // Lets the watcher start its timer for the first change, so the later ones really have to
  // restart it.
  await nextTick()
  lines.value.push(line(3, 'tonik', 0))
  lines.value = lines.value.map((one) => (one.uid === 1 ? { ...one, qty: 2 } : one))
  expect(busy.value).toBe(true)
  await expect.element(total).toHaveTextContent('53.5')
  // One request, with the cheesecake at 2 and the cola at 1; the line of 0 isn't sent.
  expect(await sentQuantities()).toEqual([[2, 1]])

  // A line of nothing and a blank note change nothing that is sent.
  lines.value = lines.value.map((one) => ({ ...one, note: ' ' })).slice(0, 2)
  await nextTick()
  // The content's key is the same as before, so no new request is waiting. `serveMode` is part of
  // the body and does change it.
  expect(busy.value).toBe(false)
  serveMode.value = 'togo'
  await expect.element(total).toHaveTextContent('57.5')
})

test('a late answer never replaces a newer one', async () => {
  const { lines, total, refresh, quote } = await quotedOrder(line(1, 'cola', 1))
  await expect.element(total).toHaveTextContent('11')
  await simulate('/fault', { path: '/counter/quote', delay: 800, times: 1 })
  lines.value = [line(1, 'cola', 2)]
  // Reads the lines at once, so it asks for 2 colas and meets the delay of 800 ms. The request for
  // 3 starts after 250 ms and overtakes it.
  const late = refresh()
  lines.value = [line(1, 'cola', 3)]
  await expect.element(total).toHaveTextContent('33')
  expect(await late).toBeNull()
  expect(quote.value?.total).toBe(33)
})

test('an emptied order drops its quote at once, and a failure leaves an error', async () => {
  const { lines, total, quote, busy, error, byUid } = await quotedOrder(
    line(7, 'cola', 1),
    line(8, 'tonik', 0),
    line(9, 'sernik-krakowski', 1),
  )
  await expect.element(total).toHaveTextContent('32.25')
  // The answer's lines carry no uid and are matched by position among the lines sent, here 7 and
  // 9. The skipped 8 must not shift the discount of 3.75 onto itself.
  expect([7, 8, 9].map((uid) => byUid.value.get(uid)?.discount)).toEqual([0, undefined, 3.75])

  lines.value = [line(1, 'nothing-like-it', 1)]
  await expect.poll(() => error.value?.message).toBe('ITEM_NOT_FOUND')
  expect(quote.value).toBeNull()
  lines.value = []
  // One tick is enough, as an empty order is settled without the delay.
  await nextTick()
  expect([error.value, busy.value]).toEqual([null, false])
})
