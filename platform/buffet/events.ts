/*
 * Keeps the buffet's events: lists them, creates them from a template or empty, changes and
 * deletes them, and puts their purchases on the shopping list. An event's dishes stand in the same
 * menu list as those of the services and carry the event's id as their serviceId, which is how
 * they are found, copied and removed. Once an event's plan has been sent, a change of time or
 * guests is also written into that plan and announced.
 */
import type { BuffetEvent, BuffetEventInput } from '../../src/buffet/menu/records.ts'
import { floorOf } from '../floor/plan.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { numberOf, textOf } from '../server/inputs.ts'
import { readFields } from '../server/readFields.ts'
import { newId, type Venue } from '../server/world.ts'
import { endEventPurchases } from '../stock/shopping.ts'
import { businessDay } from '../venue/clock.ts'
import { management } from '../venue/rights.ts'
import { planOf } from './plans.ts'
import { countPurchases } from './purchases.ts'
import { coverageOf, hasRecipe } from './recipes.ts'
import {
  buffetMenuOf,
  dishesOf,
  findEvent,
  findService,
  removeDishes,
  type StoredEvent,
} from './store.ts'

/**
 * The style is the template's as it is now, not a copy; without a template it is self_service. An
 * event of today is not past yet, as its date must be before the business day.
 */
function eventView(venue: Venue, event: StoredEvent): BuffetEvent {
  const dishes = dishesOf(venue, event.id)
  const template = buffetMenuOf(venue).services.find(({ id }) => id === event.templateId)
  return {
    ...event,
    roomName: floorOf(venue).rooms.find(({ id }) => id === event.roomId)?.name ?? '',
    style: template?.style ?? 'self_service',
    itemCount: dishes.length,
    recipeCoverage: coverageOf(venue, dishes),
    past: event.date < businessDay(venue),
  }
}

const text = (value: unknown) => (typeof value === 'string' ? value.trim() : '')

function readEvent(body: unknown): Partial<StoredEvent> {
  return readFields<StoredEvent>(body, {
    name: (value) => textOf(value),
    date: (value) => textOf(value),
    time: text,
    guests: (value) => numberOf(value, 1),
    roomId: text,
    customerName: text,
    customerPhone: text,
  })
}

/** An event begins with a copy of its template's dishes, which are its own from then on. */
function copyMenu(venue: Venue, templateId: string, eventId: string) {
  const copies = dishesOf(venue, templateId).map((dish) => {
    // The copy needs its own recipe array, since the spread alone would leave the event and its
    // template sharing one.
    return { ...dish, id: newId(), serviceId: eventId, recipe: [...dish.recipe] }
  })
  buffetMenuOf(venue).dishes.push(...copies)
}

export const eventEndpoints: Endpoint[] = [
  staff('GET', '/buffet/events', ({ venue, query }) => {
    // Just the words all and past have a meaning of their own. Any other scope is treated like
    // upcoming, for which the filter keeps events whose past is false.
    const scope = query.get('scope') ?? 'upcoming'
    return buffetMenuOf(venue)
      .events.map((event) => eventView(venue, event))
      .filter(({ past }) => scope === 'all' || past === (scope === 'past'))
      .sort((a, b) => a.date.localeCompare(b.date))
  }),

  management<BuffetEventInput>('POST', '/buffet/events', (call) => {
    const { venue, body } = call
    const { templateId = '' } = body
    if (templateId) findService(venue, templateId)
    const event: StoredEvent = {
      id: newId(),
      name: textOf(body.name),
      date: textOf(body.date),
      time: '',
      guests: numberOf(body.guests, 1),
      roomId: '',
      customerName: '',
      customerPhone: '',
      ...readEvent(body),
      templateId,
      planReleasedAt: '',
    }
    buffetMenuOf(venue).events.push(event)
    if (templateId) copyMenu(venue, templateId, event.id)
    call.publish('buffet.changed')
    return eventView(venue, event)
  }),

  management<BuffetEventInput>('PATCH', '/buffet/events/:id', (call) => {
    const { venue, params, body, publish } = call
    const event = findEvent(venue, params.id)
    // Taken before the assignment below, which changes the event in place and would leave nothing
    // to compare with.
    const { time, guests } = event
    Object.assign(event, readEvent(body))
    const timeChanged = event.time !== time
    // Before the plan is sent nobody needs a note, as planOf still follows the event's guests by
    // itself. Going from 40 to 50 guests afterwards notes guestsFrom 40 and guestsTo 50, without
    // any times.
    if (event.planReleasedAt && (timeChanged || event.guests !== guests)) {
      const guestsTo = event.guests
      const change = { guestsFrom: guests, guestsTo, at: new Date().toISOString() }
      const plan = planOf(venue, { event }, event.date)
      // Set by hand because planOf leaves the guests of a sent plan alone.
      plan.guests = guestsTo
      plan.changeNote = { ...change, ...(timeChanged && { timeFrom: time, timeTo: event.time }) }
      const { id: serviceId, name } = event
      publish('buffet.plan.changed', { serviceId, name, ...change, timeChanged, time: event.time })
    }
    publish('buffet.changed')
    return eventView(venue, event)
  }),

  management('DELETE', '/buffet/events/:id', ({ venue, params, publish }) => {
    const menu = buffetMenuOf(venue)
    const event = findEvent(venue, params.id)
    const ended = endEventPurchases(venue, event.id)
    menu.events = menu.events.filter((one) => one !== event)
    // The dishes hang on the event by this id only, so they would stay behind in the menu if just
    // the event were removed.
    removeDishes(venue, ({ serviceId }) => serviceId === event.id)
    publish('buffet.changed')
    publish('shopping.changed')
    return ended
  }),

  /** From then on its goods stand on the shopping list, as soon as it is time to buy them. */
  management<{ leadDays?: number }>('POST', '/buffet/events/:id/shopping', (call) => {
    const { venue, params, body } = call
    const event = findEvent(venue, params.id)
    const dishes = dishesOf(venue, event.id)
    // One dish without a recipe stops the whole request before any purchase is counted: with 2 of
    // 5 lacking, the refusal names both and says missing 2, total 5. Hence noRecipe is 0 in the
    // reply.
    const missing = dishes.filter((dish) => !hasRecipe(venue, dish))
    if (missing.length) {
      const names = missing.map(({ name }) => name)
      const counts = { missing: missing.length, total: dishes.length }
      throw new Refusal(409, 'EVENT_RECIPES_MISSING', { names, ...counts })
    }
    countPurchases(event, body.leadDays)
    call.publish('shopping.changed')
    return { coverage: coverageOf(venue, dishes), noRecipe: 0 }
  }),
]
