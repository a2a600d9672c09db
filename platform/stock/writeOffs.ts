/*
 * Records what a venue loses or hands out as consumables, takes it off the stock and puts a value
 * on it. A posted write-off is validated, checked against the caller's role, deducted by takeLoss
 * and then filed by fileWriteOff, which also announces it. The order matters, since takeLoss
 * already changes the stock. The stored list is kept newest first and also feeds the loss report.
 */
import { roundMoney } from '../../src/core/money.ts'
import type {
  SupplyTarget,
  WriteOff,
  WriteOffInput,
  WriteoffReport,
  WriteoffTargets,
} from '../../src/stock/losses/records.ts'
import { stationsOf } from '../floor/stations.ts'
import { allItems, findItem } from '../menu/menu.ts'
import { ingredientCost, linesCost } from '../recipes/cost.ts'
import { findIngredient, ingredientsOf, takeIngredient } from '../recipes/ingredients.ts'
import { portionOf } from '../recipes/recipes.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, numberOf } from '../server/inputs.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import type { Change } from '../service/changes.ts'
import { askedDays, periodOf } from '../stats/period.ts'
import { management } from '../venue/rights.ts'
import { activeCards, findCard, takeOut } from './cards.ts'
import { goodsIn, useUp, type Goods } from './goods.ts'
import { stockChanged } from './stockChanges.ts'
import { lossReport } from './writeOffReport.ts'
import { seedWriteOffs } from './seed/writeOffs.ts'
import { runsVenue } from '../../src/core/session/roles.ts'

/** Losses and issued consumables, the newest first. */
export const writeOffsOf = stateOf((venue: Venue): WriteOff[] =>
  venue.isNew ? [] : seedWriteOffs(),
)

/** A loss of this size is told to the owner as one that hurts. */
const highValue = 100

type Loss = Omit<WriteOff, 'id' | 'createdAt' | 'createdByName'>

/**
 * Files and announces only; the stock is left alone, so a caller has to deduct the goods itself.
 */
export function fileWriteOff(
  { venue, user, publish }: Change,
  loss: Loss,
  createdByName = user?.firstName ?? '',
): WriteOff {
  const writeOff = { ...loss, id: newId(), createdAt: new Date().toISOString(), createdByName }
  writeOffsOf(venue).unshift(writeOff)
  const { name, costValue, saleValue } = loss
  // The larger of cost and sale value decides, and it must exceed the limit: a cost of 30 with a
  // sale value of 120 is high, while exactly 100 is not.
  const isHigh = Math.max(costValue, saleValue) > highValue
  publish('writeoff.created', {
    name,
    byName: createdByName,
    costValue,
    saleValue,
    highValue: isHigh,
  })
  return writeOff
}

/** What goods cost the venue. */
export function goodsCost(venue: Venue, goods: Goods): number {
  let cost = 0
  for (const [good, amount] of goods) {
    // Keys have the form kind/id, and the kind decides where the price comes from. A card without
    // a price adds nothing, and rounding waits until the end so that small amounts are not lost
    // one by one.
    const [kind, id = ''] = good.split('/')
    if (kind === 'ingredient') cost += ingredientCost(venue, id) * amount
    if (kind === 'card') cost += (findCard(venue, id).unitPrice ?? 0) * amount
    if (kind === 'pot') cost += linesCost(venue, portionOf(venue, id)) * amount
  }
  return roundMoney(cost)
}

export function stationName(venue: Venue, stationId: string | null): string {
  return stationsOf(venue).find(({ id }) => id === stationId)?.name ?? ''
}

type Target = Omit<Loss, 'type' | 'comment' | 'quantity'>

