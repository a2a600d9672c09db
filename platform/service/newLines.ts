/*
 * Turns order inputs into priced session lines without touching the session, so the caller decides
 * what happens to them before they are pushed. Prices and discounts arrive as one priced order,
 * matched to the inputs by position. newLine builds the bare line, and newLines lays bill,
 * discount and add-on mark over it.
 */
import type { OrderLineInput } from '../../src/ordering/records.ts'
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { OrderLineOption } from '../../src/waiter/records.ts'
import type { Dish } from '../menu/menu.ts'
import { priceLines, type PricedLine, type PricedOrder } from '../menu/prices/quote.ts'
import { questionsOf } from '../menu/questions.ts'
import type { Venue } from '../server/world.ts'
import { newId } from '../server/world.ts'
import { portionSizesOf } from '../venue/settings.ts'
import type { SessionLine, TableSession } from './records.ts'

/** What was ordered, priced and addressed to the stations, as new lines of the session. */
export function newLines(
  venue: Venue,
  session: Pick<TableSession, 'lines' | 'splitCount'>,
  inputs: readonly OrderLineInput[],
  {
    orderedAt = new Date(),
    priced = priceLines(venue, inputs),
  }: { orderedAt?: Date; priced?: PricedOrder } = {},
): SessionLine[] {
  const { lines, discounts } = priced
  // Has to be read before the new lines join the session, or a first order would count as an
  // add-on to itself.
  const addOn = session.lines.some(({ status }) => status !== 'cancelled')
  return inputs.flatMap((input, index) => {
    // The inputs must keep the order in which they were priced; one without a price yields no
    // line.
    const priced = lines[index]
    if (!priced) return []
    // Several discounts may hit one line: 2.00 and 1.50 are stored as 350 minor units. The label
    // and the staff discount's id come from the first alone.
    const given = discounts.filter(({ amounts }) => amounts[index])
    const discount = sumMoney(given.map(({ amounts }) => amounts[index] ?? 0))
    return {
      ...newLine(venue, input, priced, orderedAt),
      addOn,
      // A colleague may have joined the bills meanwhile.
      billNo: input.billNo && input.billNo <= session.splitCount ? input.billNo : undefined,
      discountMinor: Math.round(roundMoney(discount) * 100),
      ...(given[0] && { discountLabel: { staff: given[0].kind === 'staff', name: given[0].name } }),
      ...(given[0]?.kind === 'staff' && { staffDiscountId: given[0].promotionId }),
    }
  })
}

function newLine(
  venue: Venue,
  input: OrderLineInput,
  { item, category, unitPrice }: PricedLine,
  orderedAt: Date,
): SessionLine {
  const { menuItemId, qty, optionIds = [], portionFactor = 1, note, delayMinutes } = input
  // Delay and preparation overlap: a dish that takes 15 minutes and is delayed by 40 is due after
  // 40, not 55.
  const prepTimeMinutes = item.prepTimeMinutes ?? undefined
  // Nobody knows when a dish without a preparation time is ready, so it can't be late either.
  const minutesToReady = prepTimeMinutes && Math.max(delayMinutes ?? 0, prepTimeMinutes)
  // A factor that matches no size leaves the portion without a name.
  const sizes = portionFactor === 1 ? undefined : portionSizesOf(venue)
  // A dish without a station needs no cooking, so it begins as 'ready'. The zero discount and the
  // false addOn are replaced by newLines.
  return {
    id: newId(),
    menuItemId,
    name: item.name,
    shortName: item.shortName ?? undefined,
    qty,
    unitPrice,
    discountMinor: 0,
    status: item.prepStationId ? 'new' : 'ready',
    options: optionNames(venue, { category, item }, optionIds),
    optionIds,
    portionFactor,
    portionName: sizes?.find(({ factor }) => factor === portionFactor)?.name,
    note: note?.trim() || undefined,
    createdAt: orderedAt.toISOString(),
    stationId: item.prepStationId,
    delayMinutes,
    prepTimeMinutes,
    readyEtaAt: minutesToReady
      ? new Date(orderedAt.getTime() + minutesToReady * 60_000).toISOString()
      : undefined,
    addOn: false,
    chat: [],
  }
}

function optionNames(venue: Venue, dish: Dish, optionIds: readonly string[]): OrderLineOption[] {
  // Names follow the order of the questions, not of the ids.
  return questionsOf(venue, dish)
    .flatMap(({ options }) => options)
    .filter(({ id }) => optionIds.includes(id))
    .map(({ name, removesIngredientId }) => ({
      optionName: name,
      removal: removesIngredientId !== undefined,
    }))
}
