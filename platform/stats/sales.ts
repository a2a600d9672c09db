/*
 * Computes the sales report of a period. Visits that count as bills are first given their revenue
 * in the basis asked for, gross or net, and all splits are then made from that one list, so their
 * sums can agree with the total. Dishes are counted from the lines of the same visits. The splits
 * by channel and waiter take only part of the list, because provider orders are told apart.
 */
import { groupBy } from '../../src/core/groupBy.ts'
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { SalesReport, SoldItem } from '../../src/stats/records.ts'
import { findDish } from '../menu/menu.ts'
import type { Endpoint, StaffCall } from '../server/endpoint.ts'
import { crewOfAllTimes } from '../staff/crew.ts'
import { dayLater, venueDay, venueTime, weekdayOf } from '../venue/clock.ts'
import { management } from '../venue/rights.ts'
import { basisOf, type Basis } from './basis.ts'
import type { Visit } from './book/records.ts'
import { isBill, visitsBetween } from './book/visits.ts'
import { periodOf, type Period } from './period.ts'

/** So many dishes stand in a list of the best or of the last. */
const listed = 10

interface Sale extends Visit {
  revenue: number
}

function takingsOf(sales: readonly Sale[]) {
  return { revenue: sumMoney(sales.map(({ revenue }) => revenue)), bills: sales.length }
}

/**
 * Needs only the lines of each visit, so callers don't have to work out a visit's revenue first.
 * Cancelled lines are dropped, and the result runs from the highest revenue to the lowest.
 */
export function soldItems(
  { venue }: Pick<StaffCall, 'venue'>,
  sales: readonly Pick<Visit, 'lines'>[],
  basis: Basis,
): SoldItem[] {
  const lines = sales.flatMap((sale) => sale.lines).filter(({ cancelled }) => !cancelled)
  return [...groupBy(lines, ({ menuItemId }) => menuItemId)]
    .map(([menuItemId, own]) => ({
      menuItemId,
      name: findDish(venue, menuItemId).item.name,
      qty: own.reduce((sum, { qty }) => sum + qty, 0),
      revenue: sumMoney(own.map(basis.line)),
    }))
    .sort((a, b) => b.revenue - a.revenue)
}

/** On the venue's clock, by the hour in which guests came. */
function heatmapOf({ venue }: StaffCall, sales: readonly Sale[]): SalesReport['heatmap'] {
  const hourOf = ({ startAt }: Sale) => {
    const start = new Date(startAt)
    // Weekday and hour become one text key, such as "5 19", since groupBy needs a value that
    // compares equal; below it is split into numbers again.
    return `${weekdayOf(venueDay(venue, start))} ${Number(venueTime(venue, start).slice(0, 2))}`
  }
  return [...groupBy(sales, hourOf)].map(([key, own]) => {
    const [dow = 0, hour = 0] = key.split(' ').map(Number)
    return { dow, hour, revenue: takingsOf(own).revenue }
  })
}

function byWaiter({ world, venue }: StaffCall, sales: readonly Sale[]): SalesReport['byWaiter'] {
  // Takes in people who have left, as their sales remain in past periods.
  const crew = new Map(crewOfAllTimes(world, venue).map(({ id, firstName }) => [id, firstName]))
  return [...groupBy(sales, ({ staffId }) => staffId)]
    .flatMap(([userId, own]) =>
      userId ? { userId, name: crew.get(userId) ?? '', ...takingsOf(own) } : [],
    )
    .sort((a, b) => b.revenue - a.revenue)
}

function byDay({ from, to }: Period, sales: readonly Sale[]): SalesReport['byDay'] {
  const days = groupBy(sales, ({ day }) => day)
  const rows: SalesReport['byDay'] = []
  // Walks the calendar and not the groups, so a day without sales gets a row of zeros. Days are
  // texts like 2027-03-31, whose alphabetical order is that of time.
  for (let day = from; day <= to; day = dayLater(day, 1)) {
    rows.push({ day, ...takingsOf(days.get(day) ?? []) })
  }
  return rows
}

function salesReport(call: StaffCall): SalesReport {
  const basis = basisOf(call)
  const period = periodOf(call)
  const sales = visitsBetween(call.venue, period.from, period.to)
    .filter(isBill)
    .map((visit): Sale => ({ ...visit, revenue: basis.visit(visit) }))
  const { revenue, bills } = takingsOf(sales)
  // The order matters for both lists in the reply: the first ten are the top, and the bottom is
  // drawn from the rest, weakest first. 13 dishes give 10 and 3; with ten or fewer the bottom is
  // empty.
  const items = soldItems(call, sales, basis)
  // Filters all sales, provider orders included, so the session types add up to the full revenue.
  const sold = (isMeant: (sale: Sale) => boolean) => takingsOf(sales.filter(isMeant))
  // What came through other companies has rows of its own.
  const own = sales.filter(({ provider }) => !provider)
  // Staff sales are those neither ordered by guests themselves nor brought by a provider. The same
  // list feeds the waiters, which keeps their sum equal to the staff's.
  const taken = own.filter(({ self }) => !self)
  return {
    ...basis.fields,
    totals: {
      revenue,
      bills,
      avgBill: bills ? roundMoney(revenue / bills) : 0,
      items: items.reduce((sum, { qty }) => sum + qty, 0),
    },
    byChannel: {
      self: { revenue: takingsOf(own.filter(({ self }) => self)).revenue },
      staff: { revenue: takingsOf(taken).revenue },
    },
    byProvider: [...groupBy(sales, ({ provider }) => provider)].flatMap(([key, orders]) =>
      key ? { key, orders: orders.length, revenue: takingsOf(orders).revenue } : [],
    ),
    bySessionType: {
      table: sold(({ channel }) => channel === 'table'),
      bar: sold(({ channel }) => channel === 'bar'),
      counter: sold(({ channel }) => channel === 'counter'),
      takeout: sold(({ channel }) => channel === 'pickup' || channel === 'delivery'),
    },
    heatmap: heatmapOf(call, sales),
    topItems: items.slice(0, listed),
    bottomItems: items.slice(listed).slice(-listed).toReversed(),
    byWaiter: byWaiter(call, taken),
    byDay: byDay(period, sales),
  }
}

export const salesEndpoints: Endpoint[] = [management('GET', '/stats/sales', salesReport)]
