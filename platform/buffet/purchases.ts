import { dishQuantity } from '../../src/buffet/dishQuantity.ts'
import { round3 } from '../../src/core/money.ts'
import { ingredientsOf, ingredientStock } from '../recipes/ingredients.ts'
import type { Venue } from '../server/world.ts'
import { businessDay, dayLater } from '../venue/clock.ts'
import { settingsOf } from '../venue/settings.ts'
import { bookOf } from './plans.ts'
import { rawForDish } from './recipes.ts'
import { buffetMenuOf, dishesOf, type StoredEvent } from './store.ts'

/** What a coming meal takes that the store doesn't have. */
export interface BuffetPurchase {
  /** The meal and its ingredient. */
  id: string
  ingredientId: string
  /** In the ingredient's unit. */
  missing: number
  eventId?: string
  eventName?: string
  buyFrom: string
  buyBy: string
}

interface Meal {
  id: string
  day: string
  covers: number
  /** From so many days ahead its goods are bought. */
  leadDays: number
  event?: { id: string; name: string }
}

/** From now on an event's goods are bought, so many days ahead: as said last, or five. */
export function countPurchases(event: StoredEvent, leadDays = event.buyLeadDays ?? 5) {
  event.buyLeadDays = Math.round(leadDays)
}

/** Events whose purchases were counted, and meals for which somebody typed how many will come. */
function comingMeals(venue: Venue): Meal[] {
  const today = businessDay(venue)
  const { events, services } = buffetMenuOf(venue)
  const ahead = settingsOf(venue).buffetForecastDays ?? 3
  const counted = events.flatMap((event): Meal[] => {
    const { id, name, date, guests, buyLeadDays } = event
    if (buyLeadDays === undefined || date < today) return []
    return [{ id, day: date, covers: guests, leadDays: buyLeadDays, event: { id, name } }]
  })
  const typed = [...bookOf(venue).covers].flatMap(([key, covers]): Meal[] => {
    const [day = '', id = ''] = key.split(' ')
    const isComing = day > today && day <= dayLater(today, ahead)
    return isComing && services.some((service) => service.id === id)
      ? [{ id, day, covers, leadDays: ahead }]
      : []
  })
  return [...counted, ...typed].sort((a, b) => a.day.localeCompare(b.day))
}

/** The first meals get what is there; what the later ones lack is to be bought. */
export function buffetPurchases(venue: Venue): BuffetPurchase[] {
  const left = ingredientStock(venue)
  return comingMeals(venue).flatMap(({ id, day, covers, leadDays, event }) => {
    const needed = new Map<string, number>()
    for (const dish of dishesOf(venue, id)) {
      for (const raw of rawForDish(venue, dish, dishQuantity(dish, covers) ?? 0)) {
        needed.set(raw.ingredientId, (needed.get(raw.ingredientId) ?? 0) + raw.quantity)
      }
    }
    return [...needed].flatMap(([ingredientId, quantity]): BuffetPurchase[] => {
      const there = Math.max(0, left.get(ingredientId) ?? 0)
      left.set(ingredientId, there - quantity)
      const missing = round3(quantity - there)
      if (missing <= 0 || ingredientsOf(venue).get(ingredientId)?.isSemiFinished) return []
      return [
        {
          id: `${id}-${day}-${ingredientId}`,
          ingredientId,
          missing,
          ...(event && { eventId: event.id, eventName: event.name }),
          buyFrom: dayLater(day, -leadDays),
          buyBy: dayLater(day, -1),
        },
      ]
    })
  })
}
