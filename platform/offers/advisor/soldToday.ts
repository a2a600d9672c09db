import { roundMoney } from '../../../src/core/money.ts'
import { menuOf, type Dish } from '../../menu/menu.ts'
import { linesCost } from '../../recipes/cost.ts'
import { portionOf } from '../../recipes/recipes.ts'
import type { Venue } from '../../server/world.ts'
import { serviceOf } from '../../service/service.ts'
import { salesToday } from '../../stats/salesToday.ts'
import { businessDay, venueTime } from '../../venue/clock.ts'

export interface SoldDish extends Dish {
  /** Of one portion, in goods. */
  cost: number
  /** Pieces ordered today. */
  sold: number
}

/** All that is known of the venue's sales: the orders of the day that runs. */
export function soldToday(venue: Venue) {
  const today = businessDay(venue)
  const sessions = serviceOf(venue).sessions.filter(
    ({ openedAt, status }) =>
      status !== 'cancelled' && businessDay(venue, new Date(openedAt)) === today,
  )
  const lines = sessions
    .flatMap((session) => session.lines)
    .filter(({ status }) => status !== 'cancelled')
  const piecesOf = (wanted: (line: (typeof lines)[number]) => boolean) =>
    lines.filter(wanted).reduce((sum, { qty }) => sum + qty, 0)

  const dishes = menuOf(venue)
    .flatMap((category) => category.items.map((item) => ({ category, item })))
    // Alcohol is never promoted.
    .filter(({ item }) => !item.isAlcohol && !item.excludeFromPromotions && item.price > 0)
    .map(({ category, item }): SoldDish => {
      const cost = roundMoney(linesCost(venue, portionOf(venue, item.id)))
      return { category, item, cost, sold: piecesOf(({ menuItemId }) => menuItemId === item.id) }
    })

  return {
    dishes,
    pieces: piecesOf(() => true),
    averageBill: salesToday(venue).avgBill,
    /** Pieces ordered from one hour of the clock to another. */
    between: (from: string, to: string) =>
      piecesOf(({ createdAt }) => {
        const time = venueTime(venue, new Date(createdAt))
        return from <= time && time < to
      }),
    /** Orders that guests placed with somebody else. */
    fromOthers: sessions.filter(({ takeout }) => takeout?.provider),
  }
}

export type SoldToday = ReturnType<typeof soldToday>
