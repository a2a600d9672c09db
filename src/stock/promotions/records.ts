/** The grocery chains in which the venue looks for promotions. */
export interface PromoConfig {
  networks: string[]
  /** It wants none of them. */
  optedOut: boolean
}

export interface PromoNetwork {
  /** By which the settings name it, too. */
  name: string
  activePromoCount: number
}

/** What the chains offer for one name on the shopping list. */
export interface PromoMatch {
  /** As it was sent. */
  skladnik: string
  matched: boolean
  promotions: RetailPromotion[]
}

export interface RetailPromotion {
  id: string
  rawName: string
  brand?: string | null
  network: string
  priceCurrent: number | null
  priceBefore: number | null
  /** Percent; some chains write it with a minus. */
  discountPct: number | null
  currency: string
  unitSize?: string | null
  /** Begins with YYYY-MM-DD, or is a text of the chain's own. */
  validTo?: string | null
  imageUrl?: string | null
  nutriScore?: string | null
}
