import { round3 } from '../../src/core/money.ts'
import type { BuffetCloseLine } from '../../src/buffet/dayRecords.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { numberOf } from '../server/inputs.ts'
import { newId, type Venue } from '../server/world.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { fileWriteOff } from '../stock/writeOffs.ts'
import { businessDay } from '../venue/clock.ts'
import { buffetDay } from './day.ts'
import { bookDish, isFromPot } from './goods.ts'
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
import { findDishOfBuffet, type StoredDish } from './store.ts'

/** Made, as much as was counted or planned; what lay in the fridge isn't cooked again. */
function prepare(call: StaffCall<{ qty?: number } | undefined>) {
  const { venue, user, params, body, publish } = call
  const { item, plan, dish } = findPlanned(venue, params.id)
  if (item.done) return
  const planned = plannedQty(venue, item, plan.guests) ?? 0
  const qty = body?.qty === undefined ? planned : numberOf(body.qty, 0)
  const fromFridge = Math.min(freshLeftover(venue, dish.id)?.qty ?? 0, qty)
  takeFromFridge(venue, dish.id, fromFridge)
  bookDish(venue, dish, round3(qty - fromFridge))
  item.done = { qty, fromFridge, byName: user.firstName }
  item.released = true
  publish('buffet.ready')
  publish('buffet.changed')
  stockChanged(call)
}

function takeFromFridge(venue: Venue, dishId: string, qty: number) {
  const book = bookOf(venue)
  book.fridge = book.fridge.flatMap((leftover) => {
    if (leftover.dishId !== dishId) return leftover
    const left = round3(leftover.qty - qty)
    return left > 0 ? { ...leftover, qty: left } : []
  })
}

function findRefill(venue: Venue, id: unknown) {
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
  const lines = (body.lines ?? []).map(({ itemId, returnedQty, staffQty, wasteQty }) => {
    const item = plan.items.find(({ dishId }) => dishId === itemId)
    if (!item?.done) throw new Refusal(409, 'BUFFET_NOT_IN_PLAN')
    const figures = {
      returnedQty: numberOf(returnedQty, 0),
      staffQty: numberOf(staffQty, 0),
      wasteQty: numberOf(wasteQty, 0),
    }
    const sum = figures.returnedQty + figures.staffQty + figures.wasteQty
    if (sum > item.done.qty + 1e-6) {
      throw new Refusal(400, 'BUFFET_LEFTOVER_EXCEEDS_PRODUCTION')
    }
    return { item, figures }
  })
  for (const { item, figures } of lines) {
    const dish = findDishOfBuffet(venue, item.dishId)
    const before = item.closed?.returnedQty ?? 0
    keepReturned(venue, dish, round3(figures.returnedQty - before), day)
    item.closed = { ...figures, byName: user.firstName }
  }
  const rest = plan.items.filter(({ done, closed }) => done && !closed)
  if (body.allRemainingSold) {
    const nothing = { returnedQty: 0, staffQty: 0, wasteQty: 0, byName: user.firstName }
    for (const item of rest) item.closed = nothing
  }
  call.publish('buffet.changed')
  return { board: buffetDay(venue), closed: lines.length }
}

/** Back into its pot, or into the fridge. */
function keepReturned(venue: Venue, dish: StoredDish, qty: number, storedDay: string) {
  if (isFromPot(dish, venue)) return bookDish(venue, dish, -qty)
  const book = bookOf(venue)
  const old = book.fridge.find(({ dishId }) => dishId === dish.id)
  const total = round3((old?.qty ?? 0) + qty)
  book.fridge = book.fridge.filter((one) => one !== old)
  if (total > 0) book.fridge.push({ dishId: dish.id, qty: total, storedDay })
}

function throwAway(call: StaffCall<unknown>) {
  const { venue, params } = call
  const dish = findDishOfBuffet(venue, params.id)
  const book = bookOf(venue)
  const leftover = book.fridge.find(({ dishId }) => dishId === dish.id)
  if (!leftover) throw new Refusal(404, 'BUFFET_ITEM_NOT_FOUND')
  book.fridge = book.fridge.filter((one) => one !== leftover)
  fileWriteOff(call, {
    type: 'waste',
    name: dish.name,
    unit: dish.portionUnit === 'porcja' ? 'szt' : dish.portionUnit,
    quantity: leftover.qty,
    comment: '',
    costValue: portionCost(venue, dish) * portionsIn(dish, leftover.qty),
    saleValue: 0,
    stockDeducted: false,
    stationName: '',
  })
}

export const servingEndpoints: Endpoint[] = [
  staff('POST', '/buffet/items/:id/prepared', prepare),

  staff('POST', '/buffet/items/:id/delivered', ({ venue, user, params, publish }) => {
    findPlanned(venue, params.id).item.deliveredBy = user.firstName
    publish('buffet.changed')
  }),

  boardAfter('POST', '/buffet/items/:id/undo', (call) => {
    const { item, dish } = findPlanned(call.venue, call.params.id)
    if (!item.done) return
    const { qty, fromFridge } = item.done
    bookDish(call.venue, dish, round3(fromFridge - qty))
    if (fromFridge) keepReturned(call.venue, dish, fromFridge, businessDay(call.venue))
    Object.assign(item, { done: undefined, deliveredBy: undefined, closed: undefined })
    stockChanged(call)
  }),

  staff<{ buffetItemId?: unknown; qty?: unknown }>('POST', '/buffet/refill-request', (call) => {
    askRefill(call, call.body.buffetItemId, call.body.qty)
  }),

  boardAfter<{ qty?: unknown }>('POST', '/buffet/items/:id/refill', (call) => {
    askRefill(call, call.params.id, call.body.qty)
  }),

  boardAfter('POST', '/buffet/refills/:id/done', (call) => {
    const { item, refill } = findRefill(call.venue, call.params.id)
    bookDish(call.venue, findDishOfBuffet(call.venue, item.dishId), refill.qty)
    item.refills = item.refills.filter((one) => one !== refill)
    item.refillDone = round3(item.refillDone + refill.qty)
    if (item.done) item.done = { ...item.done, qty: round3(item.done.qty + refill.qty) }
    call.publish('buffet.refill')
    stockChanged(call)
  }),

  boardAfter('DELETE', '/buffet/refills/:id', (call) => {
    const { item, refill } = findRefill(call.venue, call.params.id)
    item.refills = item.refills.filter((one) => one !== refill)
    call.publish('buffet.refill')
  }),

  staff('POST', '/buffet/plan/:id/close', close),
  boardAfter('POST', '/buffet/items/:id/leftover/discard', throwAway),

  staff('POST', '/buffet/fridge/:id/writeoff', (call) => {
    throwAway(call)
    call.publish('buffet.changed')
  }),
]
