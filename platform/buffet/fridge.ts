import { round3 } from '../../src/core/money.ts'
import type { Venue } from '../server/world.ts'
import { putBack, type Goods } from '../stock/goods.ts'
import { businessDay } from '../venue/clock.ts'
import { goodsOfDish, isFromPot } from './goods.ts'
import { bookOf, type PlannedDish } from './plans.ts'
import { findPlannedDish, type StoredDish } from './store.ts'

export function takeFromFridge(venue: Venue, dishId: string, qty: number) {
  const book = bookOf(venue)
  book.fridge = book.fridge.flatMap((leftover) => {
    if (leftover.dishId !== dishId) return leftover
    const left = round3(leftover.qty - qty)
    return left > 0 ? { ...leftover, qty: left } : []
  })
}

/** Back into its pot, or into the fridge, where old and new together are as old as the older. */
export function keepReturned(venue: Venue, dish: StoredDish, qty: number, day: string) {
  if (!qty) return
  if (isFromPot(dish, venue)) return putBack(venue, goodsOfDish(venue, dish, qty))
  const book = bookOf(venue)
  const old = book.fridge.find(({ dishId }) => dishId === dish.id)
  const total = round3((old?.qty ?? 0) + qty)
  const storedDay = old && old.storedDay < day ? old.storedDay : day
  book.fridge = book.fridge.filter((one) => one !== old)
  if (total > 0) book.fridge.push({ dishId: dish.id, qty: total, storedDay })
}

/** What went into a dish when it was made. */
export function usedFor(venue: Venue, { dishId, done }: PlannedDish): Goods {
  if (!done) return new Map()
  const fresh = round3(done.qty - done.fromFridge)
  return done.used ?? goodsOfDish(venue, findPlannedDish(venue, dishId), fresh)
}

/** As if it had never been made: all of it goes back to where it came from. */
export function takeBack(venue: Venue, item: PlannedDish) {
  const { done, closed } = item
  if (!done) return
  const dish = findPlannedDish(venue, item.dishId)
  const today = businessDay(venue)
  keepReturned(venue, dish, -(closed?.returnedQty ?? 0), today)
  putBack(venue, usedFor(venue, item))
  keepReturned(venue, dish, done.fromFridge, done.fridgeDay ?? today)
  Object.assign(item, { done: undefined, deliveredBy: undefined, closed: undefined })
}
