/** A packaging product that guests can be charged for. */
export interface PackagingPrice {
  productId: string
  name: string
  /** Gross, for one piece; without one it isn't charged. */
  guestPrice?: number | null
  /** The bag of a whole order. */
  bag: boolean
  /** The menu's categories that use it, and how many pieces for one dish. */
  categories: { name: string; qty: number }[]
}

export interface PackagingPriceList {
  items: PackagingPrice[]
  /** Why nothing can be charged: "plu" for a venue with a till of its own, else its printer. */
  blocked?: string | null
}
