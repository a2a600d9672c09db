import type { StaffDiscountOffer } from '../../payment/discounts/records.ts'

/** Who may be allowed to give a discount, beside the owner. */
export const discountGivers = ['manager', 'waiter', 'bar', 'kitchen'] as const
export type DiscountGiver = (typeof discountGivers)[number]

/** A discount that staff may give by their own decision, as its editor sends it: always whole. */
export interface StaffDiscountInput extends Pick<
  StaffDiscountOffer,
  'name' | 'benefit' | 'value' | 'scope'
> {
  /** For scope "category" only. */
  categoryIds: string[]
  /** Nobody: the owner alone gives it. */
  roles: DiscountGiver[]
  /** First and last day, YYYY-MM-DD; null leaves that side open. */
  dateFrom: string | null
  dateTo: string | null
  isActive: boolean
  /** For whom and why: read by waiters, and by guests where they see it. */
  description: string | null
  showToGuests: boolean
  notifyFavorites: boolean
}

export interface StaffDiscount extends StaffDiscountInput {
  id: string
  /** When the guests who keep the venue among their favourites heard of it, and how many. */
  notifiedAt: string | null
  notifiedCount: number | null
  usesCount: number
  /** All that it has taken off bills. */
  amountUsed: number
}
