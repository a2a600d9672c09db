/*
 * Builds the view of one buffet day: its services and events with their planned dishes, costs and
 * shortages, and the leftovers in the fridge. buffetDay asks for the servings of the day,
 * servingView joins a serving with its plan and current guest numbers, and itemView works out a
 * single dish; merged and totalsOf then sum those finished items. Planned quantities follow the
 * guests that the plan was made for, while the totals per guest use the current number. fridgeView
 * comes last because it needs the services to tell which leftovers are planned.
 */
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type {
  BuffetCovers,
  BuffetDay,
  BuffetDayPlan,
  BuffetPlanItem,
  BuffetServiceTotals,
  FridgeLeftover,
  ShortageLine,
} from '../../src/buffet/day/records.ts'
import { findItem } from '../menu/menu.ts'
import type { Venue } from '../server/world.ts'
import { potsOf } from '../stock/goods.ts'
import { placesOf } from '../stock/places.ts'
import { cardsOf } from '../stock/cards.ts'
import { businessDay, dayLater, momentAt, venueDay } from '../venue/clock.ts'
import { settingsOf } from '../venue/settings.ts'
import { isFromPot, shortageFor } from './goods.ts'
import {
  bookOf,
  coversOn,
  freshLeftover,
  keptDays,
  plannedQty,
  planOf,
  runsOn,
  servingId,
  servingsOn,
  type DayPlan,
  type Leftover,
  type PlannedDish,
  type Serving,
} from './plans.ts'
import { hasRecipe, portionCost, portionsIn, quantityCost } from './recipes.ts'
import { buffetMenuOf, dishesOf, findPlannedDish, type StoredDish } from './store.ts'

/** When an event's dish has to stand on its table. */
function serveAt(venue: Venue, { event }: Serving, { serveOffsetMin }: StoredDish): string | null {
  // Regular services have no event, so their dishes get no serving time here.
  if (!event?.time) return null
  const start = momentAt(venue, event.date, event.time)
  // An offset of -30 on an 18:00 start gives 17:30; without one the dish is due at the start.
  return new Date(start.getTime() + (serveOffsetMin ?? 0) * 60_000).toISOString()
}

/** From which place of the store a dish is fetched that nobody cooks. */
function storageName(venue: Venue, { handledBy, productId, category }: StoredDish) {
  if (handledBy !== 'buffet') return null
  const card = cardsOf(venue).get(productId ?? '')
  // The place on the product's card comes first; this kind is the fallback when there is no card
  // or its place isn't found.
  const wanted = category === 'bakery' ? 'dry' : 'cold_room'
  const places = placesOf(venue)
  const place =
    places.find(({ id }) => id === card?.warehouseId) ?? places.find(({ kind }) => kind === wanted)
  return place?.name ?? null
}

function expiryOf(venue: Venue, { storedDay }: Leftover) {
  // The expiry day itself still counts: if keptDays were 3, food stored on the 10th would have 0
  // days left on the 13th and be expired on the 14th.
  const expiresAt = dayLater(storedDay, keptDays)
  // Plain dates parse as UTC midnight, so the difference is whole days even across a clock change.
  const daysLeft = (Date.parse(expiresAt) - Date.parse(venueDay(venue))) / 86_400_000
  return { expiresAt, daysLeft, expired: daysLeft < 0 }
}

