/** What a guest's coupon or reward is worth, before anything is taken off. */
export interface CouponPreview {
  name: string
  benefit: 'percent' | 'amount' | 'free_item'
  /** Percent, or an amount in major units. */
  value: number
  /** The coupon takes off no more than this. */
  maxDiscount?: number
  /** "stamps": the reward for a full loyalty card. */
  sourceKind: 'stamps' | 'promotion'
  /** The dish that is free. */
  giftItemName?: string
}

/** What a coupon or code took off a bill. */
export interface AppliedDiscount {
  discount: number
  orderTotal: number
}

export interface PromoCodeResult extends AppliedDiscount {
  /** The same code was there before. */
  already: boolean
}

/** A discount that the owner lets this person give. */
export interface StaffDiscountOffer {
  id: string
  name: string
  description?: string
  benefit: 'percent' | 'amount'
  /** Percent, or an amount in major units. */
  value: number
  /** "order" is the whole bill; any other scope is one line. */
  scope: 'order' | 'item' | 'category'
}

export interface StaffDiscountOffers {
  discounts: StaffDiscountOffer[]
  /** Label of the reason why nothing may be given now. */
  refusal?: string
}
