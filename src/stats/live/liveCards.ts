/*
 * Turns today's figures and the venue's settings into a list of cards, each with a formatted value
 * and a page to open, some with detail rows and a tint. The figures decide the tints and most of
 * the rows, while the settings decide which cards a venue gets. Cards and rows that don't apply
 * are written as false in their place, and one filter drops them, so the rest keep their order.
 * Nothing is remembered between calls.
 */
import type { FigureRow, FigureTint } from '@/components/office/figure'
import type { Labels } from '@/core/i18n/labels'
import { formatMoney, formatNumber } from '@/core/i18n/numbers'
import { tableServiceOn, type VenueChannels } from '@/core/session/channels'
import { forecastRows } from './forecastRows'
import type { LiveStats, StationQueue } from './records'

interface LiveCard {
  key: string
  title: string
  value: string
  outOf?: number
  hint?: string
  tint?: FigureTint
  /**
   * Set apart from the tint: only the losses card uses it, from the first amount above zero.
   */
  alarming?: boolean
  rows?: FigureRow[]
  /** How much of it is taken, in percent. */
  taken?: number
  /** Where it can be dealt with. */
  to: string
}

const minutes = (labels: Labels, count: number) => `${formatNumber(count)} ${labels.UNIT_MIN}`

function revenueTint({ forecast, forecastPct }: LiveStats): FigureTint | undefined {
  // Without a forecast the percentage says nothing, so even 120 leaves the card untinted.
  if (!forecast) return undefined
  if (forecastPct >= 90) return 'success'
  return forecastPct >= 70 ? 'warning' : 'error'
}

function queueTint({ queue, queueOldestMin }: LiveStats): FigureTint {
  // An empty queue is settled before any age is looked at, so a leftover 25 minutes is still a
  // success. With something in it, 9 minutes inform, 10 warn and 20 are an error.
  if (!queue) return 'success'
  if (queueOldestMin >= 20) return 'error'
  return queueOldestMin >= 10 ? 'warning' : 'info'
}

function callsTint({ payFailed, calls, billRequests }: LiveStats): FigureTint {
  // One failed payment outweighs any number of calls and bill requests, which only warn.
  if (payFailed) return 'error'
  return calls + billRequests > 0 ? 'warning' : 'success'
}

function stationText(labels: Labels, { count, oldestMin }: StationQueue): string {
  const number = formatNumber(count)
  // The wait is added only when something waits and its age isn't zero: 2 orders and 7 minutes
  // give "2 · 7 min", while 0 orders and 9 minutes give "0".
  return count && oldestMin ? `${number} · ${minutes(labels, oldestMin)}` : number
}

/** What is being served now, by the ways in which this venue sells. */
function channelRows(
  labels: Labels,
  { channels }: Pick<LiveStats, 'channels'>,
  venue: VenueChannels,
) {
  const { takeoutEnabled, takeoutPickup, takeoutDelivery } = venue
  // The pairs are typed as fixed tuples, so the caller can add up the counts as numbers. Pickup
  // needs takeout to be on as well, while delivery goes by its own switch alone.
  return present([
    tableServiceOn(venue) && ([labels.LIVE_CH_TABLES, channels.tables] as const),
    (venue.counterSaleEnabled || venue.selfServiceEnabled) &&
      ([labels.LIVE_CH_COUNTER, channels.counter] as const),
    takeoutEnabled && takeoutPickup && ([labels.LIVE_CH_PICKUP, channels.pickup] as const),
    takeoutDelivery && ([labels.LIVE_CH_DELIVERY, channels.delivery] as const),
  ])
}

