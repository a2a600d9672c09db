import { byName } from '@/core/i18n/nameOrder'
import type { EventGoods, EventShoppingResult, RecipeCoverage } from '../menu/records'
import { isUncounted } from './eventFacts'

export interface EventPurchase extends EventGoods {
  isBought: boolean
  isOrdered: boolean
}

/** What the dialog shows of a count. */
export interface EventPurchases {
  rows: EventPurchase[]
  coverage?: RecipeCoverage
  /** Every dish was counted: no rows then mean that nothing is missing. */
  complete: boolean
  skipped: EventShoppingResult['skipped']
}

/** The names of stock cards and suppliers by their ids. */
interface GoodsNames {
  products: ReadonlyMap<string, string>
  suppliers: ReadonlyMap<string, string>
}

function readGoods(goods: EventGoods, names: GoodsNames): EventPurchase {
  const { status, productId = '', supplierId = '' } = goods
  const isThere = status === 'bought' || status === 'received'
  return {
    ...goods,
    productName: goods.productName || names.products.get(productId),
    supplierName: goods.supplierName || names.suppliers.get(supplierId),
    isBought: isThere || !!goods.bought,
    isOrdered: status === 'ordered' || (!!goods.orderedAt && !isThere),
  }
}

export const isOpen = ({ isBought, isOrdered }: EventPurchase) => !isBought && !isOrdered

/** First what is still to be bought, the most urgent on top. */
function byUrgency(a: EventPurchase, b: EventPurchase): number {
  return (
    Number(isOpen(b)) - Number(isOpen(a)) ||
    (a.buyBy || '9999').localeCompare(b.buyBy || '9999') ||
    byName(a, b)
  )
}

export function readPurchases(
  reply: EventShoppingResult,
  /** What the shopping list has for this event. */
  listed: readonly EventGoods[],
  names: GoodsNames,
  /** The event's own, for a count that doesn't tell it. */
  coverage?: RecipeCoverage,
): EventPurchases {
  const goods = reply.rows ?? (listed.length ? listed : (reply.items ?? []))
  const known = reply.coverage ?? coverage
  const { noRecipe } = reply
  return {
    rows: goods.map((one) => readGoods(one, names)).sort(byUrgency),
    coverage: known,
    complete:
      noRecipe === undefined
        ? !!reply.coverage?.total && reply.coverage.with === reply.coverage.total
        : noRecipe === 0 && !isUncounted(known),
    skipped: reply.skipped,
  }
}
