/** The menu's settings on paper, to be checked with a pencil. */
export interface MenuPrintParameters {
  venueName: string
  takeoutEnabled: boolean
  /** Sales are rung up on a separate till, by number. */
  pluMode: boolean
  categories: {
    name: string
    vatCode: string | null
    takeoutEnabled: boolean
    portionsEnabled: boolean
    packaging: { name: string; qty: number } | null
    items: MenuPrintItem[]
  }[]
}

/** A dish with what holds for it; `vatOwn` and `takeoutOwn` say that it isn't its category's. */
export interface MenuPrintItem {
  name: string
  resale: boolean
  shortName: string | null
  price: number
  vatCode: string | null
  vatOwn: boolean
  station: string | null
  prepTimeMinutes: number | null
  batch: boolean
  stockMonitored: boolean
  available: boolean
  takeout: boolean
  takeoutOwn: boolean
  excludeFromPromotions: boolean
  minOrderQty: number | null
  fiscalCode: string | null
  hasRecipe: boolean
  hasPhoto: boolean
  allergens: string[]
}

/** Everything that guests are asked. */
export interface MenuPrintOptions {
  venueName: string
  categories: {
    name: string
    shared: MenuPrintGroup[]
    items: { name: string; groups: MenuPrintGroup[] }[]
  }[]
  without: { name: string; category: string }[]
}

export interface MenuPrintGroup {
  name: string
  required: boolean
  maxSelect: number | null
  options: {
    name: string
    priceDelta: number
    /** Of a portion size: scales price and recipe. */
    factor: number | null
    isDefault: boolean
    isActive: boolean
    /** A dish of a set menu. */
    isSet: boolean
  }[]
}
