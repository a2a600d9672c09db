import type { BaseUnit } from '../../recipes/records'

/** How many portions of a dish the stock allows, and what limits them. */
export interface MenuAvailability {
  menuItemId: string
  name: string
  isAvailable: boolean
  portions: number | null
  /** Those that remain once the orders in progress are served. */
  sellable?: number | null
  potPortions?: number
  limiting: {
    /** The dish's own id when its pot is the limit. */
    ingredientId: string
    name: string
    unit: BaseUnit | 'porcja'
    available: number
    perPortion: number
  } | null
}
