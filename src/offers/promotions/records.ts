export type PromotionScope = 'item' | 'category' | 'order' | 'delivery'

export type PromotionBenefit =
  'percent' | 'amount' | 'fixed_price' | 'second_cheaper' | 'free_item' | 'free_delivery'

/** "dine_in" is the table and the counter, "takeout" whatever guests fetch themselves. */
export type PromotionChannel = 'dine_in' | 'takeout' | 'delivery'

/** What an owner writes into a promotion. It is always sent whole. */
export interface PromotionInput {
  name: string
  scope: PromotionScope
  /** Dishes or categories; empty for the whole order and for the delivery. */
  scopeIds: string[]
  benefit: PromotionBenefit
  /** Percent or money, by the benefit; without a meaning for what is free. */
  value: number
  /** "receipt": whoever holds a personal coupon that was printed on a receipt. */
  eligibility: 'all' | 'code' | 'receipt'
  codes: string[]
  /** Each receipt carries a coupon of its own. */
  receiptMode: 'coupon' | null
  /** Only for what guests order on their own phones. */
  appOnly: boolean
  /** Counted from the day after the receipt. */
  receiptValidDays: number | null
  receiptDailyCap: number | null
  receiptMinTotal: number | null
  receiptNonAppOnly: boolean
  codesSingleUse: boolean
  /** Empty is every channel. */
  channels: PromotionChannel[]
  /** Alcohol doesn't count towards it. */
  minTotal: number | null
  /** Pieces in scope; for a gift those that earn it. */
  minQty: number | null
  giftItemId: string | null
  /** Any dish of it, up to `giftMaxPrice`, where no dish is named. */
  giftCategoryId: string | null
  giftMaxPrice: number | null
  giftQty: number
  /** Once more for every complete set. */
  giftRepeat: boolean
  /** YYYY-MM-DD, both days included. */
  dateFrom: string | null
  dateTo: string | null
  /** "0,2,4" is Monday, Wednesday and Friday; empty is every day. */
  weekdays: string | null
  /** HH:MM; a start later than the end runs past midnight. */
  hourFrom: string | null
  hourTo: string | null
  maxUses: number | null
  maxAmount: number | null
  /** Only where a percentage is taken off the whole order. */
  maxDiscountPerUse: number | null
  excludeItemIds: string[]
  isActive: boolean
  description: string | null
  notifyFavorites: boolean
}

export interface Promotion extends Omit<PromotionInput, 'codes'> {
  id: string
  codes: { code: string }[]
  /** When the guests who like the venue were told of it, and how many. */
  notifiedAt: string | null
  notifiedCount: number | null
  usesCount: number
  amountUsed: number
}

/** A dish that is sold below the cost of what goes into it. */
export interface PromotionCostWarning {
  menuItemId: string
  name: string
  priceAfter: number
  cost: number
}

export interface SavedPromotion {
  id: string
  warnings: PromotionCostWarning[]
}
