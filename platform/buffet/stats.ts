/*
 * Reports what buffets and events cost and what was lost of them over a span of days. Each serving
 * of the span becomes a list of cooked dishes with their costs and leftovers, and figuresOf turns
 * such a list into totals and values per guest. The summary is built from closed servings only;
 * those still running add just their guests to it, but have their own rows in the list.
 */
import { roundMoney } from '../../src/core/money.ts'
import { isDay } from '../../src/core/time/days.ts'
import type { BuffetStatsReport } from '../../src/stats/records.ts'
import type { Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { businessDay, dayLater } from '../venue/clock.ts'
import { management } from '../venue/rights.ts'
import { cookedWorth, wastePct, type CookedDish } from './cookedWorth.ts'
import { servedBetween, type PlannedDish } from './plans.ts'
import { quantityCost } from './recipes.ts'
import { findPlannedDish } from './store.ts'

/**
 * Gives a list so that flatMap drops a dish that was never made. A dish made but not closed counts
 * as having no leftovers.
 */
function cookedDish(venue: Venue, { dishId, done, closed }: PlannedDish): CookedDish[] {
  if (!done) return []
  const { returnedQty = 0, staffQty = 0, wasteQty = 0 } = closed ?? {}
  const costTotal = quantityCost(venue, findPlannedDish(venue, dishId), done.qty)
  return [{ costTotal, prepareTotal: done.qty, returnedQty, staffQty, wasteQty }]
}

/** What dishes cost and lost, over so many guests. */
function figuresOf(dishes: readonly CookedDish[], covers: number) {
  const { producedValue, realCost, ...worth } = cookedWorth(dishes)
  // Without guests the answer is 0, not a division by zero; 300 over 40 guests gives 7.5.
  const perCover = (value: number) => (covers ? roundMoney(value / covers) : 0)
  return {
    covers,
    costPerCover: perCover(realCost),
    producedCost: producedValue,
    wastePerCover: perCover(worth.wasteValue),
    wasteValue: worth.wasteValue,
    returnedValue: worth.returnedValue,
    staffValue: worth.staffValue,
  }
}

/** "2.01" */
const shortDay = (day: string) => `${Number(day.slice(8))}.${day.slice(5, 7)}`

function buffetStats(venue: Venue, from: string, to: string): BuffetStatsReport {
  const today = businessDay(venue)
  const served = servedBetween(venue, from, to).flatMap(({ key, day, serving, items, guests }) => {
    const isOpen = items.some(({ done, closed }) => done && !closed)
    // Only today's serving can be in progress. One from an earlier day counts as closed even if
    // nobody entered its leftovers.
    const state = day === today && isOpen ? 'in_progress' : 'closed'
    const dishes = items.flatMap((item) => cookedDish(venue, item))
    // Tonight's first dish may still be in the oven.
    if (!dishes.length && (day >= today || !guests)) return []
    const { name } = serving.service ?? serving.event
    // The guests go to one side or the other: 40 guests give [40, 0] when something was cooked and
    // [0, 40] when nothing was, so they don't thin out the cost per guest.
    const [covers, coversNotProduced] = dishes.length ? [guests, 0] : [0, guests]
    return { key, name: `${name}, ${shortDay(day)}`, state, dishes, covers, coversNotProduced }
  })
  type Served = (typeof served)[number]
  const sumOf = (some: readonly Served[], field: 'covers' | 'coversNotProduced') =>
    some.reduce((sum, one) => sum + one[field], 0)
  const closed = served.filter(({ state }) => state === 'closed')
  const running = served.filter(({ state }) => state === 'in_progress')
  // Dishes of running servings stay out, since their leftovers aren't known yet and would make the
  // waste look smaller.
  const dishes = closed.flatMap((one) => one.dishes)
  return {
    summary: {
      ...figuresOf(dishes, sumOf(closed, 'covers')),
      coversNotProduced: sumOf(closed, 'coversNotProduced'),
      inProgressCovers: sumOf(running, 'covers'),
    },
    services: served.map(({ key, name, state, coversNotProduced, ...one }) => {
      const figures = figuresOf(one.dishes, one.covers)
      const pct = wastePct(figures.wasteValue, figures.producedCost)
      return { serviceId: key, name, state, ...figures, coversNotProduced, wastePct: pct }
    }),
  }
}

export const buffetStatsEndpoints: Endpoint[] = [
  management('GET', '/buffet/stats', ({ venue, query }) => {
    const today = businessDay(venue)
    const dayOf = (name: string, usual: string) => {
      // A missing or malformed day isn't refused but replaced by the usual one. Without either,
      // the span runs from 29 days ago to today, thirty days with both ends.
      const day = query.get(name) ?? ''
      return isDay(day) ? day : usual
    }
    return buffetStats(venue, dayOf('from', dayLater(today, -29)), dayOf('to', today))
  }),
]