function itemView(
  venue: Venue,
  serving: Serving,
  plan: DayPlan,
  item: PlannedDish,
): BuffetPlanItem {
  const dish = findPlannedDish(venue, item.dishId)
  const { done, closed, deliveredBy } = item
  const planned = plannedQty(venue, item, plan.guests)
  // This one is for display and may be expired; what the plan can use comes from freshLeftover
  // below.
  const leftover = bookOf(venue).fridge.find(({ dishId }) => dishId === dish.id)
  const fresh = freshLeftover(venue, dish.id)
  // Once the dish is made, the amount used then stays fixed. Before that the plan caps it: 5200
  // planned with 1000 in the fridge carries 1000 and leaves 4200 to cook, while 300 planned
  // carries 300 and leaves 0.
  const carried = done ? done.fromFridge : Math.min(fresh?.qty ?? 0, planned ?? 0)
  const storedDay = done ? done.fridgeDay : fresh?.storedDay
  // A plan without a quantity stays null rather than 0. The floor matters when the plan has shrunk
  // since the dish was made and less is planned than was carried.
  const toCook = planned === null ? null : Math.max(0, planned - carried)
  const portion = roundMoney(portionCost(venue, dish))
  const due = serveAt(venue, serving, dish)
  const pot = dish.menuItemRefId && isFromPot(dish, venue) ? dish.menuItemRefId : null
  // A finished dish reports the amount made and its recorded shortfall, and its shortage is empty,
  // since nothing is left to cook. An unfinished one uses the plan, and a missing quantity counts
  // as 0 for cost and shortage.
  return {
    id: dish.id,
    name: dish.name,
    category: dish.category,
    handledBy: dish.handledBy,
    prepStationId: dish.prepStationId,
    status: done ? 'done' : 'todo',
    released: item.released,
    delivered: deliveredBy !== undefined,
    closed: closed !== undefined,
    plannedQty: planned,
    prepareTotal: done?.qty ?? planned,
    portionUnit: dish.portionUnit,
    portionPerCover: dish.portionPerCover,
    takeRate: dish.takeRate,
    qtyEdited: item.qty !== null,
    refillPending: item.refills,
    refillDoneQty: item.refillDone,
    returnedQty: closed?.returnedQty ?? null,
    staffQty: closed?.staffQty ?? null,
    wasteQty: closed?.wasteQty ?? null,
    fromFridge: carried ? { qty: carried, storedDay } : null,
    carriedQty: done?.fromFridge ?? 0,
    leftoverQty: leftover?.qty ?? 0,
    ...(leftover && {
      leftoverSince: leftover.storedDay,
      leftoverExpiresAt: expiryOf(venue, leftover).expiresAt,
      leftoverExpired: expiryOf(venue, leftover).expired,
    }),
    cookQty: toCook,
    ...(pot && {
      potLeft: potsOf(venue).get(pot) ?? 0,
      reservedForBuffet: findItem(venue, pot).reservedForBuffet ?? 0,
    }),
    costPerCover: roundMoney((portion * dish.takeRate) / 100),
    costTotal: quantityCost(venue, dish, done?.qty ?? planned ?? 0),
    hasRecipe: hasRecipe(venue, dish),
    shortage: done ? [] : shortageFor(venue, dish, toCook ?? 0),
    shortfall: done?.shortfall ?? [],
    dueTime: due,
    serveAt: due,
    ...(deliveredBy && { deliveredByName: deliveredBy }),
    ...(done && { doneByName: done.byName }),
    ...(dish.oneOffDay && { oneOffDay: dish.oneOffDay }),
    storageName: storageName(venue, dish),
  }
}

/** Shortages of all dishes, each ingredient once. */
function merged(items: readonly BuffetPlanItem[]): ShortageLine[] {
  const lines = new Map<string, ShortageLine>()
  for (const line of items.flatMap(({ shortage }) => shortage)) {
    // 300 missing for one dish and 200 for another make one line of 500. Lines are joined by name,
    // and their other fields come from the last one.
    const missing = (lines.get(line.name)?.missing ?? 0) + line.missing
    lines.set(line.name, { ...line, missing: roundMoney(missing) })
  }
  return [...lines.values()]
}

function totalsOf(items: readonly BuffetPlanItem[], covers: number): BuffetServiceTotals {
  // With no guests the figures per guest equal the totals instead of dividing by zero.
  const guests = covers || 1
  const sum = (value: (item: BuffetPlanItem) => number) => roundMoney(sumMoney(items.map(value)))
  const made = ({ prepareTotal }: BuffetPlanItem) => prepareTotal || 1
  const costTotal = sum((item) => item.costTotal)
  // Values a part by its share of the amount made: a dish costing 52 for 5200, with 200 wasted,
  // wastes 2.
  const wasteValue = sum((item) => (item.costTotal * (item.wasteQty ?? 0)) / made(item))
  const returned = sum((item) => (item.costTotal * (item.returnedQty ?? 0)) / made(item))
  // The same dish with 1000 returned really costs 52 - 10 = 42. Waste stays in this cost; just
  // what came back is taken off.
  const realCostTotal = roundMoney(costTotal - returned)
  // closed asks for at least one item, because every() is true on an empty list. costUnknown
  // counts dishes that have a recipe but still come out at 0.
  return {
    total: items.length,
    prepared: items.filter(({ status }) => status === 'done').length,
    closed: items.length > 0 && items.every(({ closed }) => closed),
    costPerCover: roundMoney(costTotal / guests),
    costTotal,
    realCostPerCover: roundMoney(realCostTotal / guests),
    realCostTotal,
    costUnknown: items.filter((item) => item.hasRecipe && !item.costTotal).length,
    wasteValue,
    wastePerCover: roundMoney(wasteValue / guests),
  }
}

