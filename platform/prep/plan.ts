/*
 * Serves the day's preparation plan and its changes, from adding a task to clearing the day.
 * Changes go through planned, which runs the change, publishes it and answers with the new plan.
 * Finishing, correcting and undoing a task all rest on bookMade: task.done holds what was booked
 * and used, and the next booking is handed that record, so the stock moves only by the difference.
 * The old record must therefore reach bookMade before task.done is replaced or emptied.
 */
import type { PrepDish, PrepRecipe, PrepSemi, PrepTaskInput } from '../../src/prep/records.ts'
import { stationKind, stationsOf } from '../floor/stations.ts'
import { allItems } from '../menu/menu.ts'
import { ingredientsOf } from '../recipes/ingredients.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { numberOf } from '../server/inputs.ts'
import { newId, type Venue } from '../server/world.ts'
import { potsOf } from '../stock/goods.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { bookMade, rawFor } from './producing.ts'
import { findTask, planOf, prepPlan, targetOf, type StoredTask } from './tasks.ts'
import { fillFromTemplate, templatesOf } from './templates.ts'
import { newWork, readWork } from './work.ts'

function planNow(venue: Venue) {
  return prepPlan(venue, templatesOf(venue).baseline)
}

/** Every change of the plan is answered with the whole of it. */
function planned<Body>(
  method: 'POST' | 'PATCH' | 'DELETE',
  path: string,
  change: (call: StaffCall<Body>) => void,
): Endpoint {
  // Publishing comes after the change, so one that throws a Refusal notifies nobody.
  return staff<Body>(method, path, (call) => {
    change(call)
    call.publish('prep.changed')
    return planNow(call.venue)
  })
}

/** What a finished task has made: as counted, else as planned, else what was missing. */
function madeOf(venue: Venue, task: StoredTask, producedQty?: number | null): number {
  // A produced quantity of 0 is a valid answer, hence the test for a number and not for a truthy
  // value.
  if (typeof producedQty === 'number') return producedQty
  if (task.quantity !== null) return task.quantity
  const { made = 0 } = ingredientsOf(venue).get(task.ingredientId ?? '') ?? {}
  return Math.max(0, (targetOf(venue, task) ?? 0) - made)
}

function bookTask(call: StaffCall<{ producedQty?: number | null }>, task: StoredTask) {
  const { producedQty } = call.body ?? {}
  // numberOf is called for its check alone. A null or missing amount passes, and madeOf then works
  // out the quantity.
  if (producedQty !== undefined && producedQty !== null) numberOf(producedQty, 0)
  const quantity = madeOf(call.venue, task, producedQty)
  // On the first booking task.done is undefined and bookMade starts from 0. On a correction it
  // holds the earlier record: 2.5 l corrected to 2 l changes the stock by -0.5 l.
  const booked = bookMade(call.venue, task, quantity, task.done)
  // A correction keeps the time and the name of the first booking.
  const { at, byName } = task.done ?? {
    at: new Date().toISOString(),
    byName: call.user.firstName,
  }
  // producedQty is stored only when somebody gave a number, so the record tells a counted amount
  // from an assumed one.
  task.done = { at, byName, ...booked, ...(typeof producedQty === 'number' && { producedQty }) }
  // This outlasts an undo, so a task that is undone can show up among its station's cards.
  task.released = true
  stockChanged(call)
}

const shownUnit = { g: 'g', ml: 'ml', pcs: 'szt' }

