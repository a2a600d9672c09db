/*
 * Takes the dishes of a day's plan from the kitchen to the table and on to what is left of them.
 * The state lives on the plan's item: done once it is made, refills while more is asked for,
 * closed once the leftovers are counted. Making a dish or a refill also draws goods from the
 * stock, and closing puts returned food into the fridge. A dish has to be done before it can be
 * delivered or closed, and once closed it takes no new refill requests.
 */
import { round3, roundMoney } from '../../src/core/money.ts'
import type { BuffetCloseLine } from '../../src/buffet/day/records.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { numberOf } from '../server/inputs.ts'
import { newId, type Venue } from '../server/world.ts'
import { addGoods, useUp } from '../stock/goods.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { fileWriteOff } from '../stock/writeOffs.ts'
import { businessDay } from '../venue/clock.ts'
import { management } from '../venue/rights.ts'
import { buffetDay } from './day.ts'
import { keepReturned, takeBack, takeFromFridge, usedFor } from './fridge.ts'
import { goodsOfDish, shortageFor } from './goods.ts'
import { boardAfter } from './planning.ts'
import {
  bookOf,
  findPlanned,
  findServing,
  freshLeftover,
  plannedQty,
  planOf,
  servingsOn,
} from './plans.ts'
import { portionCost, portionsIn } from './recipes.ts'
import { closers, planners } from './rights.ts'
import { findPlannedDish } from './store.ts'

/** Made, as much as was counted or planned; what lay in the fridge isn't cooked again. */
function make(call: StaffCall<unknown>, counted?: number) {
  const { venue, user, params } = call
  const { item, plan, dish } = findPlanned(venue, params.id)
  // A second call does nothing, so the goods of one dish aren't drawn twice.
  if (item.done) return
  // A counted 0 stands, because ?? passes over only null and undefined. The plan counts when
  // nobody gave a number.
  const qty = counted ?? plannedQty(venue, item, plan.guests) ?? 0
  const leftover = freshLeftover(venue, dish.id)
  // With 10 wanted and 4 in the fridge, 4 come from there and 6 are made fresh; with 12 in the
  // fridge, 10 are taken and nothing is cooked.
  const fromFridge = Math.min(leftover?.qty ?? 0, qty)
  const fresh = round3(qty - fromFridge)
  // Worked out before useUp, so that it sees the stock as it stood before this dish took its
  // goods.
  const shortfall = shortageFor(venue, dish, fresh)
  takeFromFridge(venue, dish.id, fromFridge)
  const used = useUp(venue, goodsOfDish(venue, dish, fresh))
  const fridgeDay = fromFridge ? leftover?.storedDay : undefined
  // The goods drawn are kept with the item, since refills add theirs to them later.
  item.done = { qty, fromFridge, fridgeDay, byName: user.firstName, shortfall, used }
  item.released = true
  stockChanged(call)
}

function findRefill(venue: Venue, id: unknown) {
  // Only today's servings are searched, so a refill left over from an earlier business day ends in
  // the 404.
  const day = businessDay(venue)
  for (const serving of servingsOn(venue, day)) {
    for (const item of planOf(venue, serving, day).items) {
      const refill = item.refills.find((one) => one.id === id)
      if (refill) return { item, refill }
    }
  }
  throw new Refusal(404, 'BUFFET_REFILL_NOT_FOUND')
}

function askRefill({ venue, user, publish }: StaffCall<unknown>, dishId: unknown, qty: unknown) {
  const { item, dish } = findPlanned(venue, dishId)
  if (item.closed) throw new Refusal(409, 'BUFFET_CLOSED_NO_REFILL')
  // Written as a negation to catch NaN as well: a missing quantity gives NaN, which isn't greater
  // than 0.
  if (!(Number(qty) > 0)) throw new Refusal(400, 'BUFFET_REFILL_QTY_REQUIRED')
  item.refills.push({ id: newId(), qty: Number(qty), requestedByName: user.firstName })
  const { handledBy } = dish
  publish('buffet.refill', { handledBy, stationKind: handledBy })
}

/** What becomes of the leftovers of a dish: nobody throws away more than was made. */
function close(call: StaffCall<{ lines?: BuffetCloseLine[]; allRemainingSold?: boolean }>) {
  const { venue, user, params, body } = call
  const day = businessDay(venue)
  const plan = planOf(venue, findServing(venue, params.id), day)
  // All lines are checked before any is written, so one bad line refuses the whole request and
  // changes no dish.
  const lines = (body.lines ?? []).map(({ itemId, returnedQty, staffQty, wasteQty }) => {
    const item = plan.items.find(({ dishId }) => dishId === itemId)
    // A dish outside this plan and one that hasn't been made yet get the same refusal.
    if (!item?.done) throw new Refusal(409, 'BUFFET_NOT_IN_PLAN')
    const figures = {
      returnedQty: numberOf(returnedQty, 0),
      staffQty: numberOf(staffQty, 0),
      wasteQty: numberOf(wasteQty, 0),
    }
    const sum = figures.returnedQty + figures.staffQty + figures.wasteQty
    // The small allowance is for floating point: 0.1 + 0.2 comes out slightly above 0.3 and must
    // still pass for 0.3 made.
    if (sum > item.done.qty + 1e-6) {
      throw new Refusal(400, 'BUFFET_LEFTOVER_EXCEEDS_PRODUCTION')
    }
    return { item, figures }
  })
  for (const { item, figures } of lines) {
    const dish = findPlannedDish(venue, item.dishId)
    const before = item.closed?.returnedQty ?? 0
    // A dish may be closed again with corrected figures, so only the difference goes to the
    // fridge: 3 returned at first and 2 now gives -1.
    keepReturned(venue, dish, round3(figures.returnedQty - before), day)
    item.closed = { ...figures, byName: user.firstName }
  }
  // Taken after the loop, so the dishes closed just now keep their figures. Those never made are
  // left out.
  const rest = plan.items.filter(({ done, closed }) => done && !closed)
  if (body.allRemainingSold) {
    // All these items share this one object, so closed must be replaced whole, as above, and not
    // altered in place.
    const nothing = { returnedQty: 0, staffQty: 0, wasteQty: 0, byName: user.firstName }
    for (const item of rest) item.closed = nothing
  }
  call.publish('buffet.changed')
  return { board: buffetDay(venue), closed: lines.length }
}