function upcoming(venue: Venue, serving: Serving, day: string): BuffetCovers['upcoming'] {
  return Array.from({ length: 14 }, (_, index) => {
    const next = dayLater(day, index + 1)
    const { effective, source, from } = coversOn(venue, serving, next)
    return { day: next, forecast: effective, source, from }
  })
}

function servingView(venue: Venue, serving: Serving, day: string): BuffetDayPlan {
  const { service, event } = serving
  const id = servingId(serving)
  const plan = planOf(venue, serving, day)
  const { from, ...covers } = coversOn(venue, serving, day)
  const items = plan.items.map((item) => itemView(venue, serving, plan, item))
  // One-off dishes may stand in the plan, but they aren't counted or offered as the service's own.
  const dishes = dishesOf(venue, id).filter(({ active, oneOffDay }) => active && !oneOffDay)
  const missing = merged(items)
  const isOff = service && !service.active
  // An event runs whatever the weekday. A service that is switched off shows as off even on a
  // weekday when it would run.
  const runs = !service || runsOn(service.weekdays, day)
  // stale compares the guests that the plan was made for with the current number: a plan for 80
  // turns stale when the forecast moves to 95, and its quantities still follow the 80.
  return {
    id,
    name: service?.name ?? event?.name ?? '',
    kind: service?.kind ?? 'event',
    label: null,
    eventLabel: event ? event.name : null,
    state: isOff ? 'off' : runs ? 'on' : 'other_day',
    startTime: service?.startTime ?? event?.time ?? '',
    endTime: service?.endTime ?? '',
    style: service?.style ?? 'self_service',
    event: event ? { date: event.date, time: event.time } : null,
    covers: {
      ...covers,
      suggestion: service?.baselineCovers ?? null,
      upcoming: service ? upcoming(venue, serving, day) : [],
    },
    plan: {
      drafts: items.filter(({ released }) => !released).length,
      remindedAt: null,
      autoReleased: false,
      releasedBy: plan.releasedBy,
      coversSource: covers.source,
      ...(from && { coversFrom: from }),
      guestsToday: plan.guests,
      stale: plan.guests !== covers.effective,
      changeNote: plan.changeNote,
    },
    items,
    templateItems: dishes.length,
    available: dishes
      .filter((dish) => plan.items.every(({ dishId }) => dishId !== dish.id))
      .map((dish) => ({ id: dish.id, name: dish.name })),
    shortages: {
      rows: items.filter(({ shortage }) => shortage.length).length,
      items: missing,
    },
    totals: totalsOf(items, covers.effective),
  }
}

function fridgeView(venue: Venue, services: readonly BuffetDayPlan[]): FridgeLeftover[] {
  return bookOf(venue).fridge.map((leftover) => {
    const { dishId, qty, storedDay } = leftover
    const dish = findPlannedDish(venue, dishId)
    const isPlanned = services.some(({ items }) => items.some(({ id }) => id === dishId))
    const service = buffetMenuOf(venue).services.find(({ id }) => id === dish.serviceId)
    const expiry = expiryOf(venue, leftover)
    const ageDays = (Date.parse(venueDay(venue)) - Date.parse(storedDay)) / 86_400_000
    // A worth of 0 is given as null, so that an unknown cost doesn't look like a free dish. An
    // expired leftover isn't marked as planned, even if its dish is.
    return {
      id: dishId,
      name: dish.name,
      serviceName: service?.name ?? '',
      qty,
      unit: dish.portionUnit,
      value: roundMoney(portionCost(venue, dish) * portionsIn(dish, qty)) || null,
      storedDay,
      since: storedDay,
      ageDays,
      ...expiry,
      inTodaysPlan: isPlanned && !expiry.expired,
    }
  })
}

export function buffetDay(venue: Venue, day = businessDay(venue)): BuffetDay {
  const services = servingsOn(venue, day).map((serving) => servingView(venue, serving, day))
  const { stockTrackingEnabled, buffetForecastDays } = settingsOf(venue)
  // Tracking counts as on unless it is explicitly false, and the forecast covers 3 days if nothing
  // is set.
  return {
    businessDay: day,
    day,
    stockTracking: stockTrackingEnabled !== false,
    forecastDays: buffetForecastDays ?? 3,
    services,
    fridge: fridgeView(venue, services),
  }
}
