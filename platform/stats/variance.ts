/*
 * Tells an owner what was lost in a period: goods written off, as amounts and as shares of sales,
 * and the shortage found by stocktakes. Visits serve twice, once for the sales behind the
 * percentages and once for the cost of goods that the shortage is measured against.
 */
import { sumMoney } from '../../src/core/money.ts'
import type { VarianceReport } from '../../src/stats/records.ts'
import type { Endpoint, StaffCall } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { varianceIn } from '../stock/counting/shortage.ts'
import { lossReport } from '../stock/writeOffReport.ts'
import { owners } from '../venue/rights.ts'
import { settingsOf } from '../venue/settings.ts'
import { basisOf } from './basis.ts'
import { visitsBetween } from './book/visits.ts'
import { cogsOf } from './cost.ts'
import { periodOf } from './period.ts'
import { shareOf } from './share.ts'

/** What was thrown away since a business day began, and what the crew had. */
export function lossesSince(venue: Venue, from: string) {
  const { waste, staff } = lossReport(venue, from).totals
  return { waste: waste.cost, staff: staff.cost, total: sumMoney([waste.cost, staff.cost]) }
}

function varianceReport(call: StaffCall): VarianceReport {
  const { venue } = call
  const period = periodOf(call)
  const basis = basisOf(call)
  const visits = visitsBetween(venue, period.from, period.to)
  // The whole for the three percentages: a loss of 50 on sales of 2000 is 2.5 %. Costs stay the
  // same in either price basis, while the shares move with it; without sales they are 0.
  const sales = sumMoney(visits.map(basis.visit))
  const { total: totalCost, waste: wasteCost, staff: staffCost } = lossesSince(venue, period.from)
  return {
    ...basis.fields,
    stockTracking: settingsOf(venue).stockTrackingEnabled !== false,
    losses: {
      totalCost,
      wasteCost,
      staffCost,
      totalPct: shareOf(totalCost, sales),
      wastePct: shareOf(wasteCost, sales),
      staffPct: shareOf(staffCost, sales),
    },
    variance: varianceIn(venue, period, cogsOf(venue, visits)),
  }
}

export const varianceEndpoints: Endpoint[] = [owners('GET', '/stats/variance', varianceReport)]
