import { round3 } from '../../src/core/money.ts'
import type { PrepReconciliation } from '../../src/stats/records.ts'
import { allItems } from '../menu/menu.ts'
import { daysOf } from '../schedule/scheduleState.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { daysKept, visitsBetween } from '../stats/book/visits.ts'
import { lastDays, type Period } from '../stats/period.ts'
import { writeOffsOf } from '../stock/writeOffs.ts'
import { businessDay, dayLater } from '../venue/clock.ts'

/** What happened to a pot on one business day, in portions. */
interface PotEntry {
  day: string
  menuItemId: string
  produced?: number
  /** How much more or less there was in it than the books said, when somebody counted. */
  difference?: number
}

const potBookOf = stateOf((venue: Venue): PotEntry[] => (venue.isNew ? [] : seedPots(venue)))

export function notePot(venue: Venue, entry: Omit<PotEntry, 'day'>) {
  potBookOf(venue).push({ day: businessDay(venue), ...entry })
}

function sumOf(amounts: readonly (number | undefined)[]): number {
  return round3(amounts.reduce<number>((sum, amount = 0) => sum + amount, 0))
}

/** Portions that guests had, by business day and dish. */
function soldPortions(venue: Venue, { from, to }: Period) {
  return visitsBetween(venue, from, to).flatMap(({ day, lines }) =>
    lines
      .filter(({ cancelled }) => !cancelled)
      .map(({ menuItemId, qty, portionFactor = 1 }) => {
        return { day, menuItemId, portions: qty * portionFactor }
      }),
  )
}

/** Portions that were thrown away or that the crew had; losses are written down by name. */
function lostPortions(venue: Venue, { from, to }: Period) {
  return writeOffsOf(venue)
    .filter(({ type }) => type !== 'supply')
    .map(({ name, quantity: portions, createdAt }) => {
      return { day: businessDay(venue, new Date(createdAt)), name, portions }
    })
    .filter(({ day }) => from <= day && day <= to)
}

const portionsIn = (some: readonly { portions: number }[]) =>
  sumOf(some.map(({ portions }) => portions))

/** Pots are cooked when they get empty, and counted every third evening. */
function seedPots(venue: Venue): PotEntry[] {
  const today = businessDay(venue)
  const past = { from: lastDays(venue, daysKept).from, to: dayLater(today, -1) }
  const sold = soldPortions(venue, past)
  const lost = lostPortions(venue, past)
  const pots = allItems(venue).filter(({ prepMode }) => prepMode === 'batch')
  return pots.flatMap(({ id: menuItemId, name }, pot) => {
    const own = [
      ...sold.filter((one) => one.menuItemId === menuItemId),
      ...lost.filter((one) => one.name === name),
    ]
    let left = 0
    return daysOf(past).map((day, index): PotEntry => {
      const gone = portionsIn(own.filter((one) => one.day === day))
      const produced = left < gone + 3 ? Math.ceil((gone + 3 - left) / 10) * 10 : 0
      const isCounted = index % 3 === 0
      // Somebody is hungry after work now and then.
      const missing = isCounted && (index + pot) % 5 === 0 ? 1 + pot : 0
      left += produced - gone - missing
      return { day, menuItemId, produced, ...(isCounted && { difference: -missing }) }
    })
  })
}

/** What became of the dishes that are cooked ahead, those that vanished most first. */
export function potReconciliation(venue: Venue, period: Period): PrepReconciliation['byDish'] {
  const isMeant = (day: string) => period.from <= day && day <= period.to
  const entries = potBookOf(venue).filter(({ day }) => isMeant(day))
  const sold = soldPortions(venue, period)
  const lost = lostPortions(venue, period)
  return allItems(venue)
    .filter(({ id, prepMode }) => {
      return prepMode === 'batch' || entries.some(({ menuItemId }) => menuItemId === id)
    })
    .map(({ id, name }) => {
      const own = entries.filter(({ menuItemId }) => menuItemId === id)
      const counted = own.filter(({ difference }) => difference !== undefined)
      return {
        menuItemId: id,
        name,
        produced: sumOf(own.map(({ produced }) => produced)),
        sold: portionsIn(sold.filter(({ menuItemId }) => menuItemId === id)),
        writtenOff: portionsIn(lost.filter((one) => one.name === name)),
        checkedDays: new Set(counted.map(({ day }) => day)).size,
        varianceSum: sumOf(counted.map(({ difference }) => difference)),
      }
    })
    .filter(({ produced, sold: eaten, checkedDays }) => produced || eaten || checkedDays)
    .sort((one, other) => one.varianceSum - other.varianceSum)
}
