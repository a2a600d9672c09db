import type { SalesChannel } from '../../core/session/channels'
import type { MenuOption as SoldOption, OptionGroup as SoldGroup } from '../records'
import type { ChannelOverrides } from '../salesChannels'

/** The menu as its editors read and write it; order taking reads the board that is made from it. */
export interface MenuCategory {
  id: string
  name: string
  /** For all dishes without a code of their own. */
  vatCode: string | null
  /** Where its dishes aren't sold unless one of them says otherwise. */
  channelsOff: SalesChannel[]
  /** Sold in half and double portions too. */
  portionsEnabled: boolean
  /** Its dishes are composed step by step, one step for each option group. */
  configurable: boolean
  sortOrder: number
  items: MenuItem[]
}

export interface MenuItem extends MenuItemFields {
  id: string
  /** Goes back with a full update, so that nobody overwrites what another has just saved. */
  editVersion: number
  hasPhoto: boolean
  /** It has option groups of its own. */
  hasOptions: boolean
  /** A set menu, with a dialog of its own. */
  isSet: boolean
}

interface MenuItemFields {
  categoryId: string
  name: string
  /** One or two words, for the kitchen's tickets. */
  shortName: string | null
  price: number
  description: string | null
  /** Null: nobody has said yet. */
  prepTimeMinutes: number | null
  prepStationId: string | null
  isAvailable: boolean
  /** Sold in one size although its category has several. */
  portionsDisabled: boolean
  allergens: string[] | null
  /** Those of the catalogue, or words of the owner's own. */
  tags: string[] | null
  /** The stock card that it is sold straight from, without a recipe: a bottle of beer. */
  productId: string | null
  vatCode: string | null
  channelOverrides: ChannelOverrides | null
  isAlcohol: boolean
  recommendBoost: RecommendBoost
  /** The least that guests may order to take away, from 2 on. */
  minOrderQty: number | null
  prepMode: PrepMode
  excludeFromPromotions: boolean
}

/** How strongly waiters' hints recommend a dish. */
export type RecommendBoost = 'auto' | 'more' | 'never'

/** "batch": cooked ahead in a pot, whose portions the sales then count down. */
export type PrepMode = 'to_order' | 'batch'

/** What the item form sends. An empty text clears a field, and so does a smallest quantity of 0. */
export type MenuItemInput = Partial<MenuItemFields> & { editVersion?: number }

export interface VatRate {
  code: string
  /** Percent. */
  pct: number
}

/** A question asked with a dish or with every dish of a category, as its editor keeps it. */
export interface OptionGroup extends Omit<SoldGroup, 'required' | 'options'> {
  required?: boolean
  /** A dish has it from its category. */
  fromCategoryId?: string | null
  options: MenuOption[]
}

export interface MenuOption extends Omit<SoldOption, 'photo'> {
  /** Switched off, it stays stored but isn't offered. */
  isActive: boolean
  photoId?: string | null
  photoThumb?: string | null
  ingredients?: OptionIngredient[]
}

/** What an answer adds to the goods that the dish takes, or, below 0, leaves out of them. */
interface OptionIngredient {
  ingredientId: string
  /** In the ingredient's unit. */
  quantity: number
}

/** The same without the ids that the server gives. */
export type OptionGroupInput = Omit<OptionGroup, 'id' | 'fromCategoryId' | 'options'> & {
  options: OptionInput[]
}

type OptionInput = Omit<MenuOption, 'id' | 'menuItemRefId' | 'photoThumb' | 'isDefault'> & {
  isDefault?: boolean
}

/** Several dishes for one price; in each slot the guest chooses one. */
export interface MenuSet {
  name: string
  price: number
  categoryId: string
  slots: MenuSetSlot[]
}

export interface MenuSetSlot {
  name: string
  choices: { menuItemId: string; surcharge?: number }[]
}

/** A good that dishes are packed in. */
export interface PackagingOption {
  id: string
  name: string
  unit: string
  /** Holds a whole order. */
  bag: boolean
}

export interface PackagingLink {
  productId: string
  /** Pieces for one dish. */
  qty: number
}

/** The packaging of each category that has any. */
export type CategoryPackaging = Record<string, (PackagingLink & { name: string })[]>

/** The dishes that are packed otherwise than their category; an empty list is packed in nothing. */
export type ItemPackaging = Record<string, PackagingLink[]>

/** The one field that a manager corrects. */
export type MenuItemAdjust = { isAvailable: boolean } | { price: number } | { fiscalCode: string }
