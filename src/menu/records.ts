/** The menu as one channel sells it, in the order of the card. */
export type MenuBoard = MenuBoardCategory[]

export interface MenuBoardCategory {
  id: string
  name: string
  /** Its dishes are composed step by step, one step for each option group. */
  configurable: boolean
  items: MenuBoardItem[]
}

export interface MenuBoardItem {
  id: string
  name: string
  /** One or two words, for tickets and buttons. */
  shortName?: string
  /** The regular price; promotions reach an order through the server's quote. */
  price: number
  description?: string
  allergens?: string[]
  /** vege, vegan, spicy, gluten_free, lactose_free, or words of the owner's own. */
  tags?: string[]
  hasPhoto: boolean
  isAlcohol: boolean
  /** Off sale, though it stays on the card. */
  isAvailable: boolean
  /** Portions that are free to sell: 0 is sold out, null unlimited. */
  portions: number | null
  /** Portions kept for a buffet group, on top of the free ones. */
  reservedForBuffet?: number
  /** What the box for one portion costs. */
  packagingPrice?: number
  /** The portions that its recipe makes, above one. */
  recipeYield?: number
  engClass?: MenuClass
  promo?: MenuItemPromo
  portionSizes?: PortionSize[]
  optionGroups?: OptionGroup[]
}

/** How a dish does in the venue's statistics: loved or not, and earning well or not. */
export type MenuClass = 'star' | 'plow' | 'puzzle' | 'dog'

export interface MenuItemPromo {
  kind: 'percent' | 'amount' | 'fixed_price' | 'second_cheaper'
  value: number
  promoPrice?: number
  minQty?: number
  /** Shown as it comes, such as "18:00". */
  endsAt?: string
  /** YYYY-MM-DD */
  endsDate?: string
  /** The lowest price of the 30 days before the reduction. */
  lowest30?: number
}

export interface PortionSize {
  name: string
  /** Multiplies the price; 1 is the standard portion. */
  factor: number
  isDefault: boolean
}

/** A question that is asked when a dish is ordered. */
export interface OptionGroup {
  id: string
  name: string
  selectionType: 'single' | 'multi'
  /** In a composition a pick leaves that ingredient out of the dish. */
  kind?: 'choice' | 'composition'
  required: boolean
  minSelect?: number
  maxSelect?: number
  /** How many of the picked extras the price includes: the dearest ones. */
  freeCount?: number
  /** Carries the portion sizes, which are chosen elsewhere. */
  isPortion?: boolean
  options: MenuOption[]
}

export interface MenuOption {
  id: string
  name: string
  /** Added to the dish's price; may be negative. */
  priceDelta: number
  /** The dish's whole price with this option, in place of its own. */
  price?: number
  isDefault: boolean
  /** In a set menu: the dish that this option stands for. */
  menuItemRefId?: string
  removesIngredientId?: string
  /** There is a picture of it. */
  photo?: boolean
}

/** Dishes given free to whoever orders enough of others. */
export interface PromoOffer {
  id: string
  name: string
  /** The dishes that count. */
  scopeItemIds: string[]
  giftItemIds: string[]
  /** Portions in scope that earn the gift. */
  minQty: number
  giftQty: number
  /** Least value of everything ordered but alcohol. */
  minTotal?: number
}