function throwAway(call: StaffCall<unknown>) {
  const { venue, params } = call
  const dish = findPlannedDish(venue, params.id)
  const book = bookOf(venue)
  const leftover = book.fridge.find(({ dishId }) => dishId === dish.id)
  if (!leftover) throw new Refusal(404, 'BUFFET_ITEM_NOT_FOUND')
  // The filter gives a new array, which is why the book is held here and not its fridge: the
  // result has to be assigned back to it.
  book.fridge = book.fridge.filter((one) => one !== leftover)
  // The cost is that of one portion times the portions in the leftover. The unit 'porcja' is filed
  // as 'szt'; other units stay as they are.
  fileWriteOff(call, {
    type: 'waste',
    name: dish.name,
    unit: dish.portionUnit === 'porcja' ? 'szt' : dish.portionUnit,
    quantity: leftover.qty,
    comment: '',
    costValue: roundMoney(portionCost(venue, dish) * portionsIn(dish, leftover.qty)),
    saleValue: 0,
    stockDeducted: false,
    stationName: '',
  })
}

export const servingEndpoints: Endpoint[] = [
  staff<{ qty?: number } | undefined>('POST', '/buffet/items/:id/prepared', (call) => {
    const { item } = findPlanned(call.venue, call.params.id)
    // make would return silently for a finished dish and the news would go out again, so the
    // refusal has to stand here.
    if (item.done) throw new Refusal(409, 'BUFFET_ALREADY_PREPARED')
    const qty = call.body?.qty
    // No body or no qty means the planned amount, while a given 0 is passed on as a count.
    make(call, qty === undefined ? undefined : numberOf(qty, 0))
    call.publish('buffet.ready')
    call.publish('buffet.changed')
  }),

  staff('POST', '/buffet/items/:id/delivered', (call) => {
    const { item, dish } = findPlanned(call.venue, call.params.id)
    // Nobody cooks what is laid out as it was bought: it leaves the store when it is carried.
    if (dish.handledBy === 'buffet') make(call)
    // This relies on make marking the same item that was found above: a buffet dish is done by
    // now, and any other must have been reported as prepared.
    if (!item.done) throw new Refusal(409, 'BUFFET_NOT_PREPARED')
    item.deliveredBy = call.user.firstName
    call.publish('buffet.changed')
  }),

  boardAfter(management, 'POST', '/buffet/items/:id/undo', (call) => {
    takeBack(call.venue, findPlanned(call.venue, call.params.id).item)
    stockChanged(call)
  }),

  staff<{ buffetItemId?: unknown; qty?: unknown }>('POST', '/buffet/refill-request', (call) => {
    askRefill(call, call.body.buffetItemId, call.body.qty)
  }),

  boardAfter<{ qty?: unknown }>(staff, 'POST', '/buffet/items/:id/refill', (call) => {
    askRefill(call, call.params.id, call.body.qty)
  }),

  boardAfter(staff, 'POST', '/buffet/refills/:id/done', (call) => {
    const { item, refill } = findRefill(call.venue, call.params.id)
    const { venue } = call
    const dish = findPlannedDish(venue, item.dishId)
    // A refill is made wholly from goods, without looking in the fridge. What it takes is added to
    // what the item had used before.
    const used = addGoods(usedFor(venue, item), useUp(venue, goodsOfDish(venue, dish, refill.qty)))
    item.refills = item.refills.filter((one) => one !== refill)
    item.refillDone = round3(item.refillDone + refill.qty)
    // With 10 made and a refill of 2.5, qty becomes 12.5, and that is the new limit for the
    // leftovers at closing. A dish not made yet only has its refillDone raised.
    if (item.done) item.done = { ...item.done, used, qty: round3(item.done.qty + refill.qty) }
    call.publish('buffet.refill')
    stockChanged(call)
  }),

  boardAfter(staff, 'DELETE', '/buffet/refills/:id', (call) => {
    const { item, refill } = findRefill(call.venue, call.params.id)
    // The request is dropped before anything was cooked for it, so the stock isn't touched.
    item.refills = item.refills.filter((one) => one !== refill)
    call.publish('buffet.refill')
  }),

  closers('POST', '/buffet/plan/:id/close', close),
  boardAfter(planners, 'POST', '/buffet/items/:id/leftover/discard', throwAway),

  planners('POST', '/buffet/fridge/:id/writeoff', (call) => {
    throwAway(call)
    call.publish('buffet.changed')
  }),
]