/** Every card leads to the page where somebody can do something about it. */
export function liveCards(labels: Labels, figures: LiveStats, venue: VenueChannels): LiveCard[] {
  const { avgBill, avgPrepMin, queueByStation, menuOutOfStock, menuOff } = figures
  const { billRequests, payFailed, attentionOldestMin, reservationsNextAt, ordersOnRoute } = figures
  const { kitchen, bar } = queueByStation
  // Built once, so that the card's condition, its sum and its rows agree: 5 tables, 1 at the
  // counter and 3 deliveries show as 9. With a single row the card is left out.
  const channels = channelRows(labels, figures, venue)
  // Decides where the queue card leads. With both stations the bar must have waited strictly
  // longer: 9 minutes against 7 lead to the bar, a tie to the kitchen. A venue with only a bar
  // goes there whatever the minutes say.
  const barWaitsLonger = venue.hasBar && (!venue.hasKitchen || bar.oldestMin > kitchen.oldestMin)
  const servesTables = tableServiceOn(venue)

  return present<LiveCard>([
    {
      key: 'revenue',
      title: `${labels.STATS_REVENUE} · ${labels.STATS_TODAY}`,
      hint: labels.STATS_REVENUE_TODAY_HINT,
      value: formatMoney(figures.revenue),
      tint: revenueTint(figures),
      rows: forecastRows(labels, figures),
      to: '/stats',
    },
    {
      key: 'orders',
      title: `${labels.LIVE_ORDERS_TODAY} · ${labels.STATS_BILLS}`,
      value: formatNumber(figures.bills),
      rows: present([
        [labels.STATS_ITEMS, formatNumber(figures.items)],
        avgBill > 0 && [labels.STATS_AVG_BILL, formatMoney(avgBill)],
        avgPrepMin > 0 && [
          labels.STATS_PREP_TIME,
          `${formatNumber(avgPrepMin, { max: 1 })} ${labels.UNIT_MIN}`,
        ],
      ]),
      to: '/journal',
    },
    servesTables && {
      key: 'occupancy',
      title: labels.STATS_OCCUPANCY,
      value: formatNumber(figures.seated),
      outOf: figures.totalTables,
      taken: figures.occupancyPct,
      to: '/waiter',
    },
    {
      key: 'queue',
      title: labels.LIVE_QUEUE,
      value: formatNumber(figures.queue),
      tint: queueTint(figures),
      rows: present([
        venue.hasKitchen && [labels.STATS_KITCHEN, stationText(labels, kitchen)],
        venue.hasBar && [labels.STATS_BAR, stationText(labels, bar)],
      ]),
      to: barWaitsLonger ? '/bar' : '/kitchen',
    },
    channels.length > 1 && {
      key: 'channels',
      title: labels.LIVE_CHANNELS,
      value: formatNumber(channels.reduce((sum, [, count]) => sum + count, 0)),
      rows: channels.map(([label, count]) => [label, formatNumber(count)]),
      to: '/takeout',
    },
    servesTables && {
      key: 'calls',
      title: labels.LIVE_CALLS,
      value: formatNumber(figures.calls),
      tint: callsTint(figures),
      rows: present([
        billRequests > 0 && [labels.LIVE_BILL_REQ, formatNumber(billRequests)],
        payFailed > 0 && [labels.LIVE_PAY_FAILED, formatNumber(payFailed)],
        attentionOldestMin > 0 && [labels.STATS_WAITING, minutes(labels, attentionOldestMin)],
      ]),
      to: '/waiter',
    },
    venue.reservationsEnabled &&
      venue.tableQrMode !== 'no_tables' && {
        key: 'reservations',
        title: labels.LIVE_RES_SOON,
        value: formatNumber(figures.reservations2h),
        rows: present([!!reservationsNextAt && [labels.LIVE_NEXT_AT, reservationsNextAt]]),
        to: '/admin/reservations',
      },
    venue.takeoutDelivery && {
      key: 'couriers',
      title: labels.LIVE_COURIERS,
      value: formatNumber(figures.couriersOnRoute),
      rows: present([ordersOnRoute > 0 && [labels.LIVE_ON_ROUTE, formatNumber(ordersOnRoute)]]),
      to: '/courier',
    },
    {
      key: 'staff',
      title: labels.LIVE_STAFF_NOW,
      value: formatNumber(figures.staffOnShift),
      to: '/manager/roster',
    },
    {
      key: 'menu',
      title: labels.LIVE_MENU_TITLE,
      value: formatNumber(menuOutOfStock + menuOff),
      outOf: figures.menuTotal,
      tint: menuOutOfStock > 0 ? 'warning' : undefined,
      rows: present([
        [labels.LIVE_MENU_OUT, formatNumber(menuOutOfStock)],
        menuOff > 0 && [labels.LIVE_MENU_OFF, formatNumber(menuOff)],
      ]),
      // One says what is missing, the other has the switches.
      to: menuOutOfStock > 0 ? '/availability' : '/manager/menu',
    },
    {
      key: 'losses',
      title: labels.STATS_LOSSES_TODAY,
      value: formatMoney(figures.lossesToday),
      alarming: figures.lossesToday > 0,
      to: '/writeoffs',
    },
  ])
}

/** Leaves out what this venue doesn't have, or what there is nothing to say of. */
function present<Entry>(entries: readonly (Entry | false)[]): Entry[] {
  // Only false itself is dropped: a zero or a null would stay in the list as an entry. That is why
  // conditions on figures are written as comparisons, or forced to a boolean as the time of the
  // next reservation is.
  return entries.filter((entry): entry is Entry => entry !== false)
}
