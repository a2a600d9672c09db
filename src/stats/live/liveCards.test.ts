/*
 * Checks the cards built from a set of figures and the venue's settings: their tints, rows and
 * destinations, and which of them appear. Tests change a few values of one calm day through two
 * helpers, so that a case names only what matters to it. The last test reads the source of the
 * pages, which ties the destinations to the roles that may open them.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { defaultChannels, type VenueChannels } from '@/core/session/channels'
import { liveCards } from './liveCards'
import type { LiveStats } from './records'

setActivePinia(createPinia())
await loadPolishLabels()
const labels = useLabels()

const calm: LiveStats = {
  today: '12.03.2027',
  revenue: 3000,
  forecast: 4000,
  forecastPct: 75,
  bills: 20,
  items: 60,
  avgBill: 150,
  avgPrepMin: 0,
  seated: 5,
  totalTables: 20,
  occupancyPct: 25,
  queue: 0,
  queueOldestMin: 0,
  queueByStation: { kitchen: { count: 0, oldestMin: 0 }, bar: { count: 0, oldestMin: 0 } },
  channels: { tables: 5, counter: 1, pickup: 2, delivery: 3 },
  calls: 0,
  billRequests: 0,
  payFailed: 0,
  attentionOldestMin: 0,
  reservations2h: 0,
  reservationsNextAt: null,
  couriersOnRoute: 0,
  ordersOnRoute: 0,
  staffOnShift: 6,
  menuOutOfStock: 0,
  menuOff: 0,
  menuTotal: 40,
  lossesToday: 0,
  tipsToday: 0,
}

/**
 * The merge is shallow: a case that overrides the queue by station has to give both stations, as
 * nothing of the calm one is kept.
 */
const cardsOf = (figures: Partial<LiveStats>, venue: Partial<VenueChannels> = {}) =>
  liveCards(labels, { ...calm, ...figures }, { ...defaultChannels, ...venue })

const card = (key: string, figures: Partial<LiveStats>, venue?: Partial<VenueChannels>) =>
  cardsOf(figures, venue).find((one) => one.key === key)

// Rows stand on both sides of the bounds: 70 percent of the forecast still warns, 69.9 is an
// error. A wait of 25 minutes in an empty queue and 120 percent without a forecast must not count.
test.each<[string, Partial<LiveStats>, string | undefined]>([
  ['revenue', { forecast: 0, forecastPct: 120 }, undefined],
  ['revenue', { forecastPct: 90 }, 'success'],
  ['revenue', { forecastPct: 70 }, 'warning'],
  ['revenue', { forecastPct: 69.9 }, 'error'],
  ['queue', { queue: 0, queueOldestMin: 25 }, 'success'],
  ['queue', { queue: 3, queueOldestMin: 9 }, 'info'],
  ['queue', { queue: 3, queueOldestMin: 10 }, 'warning'],
  ['queue', { queue: 3, queueOldestMin: 20 }, 'error'],
  ['calls', {}, 'success'],
  ['calls', { billRequests: 1 }, 'warning'],
  ['calls', { payFailed: 1 }, 'error'],
  ['menu', { menuOff: 3 }, undefined],
  ['menu', { menuOutOfStock: 1 }, 'warning'],
])('%s with %o is %s', (key, figures, tint) => {
  expect(card(key, figures)?.tint).toBe(tint)
})

test('a station says how long its oldest order has waited, if anything waits there', () => {
  const queueByStation = { kitchen: { count: 2, oldestMin: 7 }, bar: { count: 0, oldestMin: 9 } }
  expect(card('queue', { queueByStation })?.rows).toEqual([
    ['Kuchnia', '2 · 7 min'],
    ['Bar', '0'],
  ])
})

test('a card leads to where it is worst', () => {
  // The bar's 9 minutes beat the kitchen's 7, although fewer orders wait there.
  const queueByStation = { kitchen: { count: 2, oldestMin: 7 }, bar: { count: 1, oldestMin: 9 } }
  expect(card('queue', { queueByStation })?.to).toBe('/bar')
  expect(card('queue', { queueByStation }, { hasBar: false })?.to).toBe('/kitchen')
  expect(card('menu', { menuOff: 1 })?.to).toBe('/manager/menu')
  expect(card('menu', { menuOff: 1, menuOutOfStock: 1 })?.to).toBe('/availability')
})

test('a venue sees only the ways in which it sells, and their sum', () => {
  // Pickup stays out because takeout as a whole is off, while delivery doesn't depend on that
  // switch: 5 + 1 + 3 makes 9.
  const takeout = { takeoutEnabled: false, takeoutPickup: true, takeoutDelivery: true }
  expect(card('channels', {}, takeout)).toMatchObject({
    value: '9',
    rows: [
      ['Sala', '5'],
      ['Lada', '1'],
      ['Dostawa', '3'],
    ],
  })
  // At most one way of selling is left, too few for the card that lists them side by side.
  const counterOnly = { tableServiceEnabled: false, takeoutPickup: false }
  const keys = cardsOf({}, { ...counterOnly, tableQrMode: 'no_tables' }).map(({ key }) => key)
  expect(keys).toEqual(['revenue', 'orders', 'queue', 'staff', 'menu', 'losses'])
})

test('owners and managers may open every page that a card leads to', () => {
  const pages = import.meta.glob<string>('../../pages/**/*.vue', {
    query: '?raw',
    import: 'default',
    eager: true,
  })
  // Two sets of figures, because the menu card leads to another page once something is out of
  // stock.
  const all = [{}, { menuOutOfStock: 1 }].flatMap((figures) =>
    cardsOf(figures, { takeoutDelivery: true }),
  )
  const closed = all.filter(({ to }) => {
    const page = pages[`../../pages${to}.vue`]
    const [, roles] = page?.match(/roles: \[([^\]]*)\]/) ?? []
    // A page that names no roles counts as open. A page that doesn't exist counts as closed, and
    // so does a list in which owner and manager don't stand side by side in this order.
    return !page || (roles && !/'owner', 'manager'/.test(roles))
  })
  expect(closed.map(({ to }) => to)).toEqual([])
})
