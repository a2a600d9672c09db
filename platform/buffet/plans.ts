import { dishQuantity } from '../../src/buffet/dishQuantity.ts'
import type {
  BuffetCloseLine,
  CoversSource,
  PlanChangeNote,
  ShortageLine,
} from '../../src/buffet/day/records.ts'
import type { BuffetRefill } from '../../src/buffet/records.ts'
import { Refusal } from '../server/endpoint.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import type { Goods } from '../stock/goods.ts'
import { businessDay, dayLater, venueDay, weekdayOf } from '../venue/clock.ts'
import { pastEvenings } from './seed/pastEvenings.ts'
import {
  buffetMenuOf,
  dishesOf,
  findPlannedDish,
  type StoredDish,
  type StoredEvent,
  type StoredService,
} from './store.ts'

/** A dish in the plan of one day. Quantities are in its own unit. */
export interface PlannedDish {
  dishId: string
  /** Set by hand; null is reckoned from the guests. */
  qty: number | null
  released: boolean
  done?: {
    qty: number
    fromFridge: number
    /** Since when that had been there. */
    fridgeDay?: string
    byName: string
    /** What the store lacked for it. */
    shortfall: ShortageLine[]
    /** What the pots and the store gave for it; without it: all that its recipe says. */
    used?: Goods
  }
  deliveredBy?: string
  refills: BuffetRefill[]
  refillDone: number
  closed?: Omit<BuffetCloseLine, 'itemId'> & { byName: string }
}

export interface DayPlan {
  items: PlannedDish[]
  releasedBy: string
  /** The guests for whom it was reckoned last. */
  guests: number
  changeNote: PlanChangeNote | null
}

export interface Leftover {
  dishId: string
  qty: number
  storedDay: string
}

interface BuffetBook {
  /** By day and service. */
  plans: Map<string, DayPlan>
  /** Expected guests that somebody typed, by day and service. */
  covers: Map<string, number>
  fridge: Leftover[]
}

export const bookOf = stateOf((venue: Venue): BuffetBook => seedBook(venue))

const keyOf = (day: string, serviceId: string) => `${day} ${serviceId}`

/** What stays in the fridge is eaten within three days. */
export const keptDays = 3

/** A meal of the buffet, or an event on its own day. */
export type Serving =
  { service: StoredService; event?: undefined } | { event: StoredEvent; service?: undefined }

export function servingId({ service, event }: Serving): string {
  return service?.id ?? event?.id ?? ''
}

/** Everything that is served on a day, in the order of the menu. */
export function servingsOn(venue: Venue, day: string): Serving[] {
  const { services, events } = buffetMenuOf(venue)
  return [
    ...services.filter(({ kind }) => kind !== 'event').map((service) => ({ service })),
    ...events.filter(({ date }) => date === day).map((event) => ({ event })),
  ]
}

export function findServing(venue: Venue, id: unknown): Serving {
  const { services, events } = buffetMenuOf(venue)
  const service = services.find((one) => one.id === id && one.kind !== 'event')
  if (service) return { service }
  const event = events.find((one) => one.id === id)
  if (!event) throw new Refusal(404, 'BUFFET_SERVICE_NOT_FOUND')
  return { event }
}

/** Days are counted from 0, Sunday. */
export function runsOn(weekdays: string | null, day: string): boolean {
  return !weekdays || weekdays.split(',').includes(String((weekdayOf(day) + 1) % 7))
}

interface Expected {
  forecast: number | null
  effective: number
  source: CoversSource
  /** On which day so many came last. */
  from: string | null
}

/** Where nobody has typed how many will come, as many are expected as the last time. */
export function coversOn(venue: Venue, { service, event }: Serving, day: string): Expected {
  const typed = event ? event.guests : bookOf(venue).covers.get(keyOf(day, service.id))
  if (typed !== undefined) {
    return { forecast: typed, effective: typed, source: 'typed', from: null }
  }
  const [last] = [...bookOf(venue).covers]
    .map(([key, covers]) => ({ key, day: key.slice(0, 10), covers }))
    .filter((one) => one.key === keyOf(one.day, service?.id ?? '') && one.day < day && one.covers)
    .sort((a, b) => b.day.localeCompare(a.day))
  return last
    ? { forecast: null, effective: last.covers, source: 'last', from: last.day }
    : { forecast: null, effective: service?.baselineCovers ?? 0, source: 'default', from: null }
}

export function typeCovers(venue: Venue, serviceId: string, day: string, covers: number | null) {
  const { covers: typed } = bookOf(venue)
  if (covers === null) typed.delete(keyOf(day, serviceId))
  else typed.set(keyOf(day, serviceId), covers)
}

export function plannedDish(dishId: string): PlannedDish {
  return { dishId, qty: null, released: false, refills: [], refillDone: 0 }
}

