import type { OrderLineInput } from '../../ordering/records'
import type { PluSheetLine } from '../../payment/pluRows'
import type { StaffDiscountOffer } from '../../payment/discounts/records'

/** One line of what a guest buys at the till. */
export interface BagLine {
  /** Unique in the bag. */
  uid: number
  menuItemId: string
  name: string
  qty: number
  optionIds: string[]
  optionNames: string[]
  /** 1 is the standard portion. */
  portionFactor: number
  portionName?: string
  note: string
  /** Before discounts, which come with the quote. */
  unitPrice: number
  /** What the box for one unit costs. */
  packaging?: number
}

/** "aggregator": typed in from a platform where the guest ordered and paid. */
export type ServeMode = 'here' | 'togo' | 'aggregator'

export type PaidMethod = 'cash' | 'card'

/** A discount that somebody gave on a line of the bag. */
export interface LineStaffDiscount extends Pick<
  StaffDiscountOffer,
  'id' | 'name' | 'benefit' | 'value'
> {
  /** Units that it covers. */
  qty: number
}

export interface SentStaffDiscount {
  promotionId: string
  /** Place of its line among those sent; without it, the whole bill. */
  line?: number
  qty?: number
}

export interface CounterSale {
  serveMode: 'here' | 'togo'
  lines: OrderLineInput[]
  paidMethod?: PaidMethod
  couponCode?: string
  staffDiscounts?: SentStaffDiscount[]
  pagerNo?: number
  /** What the guest was told; at any other price nothing is sold. */
  expectedTotal: number
}

export interface CounterSaleReply {
  sessionId: string
  number: string
  /** All that the guest pays, with packaging and bag. */
  orderTotal: number
  couponApplied?: boolean
  staffDiscountSkipped?: boolean
  lines?: PluSheetLine[]
}

export interface ExternalOrder {
  provider: string
  lines: OrderLineInput[]
  /** The order's number at the platform. */
  externalId: string
  /** Only where it may be either. */
  courier?: 'theirs' | 'ours'
  addressLine?: string
  addressCity?: string
  addressNote?: string
  contactPhone?: string
  contactName?: string
}

export interface ExternalOrderReply {
  sessionId: string
  pickupCode: string
  orderTotal?: number
  deliveryFee?: number
  bagFee?: number
  warnings?: {
    outOfRange?: boolean
    noCourier?: boolean
    /** Dishes whose ingredients may run out. */
    stockShort?: string[]
  }
}

/** What the till shows of the last sale until the next one. */
export interface LastSale {
  sessionId: string
  number: string
  /** The number is that of a pager. */
  pager: boolean
  total: number
  method?: PaidMethod
  provider?: string
}