/** Takes what was lost off the stock and says what it was worth. */
function takeLoss({ venue, body }: StaffCall<WriteOffInput>, quantity: number): Target {
  // The kind of target decides what is deducted: a dish uses up its goods, a product or an
  // ingredient is taken directly. Only a dish has a sale value, and skipStock is heeded only
  // there; the other kinds are deducted in any case.
  const { targetKind, targetId, skipStock } = body
  if (targetKind === 'menu_item') {
    const { id, name, price, prepStationId } = findItem(venue, targetId)
    const goods = goodsIn(venue, [{ menuItemId: id, qty: quantity }])
    const costValue = goodsCost(venue, goods)
    if (!skipStock) useUp(venue, goods)
    const saleValue = roundMoney(price * quantity)
    const station = stationName(venue, prepStationId)
    return {
      name,
      unit: 'szt',
      stockDeducted: !skipStock,
      costValue,
      saleValue,
      stationName: station,
    }
  }
  const known = { stockDeducted: true, saleValue: 0, stationName: '' }
  if (targetKind === 'product') {
    const { id, name, unit, unitPrice } = findCard(venue, targetId)
    takeOut(venue, id, quantity)
    return { ...known, name, unit, costValue: roundMoney((unitPrice ?? 0) * quantity) }
  }
  // Whatever is neither a dish nor a product is treated as an ingredient, which relies on the
  // endpoint having checked targetKind.
  const { id, name, unit } = findIngredient(venue, targetId)
  takeIngredient(venue, id, quantity)
  return { ...known, name, unit, costValue: roundMoney(ingredientCost(venue, id) * quantity) }
}

/** Waiters write off what they carry; food for the crew is for those who run the venue. */
function checkMayWriteOff({ role, body }: StaffCall<WriteOffInput>) {
  const { type, targetKind } = body
  // Two rules apply: staff food needs a role that runs the venue, and a waiter may write off
  // nothing but dishes, except when issuing supplies. A waiter's broken bottle filed as a product
  // is thus refused.
  const isForOthers =
    (type === 'staff' && !runsVenue(role)) ||
    (type !== 'supply' && role === 'waiter' && targetKind !== 'menu_item')
  if (isForOthers) throw new Refusal(403, 'FORBIDDEN')
}

export const consumables = ['packaging', 'universal-cleaners', 'dishwashing-liquid']

export const writeOffEndpoints: Endpoint[] = [
  staff('GET', '/writeoffs/targets', ({ venue }): WriteoffTargets => ({
    menuItems: allItems(venue).map(({ id, name }) => ({ id, name })),
    products: activeCards(venue).map(({ id, name, unit }) => ({ id, name, unit })),
    ingredients: [...ingredientsOf(venue).values()]
      .filter(({ isSemiFinished }) => isSemiFinished)
      .map(({ id, name, unit }) => ({ id, name, unit })),
  })),

  staff('GET', '/writeoffs/supply-targets', ({ venue }): SupplyTarget[] =>
    activeCards(venue)
      .filter(({ categorySlug }) => consumables.includes(categorySlug ?? ''))
      .map(({ id, name, unit, categorySlug, quantity }) => {
        return { id, name, unit, categorySlug: categorySlug ?? '', quantity }
      }),
  ),

  management('GET', '/writeoffs/report', (call): WriteoffReport => {
    return { days: askedDays(call), ...lossReport(call.venue, periodOf(call).from) }
  }),

  staff('GET', '/writeoffs', ({ venue, query }) => {
    // Without type=supply the reply holds everything except supplies, so the two are never mixed.
    const supplies = query.get('type') === 'supply'
    return writeOffsOf(venue).filter(({ type }) => (type === 'supply') === supplies)
  }),

  staff<WriteOffInput>('POST', '/writeoffs', (call) => {
    const { body } = call
    const type = choiceOf(body.type, ['waste', 'staff', 'supply'])
    // The result is not used; the call is there to reject an unknown kind before takeLoss would
    // take it for an ingredient.
    choiceOf(body.targetKind, ['menu_item', 'product', 'ingredient'])
    // Number.MIN_VALUE is the smallest positive number, so as a lower bound it shuts out zero but
    // allows any fraction.
    const quantity = numberOf(body.quantity, Number.MIN_VALUE)
    // This has to come before takeLoss, or a refused call would already have reduced the stock.
    checkMayWriteOff(call)
    const loss = takeLoss(call, quantity)
    const comment = body.comment?.trim() ?? ''
    const writeOff = fileWriteOff(call, { ...loss, type, quantity, comment })
    // A dish written off with skipStock leaves the stock as it was, so there is no change to
    // announce.
    if (loss.stockDeducted) stockChanged(call)
    return writeOff
  }),
]
