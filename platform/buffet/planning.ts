/*
 * Lets a plan be filled, adjusted, sent to the stations, reckoned anew or cleared, mostly
 * answering with the board. The id in a path leads through meant to a serving with its day and
 * plan, or through findPlanned to a dish in today's plans. Changes are made in place on the plan
 * object that the venue's book holds. Until a plan is sent, planOf keeps its guests in step with
 * the expected covers; afterwards recompute brings them up to date and notes the difference.
 */
import type { BuffetDay } from '../../src/buffet/day/records.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { numberOf } from '../server/inputs.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { businessDay } from '../venue/clock.ts'
import { management } from '../venue/rights.ts'
import { buffetDay } from './day.ts'
import { takeBack } from './fridge.ts'
import {
  addMissing,
  coversOn,
  findPlanned,
  findServing,
  plannedDish,
  plannedQty,
  planOf,
  typeCovers,
  type DayPlan,
  type Serving,
} from './plans.ts'
import { planners } from './rights.ts'
import { findDishOfBuffet, findPlannedDish } from './store.ts'

interface Meant {
  serving: Serving
  plan: DayPlan
  day: string
}

/**
 * For a meal, an empty day counts like a missing one and means the current business day.
 */
function meant({ venue, params }: StaffCall<unknown>, wanted?: string): Meant {
  const serving = findServing(venue, params.id)
  // A party's plan is that of its own day, whenever it is sent.
  const day = serving.event?.date ?? (wanted || businessDay(venue))
  return { serving, day, plan: planOf(venue, serving, day) }
}

/** Plans of the day are answered with the whole board. `who` may change them so. */
export function boardAfter<Body = unknown>(
  who: typeof staff,
  method: 'POST' | 'PATCH' | 'DELETE',
  path: string,
  change: (call: StaffCall<Body>) => unknown,
): Endpoint {
  return who<Body>(method, path, (call): BuffetDay => {
    // Runs first, so a refusal thrown in it publishes nothing, and the board shows the plan as
    // changed.
    change(call)
    call.publish('buffet.changed')
    return buffetDay(call.venue)
  })
}

/** Sends the drafts to the stations, who hear what is new. */
function release(call: StaffCall<{ day?: string } | undefined>) {
  const { venue, user, body, publish } = call
  const { serving, plan, day } = meant(call, body?.day)
  if (!coversOn(venue, serving, day).effective) throw new Refusal(409, 'BUFFET_NO_COVERS')
  // Sending again announces just what was added since: with 6 dishes released and 2 new ones, rows
  // and counts cover the 2.
  const drafts = plan.items.filter(({ released }) => !released)
  for (const item of drafts) item.released = true
  // From here on planOf no longer refreshes plan.guests, so the quantities keep to the number that
  // was sent.
  plan.releasedBy = user.firstName
  if (serving.event) serving.event.planReleasedAt = new Date().toISOString()
  const dishes = drafts.map(({ dishId }) => findPlannedDish(venue, dishId))
  const count = (handler: string) => dishes.filter(({ handledBy }) => handledBy === handler).length
  const rows = drafts.map((item) => ({
    productionId: item.dishId,
    plannedQty: plannedQty(venue, item, plan.guests),
    dueAt: null,
  }))
  const counts = { kitchen: count('kitchen'), bar: count('bar'), buffet: count('buffet') }
  publish('buffet.plan', { kind: 'released', ...counts, rows })
}

/** Reckons the plan for the guests that are expected now; quantities set by hand stay. */
function recompute(call: StaffCall<unknown>) {
  const { venue, publish } = call
  const { serving, plan, day } = meant(call)
  const guestsFrom = plan.guests
  const guestsTo = coversOn(venue, serving, day).effective
  plan.guests = guestsTo
  // A plan not yet sent, or one whose number is the same, gives the stations no news, so it gets
  // neither note nor message.
  if (!plan.releasedBy || guestsFrom === guestsTo) return
  plan.changeNote = { guestsFrom, guestsTo, at: new Date().toISOString() }
  const { service, event } = serving
  const { id: serviceId, name } = service ?? event
  publish('buffet.plan.changed', { serviceId, name, guestsFrom, guestsTo, timeChanged: false })
}

export const planningEndpoints: Endpoint[] = [
  staff('GET', '/buffet', ({ venue, query }) => buffetDay(venue, query.get('day') ?? undefined)),

  boardAfter<{ forecast?: number | null; day?: string }>(
    planners,
    'PATCH',
    '/buffet/services/:id/covers',
    (call) => {
      const { venue, body } = call
      const { serving, day } = meant(call, body.day)
      if (!serving.service) throw new Refusal(409, 'BAD_REQUEST')
      // Null removes the typed number, and coversOn falls back to the last earlier day with guests
      // or the baseline. A typed 0 is kept as zero, and 12.6 becomes 13.
      const covers = body.forecast === null ? null : Math.round(numberOf(body.forecast, 0))
      typeCovers(venue, serving.service.id, day, covers)
      call.publish('shopping.changed')
    },
  ),

  boardAfter<{ day?: string } | undefined>(planners, 'POST', '/buffet/plan/:id/release', release),
  boardAfter(planners, 'POST', '/buffet/plan/:id/recompute', recompute),

  management('POST', '/buffet/plan/:id/fill', (call) => {
    // A plan of today that already exists is not topped up by planOf, so dishes added to the menu
    // since come in through here. A second call in a row adds 0.
    const { serving, plan, day } = meant(call)
    const added = addMissing(call.venue, serving, plan, day)
    call.publish('buffet.changed')
    return { board: buffetDay(call.venue), added }
  }),

  /** The day begins anew: what was made goes back to the store. */
  management('DELETE', '/buffet/plan/:id', (call) => {
    const { venue } = call
    const { plan } = meant(call)
    // Must come before the items are emptied, since they alone hold what was used and has to go
    // back.
    for (const item of plan.items) takeBack(venue, item)
    Object.assign(plan, { items: [], releasedBy: '', changeNote: null })
    stockChanged(call)
    call.publish('buffet.changed')
    return { board: buffetDay(venue) }
  }),

  boardAfter(management, 'POST', '/buffet/items/:id/plan', ({ venue, params }) => {
    const dish = findDishOfBuffet(venue, params.id)
    const plan = planOf(venue, findServing(venue, dish.serviceId), businessDay(venue))
    // One entry per dish: findPlanned looks by dish id and would only ever reach the first of two.
    if (plan.items.some(({ dishId }) => dishId === dish.id)) {
      throw new Refusal(409, 'BUFFET_ALREADY_IN_PLAN')
    }
    plan.items.push(plannedDish(dish.id))
  }),

  boardAfter(planners, 'DELETE', '/buffet/items/:id/plan', ({ venue, params }) => {
    const { plan, item } = findPlanned(venue, params.id)
    if (item.done) throw new Refusal(409, 'BUFFET_PLAN_HAS_DONE')
    plan.items = plan.items.filter((one) => one !== item)
  }),

  boardAfter<{ qty?: number | null }>(planners, 'PATCH', '/buffet/items/:id/planned', (call) => {
    const { item } = findPlanned(call.venue, call.params.id)
    if (item.done) throw new Refusal(409, 'BUFFET_ALREADY_PREPARED')
    const { qty } = call.body
    // Null or a missing qty hands the amount back to the reckoning by guests, while 0 stays as a
    // quantity set by hand.
    item.qty = qty === null || qty === undefined ? null : numberOf(qty, 0)
  }),
]
