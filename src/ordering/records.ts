/** A line of the waiter's draft, not yet sent. */
export interface DraftLine {
  /** From `nextLineUid`; unique as long as the page lives. */
  uid: number
  menuItemId: string
  qty: number
  /** Defaults first, then picks in their order. */
  optionIds: string[]
  /** 1 is the standard portion. */
  portionFactor: number
  /** 0: prepare at once. */
  delayMinutes: number
  note: string
}

/** A line as the server takes it. What says nothing is left out. */
export interface OrderLineInput {
  menuItemId: string
  qty: number
  optionIds?: string[]
  portionFactor?: number
  note?: string
  delayMinutes?: number
  billNo?: number
}

/** What comes with `ORDER_ITEM_GONE`: nothing was ordered, because there isn't enough of these. */
export interface MissingDishes {
  names: string[]
  dishes: MissingDish[]
}

export interface MissingDish {
  menuItemId: string
  name: string
  /** So many can still be ordered; 0 when it is gone. */
  left: number
}

/** The server's price of a list of lines. */
export interface Quote {
  /** What the whole list costs after discounts, with its fees. */
  total: number
  /** One for each line sent, in the same order. */
  lines: QuoteLine[]
  discounts: QuoteDiscount[]
  /** The rest comes with a sale at the counter only. */
  packagingTotal?: number
  bagFee?: number
  /** False when neither the kitchen nor the bar has anything to do. */
  toKitchen?: boolean
  /** False when the coupon that was sent takes nothing off. */
  couponApplied?: boolean
}

export interface QuoteLine {
  /** Of the whole line. */
  discount: number
  /** The discount belongs to this line alone, not to the whole order. */
  lineLevel: boolean
  qty: number
}

export interface QuoteDiscount {
  /** The promotion, staff discount or reward behind it. */
  promotionId: string
  /** "staff", "stamps" (a full loyalty card), or the promotion's own kind. */
  kind: string
  name: string
  amount: number
  lineLevel: boolean
}
