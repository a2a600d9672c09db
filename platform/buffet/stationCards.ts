/*
 * Turns today's buffet plan into the lists that the preparation stations and the planners of the
 * day read. Each list starts from buffetDay and keeps only services whose state is 'on'; nothing
 * is written back. Cards and refills are narrowed to the given stations by dishesAt, while the
 * goods to cook and the sections cover the whole venue.
 */
import type { BuffetDayPlan, BuffetPlanItem } from '../../src/buffet/day/records.ts'
import { round3 } from '../../src/core/money.ts'
import type { RecipeLineInput } from '../../src/recipes/records.ts'
import { stationsOf } from '../floor/stations.ts'
import type { Venue } from '../server/world.ts'
import { buffetDay } from './day.ts'
import { isFromPot } from './goods.ts'
import { rawForDish } from './recipes.ts'
import { findPlannedDish } from './store.ts'

/** When the station has to begin, so that the dish stands on its table in time. */
function startBy(venue: Venue, { id, dueTime }: BuffetPlanItem): string | null {
  // Without a time to be ready by there is nothing to count back from.
  if (!dueTime) return null
  // A dish that gives no preparation time gets 30 minutes, so one due at 12:00 has to be begun at
  // 11:30. A stored 0 is kept.
  const minutes = findPlannedDish(venue, id).prepMinutes ?? 30
  return new Date(Date.parse(dueTime) - minutes * 60_000).toISOString()
}

/** A dish is made at its own station, or at the first one of its kind. */
function dishesAt(venue: Venue, stations: readonly { id: string }[]) {
  return buffetDay(venue)
    .services.filter(({ state }) => state === 'on')
    .flatMap((service) => service.items.map((item) => ({ service, item })))
    .filter(({ item }) => {
      // The dish's own station wins over the first of its kind. When there is neither, the id is
      // undefined and the dish appears at no station.
      const station = stationsOf(venue).find(({ kind }) => kind === item.handledBy)
      return stations.some(({ id }) => id === (item.prepStationId ?? station?.id))
    })
}

/**
 * The fields that cards and refill rows have in common. An empty event label gives way to the
 * service's name, and every kind but 'event' counts as 'buffet'.
 */
function described(service: BuffetDayPlan, item: BuffetPlanItem) {
  return {
    itemId: item.id,
    serviceId: service.id,
    serviceName: service.eventLabel || service.name,
    kind: service.kind === 'event' ? 'event' : 'buffet',
    name: item.name,
    unit: item.portionUnit,
    portion: item.portionPerCover,
  }
}

/** What the buffet still wants from these stations, as cards on their production list. */
export function buffetCards(venue: Venue, stations: readonly { id: string }[]) {
  // Only dishes already released and not yet made become cards; a card goes once its dish is done.
  return dishesAt(venue, stations)
    .filter(({ item }) => item.released && item.status === 'todo')
    .map(({ service, item }) => ({
      ...described(service, item),
      productionId: item.id,
      plannedQty: item.plannedQty,
      dueAt: item.dueTime,
      startBy: startBy(venue, item),
      fromFridge: item.fromFridge,
      shortfall: item.shortage,
    }))
}

/** What waiters have asked for while guests eat: it goes among the stations' orders. */
export function refillRows(venue: Venue, stations: readonly { id: string }[]) {
  // Neither release nor status is checked here, since a refill is wanted mostly after the dish was
  // made. The row goes by the refill's id, so two refills of one dish stay apart.
  return dishesAt(venue, stations).flatMap(({ service, item }) =>
    item.refillPending.map(({ id, qty, requestedByName }) => ({
      ...described(service, item),
      refill: true,
      productionId: id,
      refillId: id,
      plannedQty: qty,
      requestedBy: requestedByName,
    })),
  )
}

/** What today's buffets and events still have to cook, with what it takes; one entry for each meal. */
export function mealsToCook(venue: Venue) {
  return buffetDay(venue)
    .services.filter(({ state }) => state === 'on')
    .map(({ kind, eventLabel, name, items }) => {
      // The same choice as for the cards: released and still to be made.
      const open = items.filter(({ released, status }) => released && status === 'todo')
      const raw = open.flatMap(({ id, cookQty }) => {
        const dish = findPlannedDish(venue, id)
        // A dish that comes from a pot adds no raw goods here. A missing cookQty counts as 0.
        return isFromPot(dish, venue) ? [] : rawForDish(venue, dish, cookQty ?? 0)
      })
      // A meal with nothing left to cook still has its entry, with an empty raw list.
      return {
        kind: kind === 'event' ? ('event' as const) : ('buffet' as const),
        label: eventLabel || name,
        raw: summed(raw),
      }
    })
}

/**
 * Joins lines of the same ingredient, in the order in which each first appeared: 0.2 and 0.35 of
 * one become a single line of 0.55.
 */
function summed(lines: readonly RecipeLineInput[]): RecipeLineInput[] {
  const sums = new Map<string, number>()
  for (const { ingredientId, quantity } of lines) {
    sums.set(ingredientId, (sums.get(ingredientId) ?? 0) + quantity)
  }
  // Rounding waits until the sums are complete, so that the small errors of single lines don't
  // pile up.
  return [...sums].map(([ingredientId, quantity]) => ({ ingredientId, quantity: round3(quantity) }))
}

/** The same plans for whoever looks at the whole day's preparation. */
export function buffetSections(venue: Venue) {
  // One released dish is enough to bring a service in. Its rows leave out what the buffet itself
  // lays out, so a section can have no rows at all.
  const sections = buffetDay(venue)
    .services.filter(({ state, items }) => state === 'on' && items.some(({ released }) => released))
    .map((service) => ({
      service,
      rows: service.items
        .filter(({ released, handledBy }) => released && handledBy !== 'buffet')
        .map((item) => ({
          productionId: item.id,
          itemId: item.id,
          name: item.name,
          qty: item.plannedQty,
          unit: item.portionUnit,
          startBy: startBy(venue, item),
          serveAt: item.dueTime,
          done: item.status === 'done',
          doneQty: item.status === 'done' ? item.prepareTotal : null,
          fromFridge: item.fromFridge,
          shortfall: item.shortage,
        })),
    }))
  // Events stand apart from the other services and carry their id and time under different keys,
  // though both come from the same rows.
  return {
    buffet: sections
      .filter(({ service }) => service.kind !== 'event')
      .map(({ service: { id, name, startTime }, rows }) => {
        return { serviceId: id, serviceName: name, startTime, rows }
      }),
    events: sections
      .filter(({ service }) => service.kind === 'event')
      .map(({ service: { id, name, startTime }, rows }) => {
        return { eventId: id, name, eventTime: startTime, rows }
      }),
  }
}
