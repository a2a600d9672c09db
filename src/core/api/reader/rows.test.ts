/*
 * Passes replies from `rowSender` to `rowReceiver` as reader and page do, and compares what
 * arrives with what went in. Both remember the last list under each address and field, so every
 * reply that is sent has to be received, in the same order.
 */
import { expect, test } from 'vitest'
import { rowReceiver, rowSender } from './rows'

test('the page gets what the server sent, and keeps the records that it had', () => {
  const [send, receive] = [rowSender(), rowReceiver()]
  const travel = (url: string, data: unknown) => {
    // The inner copy gives the sender new objects, as a fresh reply would; the outer one stands
    // for the way between the threads.
    const sent = structuredClone(send(url, structuredClone(data)))
    const received = receive(url, sent)
    expect(received).toEqual(data)
    return { sent, received }
  }
  const [soup, steak, cake] = ['soup', 'steak', 'cake'].map((dish) => ({ dish, changes: ['hot'] }))

  const first = travel('/queue', { day: '2027-01-01', orders: [soup, steak], open: [], none: null })
  const orders = [steak, { ...soup, changes: [] }, cake, steak]
  const next = travel('/queue', { day: '2027-01-02', orders, open: [3, 0] })
  // Steak stood at place 1 the time before, so it travels as 1 both times. Soup has changed and
  // cake is new, so they come whole.
  expect(next.sent).toMatchObject({ orders: [1, [{ dish: 'soup' }], [{ dish: 'cake' }], 1] })
  const ordersOf = ({ received }: typeof next) => (received as { orders: unknown[] }).orders
  expect(ordersOf(next)[0]).toBe(ordersOf(first)[1])

  const day = { sections: { hot: [soup, steak], cold: { bar: [cake] } } }
  travel('/day', day)
  // Places count within each list, so cake is 0 in its own.
  expect(travel('/day', day).sent).toEqual({ sections: { hot: [0, 1], cold: { bar: [0] } } })

  travel('/ready', [soup, steak])
  // The empty list replaces what both sides remembered, so the steak after it has to come whole
  // again.
  travel('/ready', [])
  travel('/ready', [steak])
  travel('/ready', null)
})
