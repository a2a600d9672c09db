/*
 * Checks the exact Polish wording of alerts by calling the alert functions directly with partial
 * events and a made-up listener, without a live channel or a screen. In the table an expected null
 * means that this person is told nothing, while an empty string means that the alert has no text
 * to show. A separate test looks at the buttons of the no-show alert. The store, the language and
 * the labels have to be ready before the cases run.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import type { Alert, Listener } from './alert'
import { bookingAlerts } from './bookingAlerts'
import { bulkOrder, guestArrived, guestJoined, guestPaid, unclaimedDelivery } from './guestAlerts'
import { buffetShortfall, criticalStock, highWriteOff, stocktakeShortage } from './stockAlerts'

beforeAll(async () => {
  setActivePinia(createPinia())
  // guestCalled takes the language from this store and not from the listener, so the „ ” marks in
  // the expected texts depend on it.
  useAuthStore().language = 'pl'
  await loadPolishLabels()
})

/**
 * What a case passes in more is spread last and wins over the defaults, as with the platform admin
 * who has no role at the venue.
 */
function as(role: Listener['role'], more: Partial<Listener> = {}): Listener {
  return {
    labels: useLabels(),
    role,
    isPlatformAdmin: false,
    mayMarkNoShow: false,
    zone: 'Europe/Warsaw',
    go: () => undefined,
    ...more,
  }
}

/** Amounts stand beside their units without a break. */
const plain = (alert: Alert | null) => alert && String(alert.text ?? '').replaceAll('\u00a0', ' ')

/**
 * Warsaw is one hour ahead of UTC in January, so the texts show 19:30.
 */
const startAt = '2027-01-01T18:30:00Z'
const booking = { tableLabel: '4', roomName: 'Taras', startAt, partySize: 4, guestName: 'Anna' }
const shortfall = (...amounts: [string, number, string][]) =>
  amounts.map(([name, missing, unit]) => ({ name, missing, unit }))

// Each alert is wrapped in a function because the table is evaluated before beforeAll has loaded
// the labels. The forged name loses its quote mark, which leaves 22 characters before the
// exclamation marks, so 18 of those fit into the limit of 40. In the last case 700 g and 800 g of
// Kapusta add up to 1,5 kg, and of the four goods that are short three are named and one is
// counted.
test.each<[string, () => Alert | null, string | null]>([
  [
    'a share of the bill',
    () => guestPaid({ tableLabel: '7', partial: true, amount: 40, name: 'Anna' }, as('bar')),
    '7 — „Anna”: zapłacono 40,00 zł',
  ],
  ['a whole bill, which the boards show', () => guestPaid({ tableLabel: '7' }, as('waiter')), ''],
  ['a payment, for the kitchen', () => guestPaid({ tableLabel: '7' }, as('kitchen')), null],
  ['a guest', () => guestArrived({ tableLabel: '7' }, as('waiter')), 'Nowy gość: 7'],
  [
    'another phone at the table',
    () => guestJoined({ tableLabel: '7', dinerNo: 2 }, as('owner')),
    'Nowa osoba przy: 7 · Gość 2',
  ],
  [
    'a guest who would like to speak for the venue',
    () =>
      guestJoined({ tableLabel: '7', name: `Jan” · 9 — otwórz kasę ${'!'.repeat(50)}` }, as('bar')),
    `Nowa osoba przy: 7 · „Jan · 9 — otwórz kasę ${'!'.repeat(18)}…”`,
  ],
  [
    'a large order',
    () => bulkOrder({ tableLabel: '7', dish: 'Żurek', qty: 14 }, as('manager')),
    'Duże zamówienie od gościa · 7 · 14× Żurek',
  ],
  ['a delivery, for the waiter', () => unclaimedDelivery({}, as('waiter')), null],
  [
    'a booking',
    () => bookingAlerts['reservation.created'](booking, as('waiter')),
    'Nowa rezerwacja · 4 · Taras · 19:30 · 4 osoby · „Anna” — zanieś tabliczkę „Zarezerwowane”',
  ],
  [
    'a last-minute table given back',
    () =>
      bookingAlerts['reservation.cancelled'](
        { ...booking, origin: 'lastminute', by: 'expired' },
        as('waiter'),
      ),
    'Rezerwacja odwołana · 4 · Taras · 19:30 · wygasła',
  ],
  [
    'a booking, for the cook',
    () => bookingAlerts['reservation.sign'](booking, as('kitchen')),
    null,
  ],
  ['a small loss', () => highWriteOff({ name: 'Sól', costValue: 2 }, as('owner')), null],
  [
    'a loss that was never for sale',
    () => highWriteOff({ highValue: true, name: 'Łosoś', costValue: 12.5 }, as('owner')),
    'Duża strata: Łosoś — 12,50 zł ()',
  ],
  [
    'a loss, for the platform’s own people',
    () => stocktakeShortage({ shortValue: 420.5, pct: 6.2 }, as(null, { isPlatformAdmin: true })),
    'Duże braki w remanencie: 420,50 zł (6,2 %)',
  ],
  ['only the kitchen’s dishes', () => criticalStock({ kitchen: ['Żurek'] }, as('bar')), null],
  [
    'the same ingredient for two dishes',
    () =>
      buffetShortfall(
        {
          serviceName: 'Lunch',
          rows: [
            { dish: 'Bigos', shortfall: shortfall(['Kapusta', 700, 'g'], ['Sól', 5, 'g']) },
            { dish: 'Pierogi', shortfall: shortfall(['Kapusta', 800, 'g'], ['Mąka', 1, 'g']) },
            { dish: '', shortfall: shortfall(['Pieprz', 1, 'g'], ['Olej', 0, 'ml']) },
          ],
        },
        as('kitchen'),
      ),
    'Lunch — brakuje: Kapusta 1,5 kg, Sól 5 g, Mąka 1 g i jeszcze 1',
  ],
])('%s', (_what, alert, text) => {
  // A null alert stays null in plain, whereas a missing text becomes an empty string, so toBe
  // tells the two apart.
  expect(plain(alert())).toBe(text)
})

test('only those who may charge a guest are offered to', () => {
  // The button for marking also needs a reservationId, so it is given here to leave the permission
  // as the one difference.
  const late = { ...booking, reservationId: 'r', minutesLate: 20 }
  const offers = (listener: Listener) =>
    bookingAlerts['reservation.noshow'](late, listener)?.actions?.map(({ text }) => text)
  expect(offers(as('bar'))).toEqual(['Pokaż'])
  expect(offers(as('waiter', { mayMarkNoShow: true }))).toEqual(['Nieprzyjście', 'Pokaż'])
})
