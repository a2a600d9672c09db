/*
 * Runs the handout queue in a browser against a simulated backend and checks its cards, the
 * requests that it sends and the events that it emits. The world is reset and cleared before each
 * test, so orders can be addressed by fixed numbers such as 7 and 101. Faults and delays are
 * planted with `/fault` just before the step that should meet them.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { TakeoutOrder } from '../records'
import Queue from './TakeoutHandoutQueue.vue'

beforeEach(async () => {
  await simulate('/reset')
  await simulate('/clear')
})

/**
 * The exact match matters, as a search for "Numer 10" would otherwise find the card of 101 as
 * well.
 */
const card = (number: string) => page.getByRole('article', { name: `Numer ${number}`, exact: true })
const button = (number: string, name: string) =>
  card(number).getByRole('button', { name, exact: true })

test('each order offers the one step that it needs, and the till hears which numbers are out', async () => {
  const { emitted, rerender } = await renderScreen(Queue, {
    as: 'waiter',
    props: { blocked: true },
  })
  await expect.element(card('7')).toHaveTextContent('80,20')
  // Its courier fetches it elsewhere.
  await expect.element(card('102')).not.toBeInTheDocument()
  // Order 7 still has to be paid: its payment button is there but disabled by `blocked`, while the
  // button that hands it out isn't shown at all.
  await expect.element(button('7', 'Gotówka')).toBeDisabled()
  await expect.element(button('7', 'Wydaj')).not.toBeInTheDocument()
  await expect.element(card('104')).toHaveTextContent('W przygotowaniu')
  await expect.element(card('104').getByRole('button')).not.toBeInTheDocument()

  await rerender({ blocked: false })
  await button('7', 'Karta').click()
  await button('7', 'Wydaj').click()
  await expect.element(card('7')).not.toBeInTheDocument()
  // The order of the bodies proves that the payment was sent before the handing out.
  expect((await requestsTo('PATCH /takeout')).map(({ body }) => body)).toEqual([
    { method: 'card' },
    { status: 'collected' },
  ])
  // One event for each of the two steps, the payment and the handing out.
  expect(emitted('changed')).toHaveLength(2)
  // Each `queue` event carries the orders as its first argument. Only the last list counts, since
  // order 7 is gone from it.
  const lists = emitted<[TakeoutOrder[]]>('queue')?.map(([orders]) => orders) ?? []
  const out = lists.at(-1)?.map(({ pickupCode }) => pickupCode)
  expect(out).toEqual(['100', '101', '103', '104'])
})

test('a guest who hasn’t been checked gets nothing, and a list that can’t be read stays as it was', async () => {
  await renderScreen(Queue, { as: 'waiter' })
  await expect.element(card('101')).toBeVisible()
  // Measured before the tap, so that a card moved by the alert would show up in the comparison
  // below.
  const { top } = card('101').element().getBoundingClientRect()
  await button('101', 'Wydaj').click()
  await expect.element(page.getByRole('alert')).toHaveTextContent(/^#101: .*sprawdź, kto odbiera/)
  // Nor does another guest's order come under the finger that tries again.
  expect(card('101').element().getBoundingClientRect().top).toBe(top)
  await page.getByRole('alert').getByRole('button').click()

  // Only reading fails: the PATCH that hands out 103 isn't touched, but the list can't be read
  // again afterwards.
  await simulate('/fault', { path: '/takeout', method: 'GET', status: 500, error: 'INTERNAL' })
  await button('103', 'Wydaj').click()
  await expect.element(button('103', 'Wydaj')).toBeEnabled()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  await expect.element(card('101')).toBeVisible()
})

test('an impatient finger that takes the money doesn’t hand the order out as well', async () => {
  await renderScreen(Queue, { as: 'waiter' })
  // The delay holds back one PATCH, the payment. The handing out at the end runs at normal speed.
  await simulate('/fault', { path: '/takeout', method: 'PATCH', delay: 600, times: 1 })
  await button('7', 'Gotówka').click()
  await expect.element(button('7', 'Wydaj')).toBeVisible()
  const { left, top, width, height } = button('7', 'Wydaj').element().getBoundingClientRect()
  // Looks up what a tap in the middle of the button would hit. Just after the payment that must
  // not be a button, although "Wydaj" is already visible there; the click below must still get
  // through in the end.
  const hit = document.elementFromPoint(left + width / 2, top + height / 2)
  expect(hit?.closest('button')).toBeNull()
  await button('7', 'Wydaj').click()
  await expect.element(card('7')).not.toBeInTheDocument()
})
