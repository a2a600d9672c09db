import type { OrderLineInput } from '../../src/ordering/records.ts'
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { OrderLineOption } from '../../src/waiter/records.ts'
import { portionSizes } from '../menu/board.ts'
import { questionsOf } from '../menu/menu.ts'
import { priceLines, type PricedLine } from '../menu/quote.ts'
import type { Venue } from '../server/world.ts'
import { newId } from '../server/world.ts'
import { preparationMinutes } from './preparation.ts'
import type { SessionLine, TableSession } from './records.ts'

/** What was ordered, priced and addressed to the stations, as new lines of the session. */
export function newLines(
  venue: Venue,
  session: Pick<TableSession, 'lines' | 'splitCount'>,
  inputs: readonly OrderLineInput[],
  orderedAt = new Date(),
): SessionLine[] {
  const { lines, discounts } = priceLines(venue, inputs)
  const addOn = session.lines.some(({ status }) => status !== 'cancelled')
  return inputs.flatMap((input, index) => {
    const priced = lines[index]
    if (!priced) return []
    const given = discounts.filter(({ amounts }) => amounts[index])
    const discount = sumMoney(given.map(({ amounts }) => amounts[index] ?? 0))
    return {
      ...newLine(input, priced, orderedAt),
      addOn,
      // A colleague may have joined the bills meanwhile.
      billNo: input.billNo && input.billNo <= session.splitCount ? input.billNo : undefined,
      discountMinor: Math.round(roundMoney(discount) * 100),
      ...(given[0] && { discountLabel: { staff: false, name: given[0].name } }),
    }
  })
}

function newLine(
  input: OrderLineInput,
  { item, category, unitPrice }: PricedLine,
  orderedAt: Date,
): SessionLine {
  const { menuItemId, qty, optionIds = [], portionFactor = 1, note, delayMinutes } = input
  const prepTimeMinutes = preparationMinutes(category, item.prepStationId)
  const minutesToReady = Math.max(delayMinutes ?? 0, prepTimeMinutes)
  const size = portionFactor === 1 ? undefined : portionNames.get(portionFactor)
  return {
    id: newId(),
    menuItemId,
    name: item.name,
    shortName: item.shortName,
    qty,
    unitPrice,
    discountMinor: 0,
    status: item.prepStationId ? 'new' : 'ready',
    options: optionNames({ category, item }, optionIds),
    optionIds,
    portionName: size,
    note: note?.trim() || undefined,
    createdAt: orderedAt.toISOString(),
    stationId: item.prepStationId,
    delayMinutes,
    prepTimeMinutes,
    readyEtaAt: new Date(orderedAt.getTime() + minutesToReady * 60_000).toISOString(),
    addOn: false,
    chat: [],
  }
}

const portionNames = new Map(portionSizes.map(({ factor, name }) => [factor, name]))

function optionNames(
  { category, item }: Pick<PricedLine, 'category' | 'item'>,
  optionIds: readonly string[],
): OrderLineOption[] {
  return questionsOf(category, item)
    .flatMap(({ options }) => options)
    .filter(({ id }) => optionIds.includes(id))
    .map(({ name, removesIngredientId }) => ({
      optionName: name,
      removal: removesIngredientId !== undefined,
    }))
}