export const planEndpoints: Endpoint[] = [
  staff('GET', '/prep', ({ venue }) => planNow(venue)),

  staff('GET', '/prep/semis', ({ venue }): PrepSemi[] =>
    [...ingredientsOf(venue).values()]
      .filter(({ isSemiFinished }) => isSemiFinished)
      .map(({ id, name, unit, made }) => {
        return { id, name, unit: shownUnit[unit], stockQuantity: made }
      }),
  ),

  staff('GET', '/prep/dishes', ({ venue }): PrepDish[] =>
    allItems(venue)
      .filter(({ prepMode }) => prepMode === 'batch')
      .map(({ id, name }) => {
        return { id, name, preparedPortions: potsOf(venue).get(id) ?? 0, suggestedPortions: 30 }
      }),
  ),

  staff('GET', '/prep/stations', ({ venue }) =>
    stationsOf(venue).map(({ id, name, kind }) => ({ id, name, kind })),
  ),

  staff('GET', '/prep/tasks/:id/recipe', ({ venue, params }): PrepRecipe => {
    const task = findTask(venue, params.id)
    // This is the whole planned amount, or else the target, without taking off what is already
    // made as the day view does.
    const quantity = task.quantity ?? targetOf(venue, task)
    const lines = rawFor(venue, task, quantity ?? 0).flatMap((raw) => {
      const ingredient = ingredientsOf(venue).get(raw.ingredientId)
      if (!ingredient) return []
      return { name: ingredient.name, quantity: raw.quantity, unit: shownUnit[ingredient.unit] }
    })
    return { quantity, factor: 1, lines }
  }),

  planned<PrepTaskInput>('POST', '/prep/tasks', ({ venue, body }) => {
    // released comes after the spread, so a new task starts unreleased whatever newWork returns.
    planOf(venue).tasks.push({ id: newId(), ...newWork(venue, body), released: false })
  }),

  planned<PrepTaskInput>('PATCH', '/prep/tasks/:id', ({ venue, params, body }) => {
    Object.assign(findTask(venue, params.id), readWork(venue, body))
  }),

  planned('DELETE', '/prep/tasks/:id', ({ venue, params }) => {
    const plan = planOf(venue)
    // An id that isn't in the plan removes nothing and is still answered with the plan. No booking
    // is touched here, so what a finished task put on stock stays there.
    plan.tasks = plan.tasks.filter(({ id }) => id !== params.id)
  }),

  // Kitchen and plan show the same task: whoever is second changes nothing.
  planned<{ producedQty?: number | null }>('POST', '/prep/tasks/:id/done', (call) => {
    const task = findTask(call.venue, call.params.id)
    if (!task.done) bookTask(call, task)
  }),

  planned('POST', '/prep/tasks/:id/undone', (call) => {
    const task = findTask(call.venue, call.params.id)
    if (!task.done) return
    // Booking 0 in place of the old record reverses it: a dish booked with 18 portions changes its
    // pot by -18. The record is still needed for this, so it is emptied only afterwards.
    bookMade(call.venue, task, 0, task.done)
    task.done = undefined
    stockChanged(call)
  }),

  planned<{ producedQty?: number | null }>('PATCH', '/prep/tasks/:id/produced', (call) => {
    const task = findTask(call.venue, call.params.id)
    // A correction replaces an earlier booking, so a task that isn't done has nothing to correct.
    if (!task.done) throw new Refusal(409, 'BAD_REQUEST')
    bookTask(call, task)
  }),

  planned<{ station?: string }>('POST', '/prep/release', ({ venue, body }) => {
    const { station } = body ?? {}
    for (const task of planOf(venue).tasks) {
      // Without a station every task is released; with one, only those whose station is of that
      // kind.
      if (!station || stationKind(venue, task.stationId) === station) task.released = true
    }
  }),

  planned<{ guestsToday?: number }>('POST', '/prep/generate', ({ venue, body }) => {
    // A missing or zero number of guests keeps the one the plan has. It is set before filling
    // because the template's quantities follow it.
    if (body?.guestsToday) planOf(venue).guestsToday = numberOf(body.guestsToday, 1)
    fillFromTemplate(venue)
  }),

  planned('POST', '/prep/clear-done', ({ venue, role }) => {
    clear(venue, role, ({ done }) => done !== undefined)
  }),

  planned('POST', '/prep/clear-day', ({ venue, role }) => {
    clear(venue, role, () => true)
  }),
]

/** A station clears its own part of the plan, whoever runs the venue all of it. */
function clear(venue: Venue, role: string, isMeant: (task: StoredTask) => boolean) {
  const plan = planOf(venue)
  // With null, every task that isMeant picks is removed. For kitchen or bar, a picked task stays
  // if its station is of another kind.
  const own = role === 'kitchen' || role === 'bar' ? role : null
  plan.tasks = plan.tasks.filter(
    (task) => !isMeant(task) || (own && stationKind(venue, task.stationId) !== own),
  )
}
