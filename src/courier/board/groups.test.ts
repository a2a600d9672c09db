/*
 * Checks how a courier's orders are grouped by house, sorted and led to their next step, and which
 * way an address lies. The rows name only what differs from a ready order that nobody has taken.
 */
import { expect, test } from 'vitest'
import type { DeliveryJob } from '../records'
import { deliveryBearing } from './bearing'
import { codesText, groupByAddress, nextGroupStep, toCollect, waitingJobs } from './groups'

function job(pickupCode: string, more: Partial<DeliveryJob> = {}): DeliveryJob {
  return {
    sessionId: `s${pickupCode}`,
    pickupCode,
    status: 'ready',
    asap: false,
    addressLine: 'ul. Hoża 3',
    addressCity: 'Warszawa',
    items: [],
    ...more,
  }
}

test('orders for one house go together, however the address was typed', () => {
  // The same street in another city is another house, so #7 stays by itself.
  const other = { addressCity: 'Piaseczno' }
  const groups = groupByAddress([
    job('105', { collect: { method: 'cash', amount: 20.1 } }),
    job('7', other),
    job('12', { addressLine: ' UL. hoża 3 ', collect: { method: 'cash', amount: 0.2 } }),
  ])
  // Codes are ordered as numbers: as text, "105" would come before "12".
  expect(groups.map(({ orders }) => codesText(orders))).toEqual(['#12 + #105', '#7'])
  expect(groups.map(toCollect)).toEqual([[{ method: 'cash', amount: 20.3 }], []])
})

test('what is wanted now comes before what has a time, and the nearer before the farther', () => {
  // The same distance by default lets the time decide, unless a row sets another.
  const at = (slotAt: string, distanceM = 100) => ({ slotAt, distanceM })
  const jobs = [
    job('1', at('2027-01-01T18:30:00Z')),
    job('2', { asap: true, distanceM: 900 }),
    job('3', at('2027-01-01T18:00:00Z', 500)),
    job('4', at('2027-01-01T18:00:00Z')),
    job('5', { asap: true, distanceM: 200 }),
  ]
  // 5 and 2 are wanted now, at 200 and 900 metres. Of the two for 18:00, 4 is nearer than 3. 1 is
  // as near as 4 but comes last, for 18:30.
  expect(waitingJobs(jobs).map(({ pickupCode }) => pickupCode)).toEqual(['5', '2', '4', '3', '1'])
})

const own = { courierUserId: 'kuba' }

// The flag says whether the courier is already riding. It holds back a departure but not taking
// new orders, and one order on the road is enough for the group to be delivered.
test.each<[string, Partial<DeliveryJob>[], boolean, string | undefined]>([
  ['nobody has taken them', [{}, { status: 'placed' }], true, 'take'],
  ['one is still cooking', [own, { ...own, status: 'preparing' }], false, undefined],
  ['all stand there', [own, own], false, 'depart'],
  ['the courier is on the road with others', [own], true, undefined],
  ['all are on the road', [{ ...own, status: 'delivering' }], true, 'delivered'],
  ['one was left behind', [{ ...own, status: 'delivering' }, own], true, 'delivered'],
])('the next step when %s', (_, orders, riding, step) => {
  // The jobs share the default address, so they form a single group.
  const [group] = groupByAddress(orders.map((more, index) => job(String(index), more)))
  expect(group && nextGroupStep(group, riding)).toBe(step)
})

// The first two rows are both north: a guest slightly to the west gets 360 instead of 0, the same
// direction for the arrow.
test.each([
  [52.3, 21, 'DIR_N', 0],
  [52.3, 20.99, 'DIR_N', 360],
  [52.2, 21.1, 'DIR_E', 90],
  [52.1, 20.84, 'DIR_SW', 225],
])('a guest at %f, %f lives %s', (deliveryLat, deliveryLng, label, turn) => {
  const venue = { latitude: 52.2, longitude: 21 }
  expect(deliveryBearing(venue, { deliveryLat, deliveryLng })).toEqual({ label, turn })
  expect(deliveryBearing({ latitude: 0 }, { deliveryLat, deliveryLng })).toBeUndefined()
})
