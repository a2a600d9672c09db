/*
 * Sums up a venue's losses from a given business day on, by type, item, person and station. All
 * figures come from one filtered list, and each sum is rounded once, after adding.
 */
import { roundMoney } from '../../src/core/money.ts'
import type { WriteOff, WriteoffReport } from '../../src/stock/losses/records.ts'
import type { Venue } from '../server/world.ts'
import { businessDay } from '../venue/clock.ts'
import { writeOffsOf } from './writeOffs.ts'

/** What was lost since a business day began, the dearest first. */
export function lossReport(venue: Venue, from: string): Omit<WriteoffReport, 'days'> {
  // Issued supplies are no losses. Days are compared as text, so from must have the same sortable
  // form that businessDay returns.
  const losses = writeOffsOf(venue).filter(
    ({ type, createdAt }) => type !== 'supply' && businessDay(venue, new Date(createdAt)) >= from,
  )
  const sum = (some: readonly WriteOff[]) => ({
    count: some.length,
    cost: roundMoney(some.reduce((cost, { costValue }) => cost + costValue, 0)),
  })
  const ofType = (type: WriteOff['type']) => {
    const some = losses.filter((loss) => loss.type === type)
    return { ...sum(some), sale: roundMoney(some.reduce((all, one) => all + one.saleValue, 0)) }
  }
  // Groups by the exact value of the key: two losses of one name costing 3 and 4 give a count of 2
  // and a cost of 7.
  const by = (key: 'name' | 'createdByName' | 'stationName') =>
    [...new Set(losses.map((loss) => loss[key]))]
      .map((name) => ({ name, ...sum(losses.filter((loss) => loss[key] === name)) }))
      .sort((a, b) => b.cost - a.cost)
  return {
    totals: {
      waste: ofType('waste'),
      staff: ofType('staff'),
      shortage: ofType('shortage'),
      all: sum(losses),
    },
    byItem: by('name'),
    byPerson: by('createdByName'),
    byStation: by('stationName').map(({ name, ...sums }) => ({ stationName: name, ...sums })),
  }
}
