import { groupBy } from '@/core/groupBy'
import { foldPolishText } from '@/core/i18n/foldPolishText'
import type { Labels } from '@/core/i18n/labels'
import { isCardAlarm, stockCategoryLabel } from '../cardState'
import type { ProductMeta, StockProduct } from '../records'

export type Grouping = 'category' | 'location'

export interface CardGroup {
  key: string
  label: string
  cards: readonly StockProduct[]
  /** Somebody has to look at one of its goods today. */
  isAlarm: boolean
}

/** The cards that hold the text in whatever people know a good by, its barcode and supplier too. */
export function searchCards(cards: readonly StockProduct[], search: string) {
  const wanted = foldPolishText(search.trim())
  if (!wanted) return cards
  return cards.filter((card) => {
    const { name, receiptName, barcode, ingredientName, supplier, supplierName } = card
    const texts = [name, receiptName, barcode, ingredientName, supplier, supplierName]
    return foldPolishText(texts.filter(Boolean).join(' ')).includes(wanted)
  })
}

interface Grouped {
  by: Grouping
  /** In the venue's order. */
  warehouses: ProductMeta['warehouses']
  labels: Labels
  now: number
}

/** What expires or runs out stands first in its group. */
export function groupCards(
  cards: readonly StockProduct[],
  { by, warehouses, labels, now }: Grouped,
): CardGroup[] {
  const groups = groupBy(
    cards,
    (card) => (by === 'category' ? card.categorySlug : card.warehouseId) ?? '',
  )
  const isAlarm = (card: StockProduct) => isCardAlarm(card, now)
  const list = [...groups].map(([key, members]): CardGroup => {
    const label =
      by === 'category'
        ? stockCategoryLabel(labels, key)
        : (key && members[0]?.warehouseName) || labels.PROD_NO_LOCATION
    const urgent = members.filter(isAlarm)
    const others = members.filter((card) => !isAlarm(card))
    return { key, label, cards: [...urgent, ...others], isAlarm: urgent.length > 0 }
  })
  if (by === 'category') return list

  const places = warehouses.map(({ id }) => id)
  const rank = ({ key }: CardGroup) => {
    if (!key) return places.length + 1
    const place = places.indexOf(key)
    return place < 0 ? places.length : place
  }
  return list.sort((a, b) => rank(a) - rank(b))
}