/** The plan of a day, which begins with the dishes of the template as drafts. */
export function planOf(venue: Venue, serving: Serving, day: string): DayPlan {
  const { plans } = bookOf(venue)
  const key = keyOf(day, servingId(serving))
  const known = plans.get(key)
  const plan = known ?? { items: [], releasedBy: '', guests: 0, changeNote: null }
  plans.set(key, plan)
  // Until its day comes, the menu may still change, and until it is sent, the number of guests.
  if (!known || day > businessDay(venue)) addMissing(venue, serving, plan, day)
  if (!plan.releasedBy) plan.guests = coversOn(venue, serving, day).effective
  return plan
}

/** Adds what the day's menu has beyond its plan, and says how many dishes these are. */
export function addMissing(venue: Venue, serving: Serving, plan: DayPlan, day: string): number {
  const missing = dishesOf(venue, servingId(serving))
    .filter((dish) => isServedOn(dish, day))
    .filter((dish) => plan.items.every(({ dishId }) => dishId !== dish.id))
  plan.items.push(...missing.map(({ id }) => plannedDish(id)))
  return missing.length
}

function isServedOn({ active, weekdays, oneOffDay }: StoredDish, day: string): boolean {
  return active && (oneOffDay ? oneOffDay === day : runsOn(weekdays, day))
}

/** What was served, or is being served, on the days of a period, the latest first. */
export function servedBetween(venue: Venue, from: string, to: string) {
  const { plans, covers } = bookOf(venue)
  const days = [...plans.keys(), ...covers.keys()].map((key) => key.slice(0, 10))
  return [...new Set(days)]
    .filter((day) => from <= day && day <= to)
    .toSorted((a, b) => b.localeCompare(a))
    .flatMap((day) =>
      servingsOn(venue, day).map((serving) => {
        const key = keyOf(day, servingId(serving))
        const items = plans.get(key)?.items ?? []
        return { key, day, serving, items, guests: serving.event?.guests ?? covers.get(key) ?? 0 }
      }),
    )
}

/** How much of it the day needs, for the guests for whom the plan was reckoned. */
export function plannedQty(venue: Venue, { qty, dishId }: PlannedDish, guests: number) {
  return qty ?? dishQuantity(findPlannedDish(venue, dishId), guests)
}

/** A dish of today's plans, wherever it is served. */
export function findPlanned(venue: Venue, dishId: unknown) {
  const day = businessDay(venue)
  for (const serving of servingsOn(venue, day)) {
    const plan = planOf(venue, serving, day)
    const item = plan.items.find((one) => one.dishId === dishId)
    if (item) return { serving, plan, item, dish: findPlannedDish(venue, item.dishId) }
  }
  throw new Refusal(404, 'BUFFET_NOT_IN_PLAN')
}

export function freshLeftover(venue: Venue, dishId: string): Leftover | undefined {
  const today = venueDay(venue)
  return bookOf(venue).fridge.find(
    (one) => one.dishId === dishId && dayLater(one.storedDay, keptDays) >= today,
  )
}

/** The evenings behind, and tonight's buffet, half laid out. */
function seedBook(venue: Venue): BuffetBook {
  const book: BuffetBook = { plans: new Map(), covers: new Map(), fridge: [] }
  const service = buffetMenuOf(venue).services.find(({ kind }) => kind === 'dinner')
  if (!service || venue.isNew) return book
  for (const { day: past, guests, items } of pastEvenings(venue, dishesOf(venue, service.id))) {
    const key = keyOf(past, service.id)
    book.covers.set(key, guests)
    if (items.length) {
      book.plans.set(key, { items, releasedBy: 'Marek', guests, changeNote: null })
    }
  }
  const made: Record<string, Partial<PlannedDish> & { made?: number }> = {
    'Bigos z kociołka': { made: 4500 },
    'Sałatka jarzynowa': {
      made: 3000,
      deliveredBy: 'Kasia',
      refills: [{ id: newId(), qty: 450, requestedByName: 'Kasia' }],
    },
    'Pieczywo mieszane': { qty: 40 },
    'Tort czekoladowy': { made: 24 },
    'Pierogi z kapustą': { made: 6000, deliveredBy: 'Kasia' },
    Żeberka: { qty: 5200 },
  }
  const dishes = dishesOf(venue, service.id)
  const items = dishes.map(({ id, name }): PlannedDish => {
    const { made: qty, ...rest } = made[name] ?? {}
    const done = qty && { done: { qty, fromFridge: 0, byName: 'Piotr', shortfall: [] } }
    return { ...plannedDish(id), released: true, ...done, ...rest }
  })
  const day = businessDay(venue)
  const key = keyOf(day, service.id)
  book.plans.set(key, { items, releasedBy: 'Marek', guests: 40, changeNote: null })
  book.covers.set(key, 40)
  const salad = dishes.find(({ name }) => name === 'Sałatka jarzynowa')
  if (salad) book.fridge.push({ dishId: salad.id, qty: 800, storedDay: dayLater(day, -1) })
  return book
}
