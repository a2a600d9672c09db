import type { MenuClass } from '../../../src/menu/records.ts'
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import { menuOf, type Dish } from '../../menu/menu.ts'
import { linesCost } from '../../recipes/cost.ts'
import { portionOf } from '../../recipes/recipes.ts'
import type { Venue } from '../../server/world.ts'
import type { Visit } from '../../stats/book/records.ts'
import { isBill, visitRevenue, visitsBetween } from '../../stats/book/visits.ts'
import { currentClasses, unitsSold } from '../../stats/menuClasses.ts'
import { businessDay, dayLater } from '../../venue/clock.ts'

export interface SoldDish extends Dish {
  /** Of one portion, in goods; 0 without a recipe. */
  cost: number
  /** Pieces in the last weeks. */
  sold: number
  klass?: MenuClass
}

/** So far proposals look back, today included. */
export const weeks = 4

/** What the venue has sold lately, for proposals to rest on. */
export function pastSales(venue: Venue) {
  const today = businessDay(venue)
  const visits = visitsBetween(venue, dayLater(today, -7 * weeks), today).filter(isBill)
  const units = unitsSold(visits)
  const classes = currentClasses(venue)
  const dishes = menuOf(venue)
    .flatMap((category) => category.items.map((item) => ({ category, item })))
    // Alcohol is never promoted.
    .filter(({ item }) => !item.isAlcohol && !item.excludeFromPromotions && item.price > 0)
    .map(({ category, item }): SoldDish => {
      const cost = roundMoney(linesCost(venue, portionOf(venue, item.id)))
      const { id } = item
      return { category, item, cost, sold: units.get(id) ?? 0, klass: classes.get(id) }
    })
  const revenue = sumMoney(visits.map(visitRevenue))
  return {
    dishes,
    visits,
    /** Of the days that are over: the one that runs still has its evening before it. */
    wholeDays: visits.filter(({ day }) => day < today),
    averageBill: visits.length ? roundMoney(revenue / visits.length) : 0,
    /** Orders that guests placed with somebody else. */
    fromOthers: visits.filter(({ provider }) => provider),
  }
}

/** The same dishes, counted in some of the visits only. */
export function soldIn(dishes: readonly SoldDish[], visits: readonly Visit[]): SoldDish[] {
  const units = unitsSold(visits)
  return dishes.map((dish) => ({ ...dish, sold: units.get(dish.item.id) ?? 0 }))
}

export type PastSales = ReturnType<typeof pastSales>
