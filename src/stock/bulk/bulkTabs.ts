import type { LabelKey } from '@/core/i18n/labels'
import type {
  StockBulkDimension,
  StockBulkGroup,
  StockBulkItem,
  StockCardAnswer,
  StockGroupAnswer,
} from './records'

/** What each tab asks. */
export const stockBulkTabs: Record<
  StockBulkDimension,
  { label: LabelKey; hint: LabelKey; help?: LabelKey }
> = {
  min: { label: 'SBULK_TAB_MIN', hint: 'SBULK_HINT_MIN', help: 'SBULK_ING_MIN_HELP' },
  pack: { label: 'SBULK_TAB_PACK', hint: 'SBULK_HINT_PACK', help: 'SBULK_PACK_AI_HINT' },
  supplier: { label: 'SBULK_TAB_SUPPLIER', hint: 'SBULK_HINT_SUPPLIER' },
  place: { label: 'SBULK_TAB_PLACE', hint: 'SBULK_HINT_PLACE' },
  link: { label: 'SBULK_TAB_LINK', hint: 'SBULK_HINT_LINK' },
  weight: { label: 'SBULK_TAB_WEIGHT', hint: 'SBULK_HINT_WEIGHT', help: 'SBULK_WEIGHT_AI_HINT' },
  price: { label: 'SBULK_TAB_PRICE', hint: 'SBULK_HINT_PRICE', help: 'SBULK_PRICE_AI_HINT' },
}

export function isStockBulkTab(value: unknown): value is StockBulkDimension {
  return typeof value === 'string' && value in stockBulkTabs
}

/** A card as it will be once everything is saved; without an answer, it is the stored one. */
export function answeredCard(item: StockBulkItem, answer: StockCardAnswer = {}) {
  const { decidedNone = item.ingredientDecided, unitPrice, ...fields } = answer
  return {
    ...item,
    ...fields,
    ingredientDecided: decidedNone,
    /** A link that isn't saved yet tells nothing of what a unit holds. */
    storedIngredientId: item.ingredientId,
    price: unitPrice === undefined ? storedPrice(item) : unitPrice,
  }
}

export type AnsweredCard = ReturnType<typeof answeredCard>

function storedPrice({ priceLegacy, unitPrice, grossPrice }: StockBulkItem): number | null {
  return priceLegacy ? unitPrice : (grossPrice ?? unitPrice)
}

/** Whether a card has what the tab asks for. */
export function isCardFilled(
  tab: StockBulkDimension,
  card: AnsweredCard,
  groupSupplierId: string | null,
): boolean {
  switch (tab) {
    case 'min':
      return (card.minQuantity ?? 0) > 0
    case 'pack':
      return (card.packSize ?? 1) > 1
    case 'supplier':
      return !!(card.supplierId || groupSupplierId)
    case 'place':
      return !!card.warehouseId
    case 'link':
      return card.linkKind !== 'unlinked' || !!card.ingredientId || card.ingredientDecided
    case 'weight':
      return !card.storedIngredientId || (card.ingredientPerUnit ?? 0) > 0
    case 'price':
      return card.price !== null
  }
}

/** A field that a group's answer may fill, because nobody has said anything else. */
export function isFieldEmpty(field: keyof StockGroupAnswer, card: AnsweredCard): boolean {
  if (field === 'packSize') return (card.packSize ?? 1) <= 1
  return !card[field]
}

interface Filters {
  tab: StockBulkDimension
  onlyMissing: boolean
  onlyZero: boolean
  /** The card that is being filled in stays under the finger. */
  lastEdited: string | null
}

/** The cards that the tab lists of a group. */
export function listedCards(
  { items }: StockBulkGroup,
  { tab, onlyMissing, onlyZero, lastEdited }: Filters,
  isFilled: (item: StockBulkItem) => boolean,
): StockBulkItem[] {
  if (tab !== 'link' && !onlyMissing) return items
  return items.filter((item) => {
    const isAsked = tab !== 'link' || (item.linkKind && (!onlyZero || item.quantity <= 0))
    return isAsked && (!onlyMissing || !isFilled(item) || item.id === lastEdited)
  })
}
