import type { MenuClass } from '../../src/menu/records.ts'
import { findDish } from '../menu/menu.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { businessDay, dayLater } from '../venue/clock.ts'
import { basisFor } from './basis.ts'
import type { Visit } from './book/records.ts'
import { visitsBetween } from './book/visits.ts'
import { portionCosts } from './cost.ts'

const classes: Record<'loved' | 'ignored', Record<'rich' | 'poor', MenuClass>> = {
  loved: { rich: 'star', poor: 'plow' },
  ignored: { rich: 'puzzle', poor: 'dog' },
}

/** Pieces sold, by dish. */
export function unitsSold(visits: readonly Pick<Visit, 'lines'>[]): Map<string, number> {
  const units = new Map<string, number>()
  for (const { lines } of visits) {
    for (const { menuItemId, qty, cancelled } of lines) {
      if (!cancelled) units.set(menuItemId, (units.get(menuItemId) ?? 0) + qty)
    }
  }
  return units
}

/**
 * Which of the sold dishes sell better than the average one, and on which more is left for the venue
 * than on that.
 */
export function menuClasses(
  venue: Venue,
  units: ReadonlyMap<string, number>,
): Map<string, MenuClass> {
  const costOf = portionCosts(venue)
  const net = basisFor(venue, 'net')
  const dishes = [...units].map(([id, sold]) => {
    return { id, sold, left: net.amount(findDish(venue, id).item.price, id) - costOf(id) }
  })
  const average = (amounts: number[]) =>
    amounts.reduce((sum, amount) => sum + amount, 0) / amounts.length
  const usualSold = average(dishes.map(({ sold }) => sold))
  const usualLeft = average(dishes.map(({ left }) => left))
  return new Map(
    dishes.map(({ id, sold, left }) => {
      const liking = sold >= usualSold ? 'loved' : 'ignored'
      return [id, classes[liking][left >= usualLeft ? 'rich' : 'poor']]
    }),
  )
}

interface Kept {
  day: string
  classes: Map<string, MenuClass>
}

const keptOf = stateOf((_venue: Venue): Kept => ({ day: '', classes: new Map() }))

/**
 * What the last 30 days made of the dishes, on the menu as in the statistics. It is found out once a
 * day: marks that jump about while guests are served would help nobody.
 */
export function currentClasses(venue: Venue): Map<string, MenuClass> {
  const kept = keptOf(venue)
  const today = businessDay(venue)
  if (kept.day !== today) {
    const visits = visitsBetween(venue, dayLater(today, -30), dayLater(today, -1))
    Object.assign(kept, { day: today, classes: menuClasses(venue, unitsSold(visits)) })
  }
  return kept.classes
}
