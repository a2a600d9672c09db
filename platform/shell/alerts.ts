/*
 * Publishes a sample event on request, so that a screen's reaction can be seen without the
 * situation that normally causes it. The request names the event type, the table of samples
 * supplies its data, and the caller's own data is laid over it. Samples are functions, so times
 * are counted from the moment of the request and not from the start of the program.
 */
import { Refusal } from '../server/endpoint.ts'
import type { EventType } from '../server/eventHub.ts'
import { sim, type Simulation } from '../server/simulation.ts'

const minute = 60_000

/**
 * A negative number gives a time in the past: at 12:00, -20 gives 11:40.
 */
function inMinutes(minutes: number): string {
  return new Date(Date.now() + minutes * minute).toISOString()
}

/**
 * The shared base of the reservation samples. The minutes have to agree with what a sample adds:
 * the no-show starts at -20 and says minutesLate 20, the sign starts at 30 and says minutesUntil
 * 30.
 */
function booking(minutesUntil: number) {
  return {
    reservationId: 'sample',
    tableLabel: '4',
    roomName: 'Sala główna',
    startAt: inMinutes(minutesUntil),
    partySize: 4,
    guestName: 'Anna Nowak',
  }
}

/** What guests, clocks and other people's work bring up on every screen, one example of each. */
const alerts: Partial<Record<EventType, () => object>> = {
  'guest.arrived': () => ({ tableLabel: '7' }),
  'guest.joined': () => ({ tableLabel: '7', roomName: 'Sala główna', name: 'Ola', dinerNo: 2 }),
  'guest.paid': () => ({ tableLabel: '7', partial: true, amount: 40, name: 'Anna' }),
  'order.bulk': () => ({ tableLabel: '7', dish: 'Pierogi ruskie', qty: 14 }),
  'chat.escalated': () => ({
    orderItemId: 'sample',
    tableLabel: '7',
    dish: 'Żurek',
    text: 'Czy w zupie jest gluten?',
  }),
  'reservation.created': () => ({ ...booking(90), sign: 'bring' }),
  'reservation.changed': () => ({ ...booking(120), kind: 'moved', sign: 'move' }),
  'reservation.cancelled': () => ({ ...booking(90), by: 'guest', sign: 'remove' }),
  'reservation.held': () => ({ ...booking(15), origin: 'lastminute', holdUntil: inMinutes(15) }),
  'reservation.sign': () => ({ ...booking(30), minutesUntil: 30 }),
  'reservation.conflict': () => booking(10),
  'reservation.noshow': () => ({ ...booking(-20), minutesLate: 20 }),
  'reservation.unverified': () => booking(5),
  'delivery.unclaimed': () => ({ pickupCode: '214' }),
  'writeoff.created': () => ({
    highValue: true,
    name: 'Łosoś wędzony',
    saleValue: 180,
    costValue: 95,
    byName: 'Piotr',
  }),
  'stocktake.variance.alert': () => ({
    shortValue: 420.5,
    pct: 6.2,
    byName: 'Zenon',
    approvedByName: 'Marek',
  }),
  'restock.critical': () => ({
    kitchen: ['Mąka pszenna'],
    bar: ['Limonki'],
    names: ['Mąka pszenna', 'Limonki'],
  }),
  'restock.decide': () => ({}),
  'buffet.plan.reminder': () => ({
    serviceId: 'lunch',
    name: 'Lunch',
    startTime: '12:00',
    reason: 'no_covers',
  }),
  'buffet.shortfall': () => ({
    serviceName: 'Lunch',
    rows: [{ dish: 'Bigos', shortfall: [{ name: 'Kapusta kiszona', missing: 1500, unit: 'g' }] }],
  }),
  'roster.reminder': () => ({}),
  'staff.locate': () => ({ requestId: 'sample', from: 'another-device' }),
}

export const alertSimulations: Simulation[] = [
  sim<{ type: EventType; data?: object }>('/alert', ({ body, publish }) => {
    // The table is partial, so a valid event type may have no sample; the refusal then lists those
    // that do.
    const sample = alerts[body.type]
    if (!sample) throw new Refusal(404, `One of: ${Object.keys(alerts).join(', ')}`)
    // The caller's fields win, but only at the top level: given rows replace the sample's rows
    // whole.
    publish(body.type, { ...sample(), ...body.data })
  }),
]
