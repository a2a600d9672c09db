import { roundMoney, sumMoney } from '../core/money'
import type { MenuBoardItem, OptionGroup } from '../menu/records'

/** What each picked option adds to the price of one unit. */
export function optionChargeMap(
  groups: readonly OptionGroup[],
  pickedIds: readonly string[],
  basePrice: number,
): Map<string, number> {
  const charges = new Map<string, number>()
  for (const group of groups) {
    const picked = group.options.filter((option) => pickedIds.includes(option.id))
    for (const { id, price, priceDelta } of picked) {
      charges.set(id, price === undefined ? priceDelta : roundMoney(price - basePrice))
    }
    if (group.selectionType !== 'multi' || !group.freeCount) continue
    const extras = picked.filter(({ price, priceDelta }) => price === undefined && priceDelta > 0)
    extras.sort((a, b) => b.priceDelta - a.priceDelta)
    for (const { id } of extras.slice(0, group.freeCount)) charges.set(id, 0)
  }
  return charges
}

function optionSurcharge(
  groups: readonly OptionGroup[],
  pickedIds: readonly string[],
  basePrice: number,
): number {
  return sumMoney([...optionChargeMap(groups, pickedIds, basePrice).values()])
}

/**
 * What one unit costs before discounts. Only the dish itself grows with the portion; extras, and
 * the difference that an option's own price makes, stay as they are.
 */
export function unitPrice(
  item: Pick<MenuBoardItem, 'price' | 'optionGroups'>,
  optionIds: readonly string[] = [],
  portionFactor = 1,
): number {
  const surcharge = optionSurcharge(item.optionGroups ?? [], optionIds, item.price)
  return roundMoney(item.price * portionFactor + surcharge)
}
