import { dishQuantity } from '../../../src/buffet/dishQuantity.ts'
import type { Venue } from '../../server/world.ts'
import { businessDay, dayLater, weekdayOf } from '../../venue/clock.ts'
import type { PlannedDish } from '../plans.ts'
import type { StoredDish } from '../store.ts'

interface PastEvening {
  day: string
  guests: number
  /** None where nobody wrote down what was cooked. */
  items: PlannedDish[]
}

const evenings = 90
/** Monday first. */
const usualGuests = [24, 26, 28, 32, 46, 50, 38]

/** A dish as it was made for so many guests, and what came back from the table. */
function eaten(dish: StoredDish, guests: number, turn: number, wastedPct: number): PlannedDish {
  const { id: dishId, portionUnit } = dish
  const qty = dishQuantity(dish, guests) ?? guests
  // Nobody counts grams at night.
  const step = portionUnit === 'g' || portionUnit === 'ml' ? 50 : 1
  const part = (pct: number) => Math.round((qty * pct) / 100 / step) * step
  const isCold = dish.category === 'cold'
  return {
    dishId,
    qty: null,
    released: true,
    done: { qty, fromFridge: 0, byName: 'Piotr', shortfall: [] },
    deliveredBy: 'Kasia',
    refills: [],
    refillDone: 0,
    closed: {
      returnedQty: isCold ? part(turn % 9) : 0,
      staffQty: part(turn % 4),
      wasteQty: part(wastedPct + (turn % 6)),
      byName: 'Piotr',
    },
  }
}

/** A buffet every evening of the last quarter. */
export function pastEvenings(venue: Venue, dishes: readonly StoredDish[]): PastEvening[] {
  const today = businessDay(venue)
  return Array.from({ length: evenings }, (_, index) => {
    const day = dayLater(today, -1 - index)
    const guests = (usualGuests[weekdayOf(day)] ?? 0) + ((index * 5) % 9) - 4
    if (index % 40 === 12) return { day, guests, items: [] }
    // Now and then it rains, and fewer come than were expected.
    const wastedPct = index % 15 === 4 ? 11 : 2
    const items = dishes.map((dish, row) => eaten(dish, guests, index + row, wastedPct))
    return { day, guests, items }
  })
}
