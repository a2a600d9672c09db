import { round3, sumMoney } from '../../../src/core/money.ts'
import type { VarianceReport } from '../../../src/stats/records.ts'
import type { StaffCall } from '../../server/endpoint.ts'
import type { Venue } from '../../server/world.ts'
import { visitsBetween } from '../../stats/book/visits.ts'
import { cogsOf } from '../../stats/cost.ts'
import { lastDays, type Period } from '../../stats/period.ts'
import { shareOf } from '../../stats/share.ts'
import { targetsOf } from '../../stats/targets.ts'
import { businessDay } from '../../venue/clock.ts'
import { countsOf, type StoredCount } from './counts.ts'

type Difference = VarianceReport['variance']['items'][number]

/** So many of the worst differences are worth a look. */
const worst = 10

/** What the approved stocktakes of a period found, beside what the goods sold in it cost. */
export function varianceIn(venue: Venue, { from, to }: Period, cogs: number) {
  const counts = countsOf(venue).filter(({ status, decidedAt }) => {
    const day = decidedAt && businessDay(venue, new Date(decidedAt))
    return status === 'finalized' && day && from <= day && day <= to
  })
  const found = new Map<string, Difference>()
  for (const { refId, name, unit, applied } of counts.flatMap(({ lines }) => lines)) {
    if (!applied?.delta) continue
    const { delta, value } = found.get(refId) ?? { delta: 0, value: 0 }
    found.set(refId, {
      name,
      unit,
      delta: round3(delta + applied.delta),
      value: sumMoney([value, applied.value]),
    })
  }
  const values = counts.flatMap(({ lines }) => lines.map(({ applied }) => applied?.value ?? 0))
  const shortValue = -sumMoney(values.filter((value) => value < 0))
  return {
    stocktakeCount: counts.length,
    shortValue,
    shortPctOfCogs: shareOf(shortValue, cogs),
    surplusValue: sumMoney(values.filter((value) => value > 0)),
    items: [...found.values()]
      .filter(({ delta }) => delta !== 0)
      .sort((one, other) => Math.abs(other.value) - Math.abs(one.value))
      .slice(0, worst),
  }
}

/** The period in which the owner sees the figure that the limit stands under. */
const usualDays = 30

/** A count that found goods missing may have been one too many for the owner's limit. */
export function tellShortage({ venue, user, publish }: StaffCall, count: StoredCount) {
  const limit = targetsOf(venue).varianceThreshold
  if (limit === null || count.lines.every(({ applied }) => (applied?.delta ?? 0) >= 0)) return
  const period = lastDays(venue, usualDays)
  const cogs = cogsOf(venue, visitsBetween(venue, period.from, period.to))
  const { shortValue, shortPctOfCogs: pct } = varianceIn(venue, period, cogs)
  if (pct <= limit) return
  const names = { byName: count.countedBy.firstName, approvedByName: user.firstName }
  publish('stocktake.variance.alert', { shortValue, pct, ...names })
}
