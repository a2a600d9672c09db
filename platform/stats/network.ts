/*
 * Compares the venues one person owns over the same number of days. Each venue is worked out by
 * itself, with its own business day and price basis, into a row plus the raw amounts behind its
 * shares. The totals are then built from those amounts and not from the rows' percentages.
 */
import { sumMoney } from '../../src/core/money.ts'
import type { NetworkReport, NetworkVenue } from '../../src/stats/records.ts'
import type { Endpoint, StaffCall } from '../server/endpoint.ts'
import { worksHere, type Venue } from '../server/world.ts'
import { owners } from '../venue/rights.ts'
import { askedBasis, basisFor } from './basis.ts'
import { isBill, visitsBetween } from './book/visits.ts'
import { cogsOf } from './cost.ts'
import { labourCostOf } from './labour.ts'
import { askedDays, lastDays } from './period.ts'
import { shareOf } from './share.ts'
import { lossesSince } from './variance.ts'

function venueFigures(call: StaffCall, venue: Venue) {
  // Counted back from the venue's own business day, not from that of the venue in the call.
  const period = lastDays(venue, askedDays(call))
  const basis = basisFor(venue, askedBasis(call))
  // Goods are costed from these same bills, so cost and revenue cover the same visits.
  const bills = visitsBetween(venue, period.from, period.to).filter(isBill)
  const revenue = sumMoney(bills.map(basis.visit))
  const goods = cogsOf(venue, bills)
  const labour = labourCostOf(call.world, venue, period)
  // Losses are given just a start, which fits because the period runs up to today.
  const row: NetworkVenue = {
    ...basis.fields,
    venueId: venue.id,
    name: venue.name,
    revenue,
    bills: bills.length,
    foodCostPct: shareOf(goods, revenue),
    laborPct: shareOf(labour, revenue),
    primeCostPct: shareOf(goods + labour, revenue),
    lossPct: shareOf(lossesSince(venue, period.from).total, revenue),
  }
  return { row, goods, labour }
}

/** All venues that this person owns, the one that sells most first. */
function networkReport(call: StaffCall): NetworkReport {
  // Owning a venue isn't enough: the membership must also pass the check that the person works
  // there.
  const figures = call.user.memberships
    .filter((membership) => membership.role === 'owner' && worksHere(membership))
    .map(({ venue }) => venueFigures(call, venue))
    .sort((a, b) => b.row.revenue - a.row.revenue)
  const total = (amountOf: (one: (typeof figures)[number]) => number) =>
    sumMoney(figures.map(amountOf))
  // Shares come from sums, as averaging would give small venues too much weight: goods of 30 from
  // 100 and 80 from 400 make 22%, not 25%.
  const [revenue, goods] = [total(({ row }) => row.revenue), total((one) => one.goods)]
  const venues = figures.map(({ row }) => row)
  // A single net venue makes the whole network read as net, even if others are gross.
  return {
    priceBasis: venues.some(({ priceBasis }) => priceBasis === 'net') ? 'net' : 'gross',
    priceBasisSwitchable: venues.some((venue) => venue.priceBasisSwitchable),
    count: venues.length,
    totals: {
      revenue,
      foodCostPct: shareOf(goods, revenue),
      primeCostPct: shareOf(goods + total((one) => one.labour), revenue),
    },
    venues,
  }
}

export const networkEndpoints: Endpoint[] = [owners('GET', '/stats/network', networkReport)]
