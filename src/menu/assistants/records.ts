import type { Station } from '../../station/records'
import type { PackagingLink } from '../editor/records'

/** The assistants of the menu editor. */
export type MenuAssistant = 'packaging' | 'descriptions' | 'times' | 'stations'

/** What orders to take away go out in, as the assistant reads it off the card. */
export interface PackagingAiResult {
  products: PackagingAiProduct[]
  /** What goes out with one dish of a category. */
  groups: PackagingAiGroup[]
  /** Holds a whole order. */
  bag: PackagingAiItem | null
  note: string
}

export interface PackagingAiProduct {
  /** Of a card that the venue keeps; without one it will be made. */
  productId?: string | null
  name: string
  unit: string
  usedFor?: string
}

export interface PackagingAiGroup {
  categoryId: string
  category: string
  items: PackagingAiItem[]
  why?: string
}

export interface PackagingAiItem extends Pick<PackagingLink, 'qty'> {
  /** Its place among the products of the same list. */
  productIndex: number
}

/** What the owner left of a proposal. */
export interface PackagingAiInput {
  products: Pick<PackagingAiProduct, 'productId' | 'name' | 'unit'>[]
  groups: Pick<PackagingAiGroup, 'categoryId' | 'items'>[]
  bag?: PackagingAiItem
}

export interface PackagingAiReply {
  created: { id: string; name: string }[]
  /** How many categories are packed now. */
  linked: number
}

export interface DescriptionAiResult {
  proposals: DescriptionProposal[]
  /** Without a description, and nothing is known from which one could be written. */
  missing: DescriptionMissingItem[]
  /** How many dishes had none. */
  checked: number
  note: string
}

interface DescribedItem {
  itemId: string
  name: string
  category: string
}

export interface DescriptionProposal extends DescribedItem {
  description: string
}

export interface DescriptionMissingItem extends DescribedItem {
  why?: string
}

export interface DescriptionInput {
  itemId: string
  description: string
}

export interface PrepTimeSuggestion {
  itemId: string
  name: string
  categoryName: string
  currentMinutes: number | null
  suggestedMinutes: number
}

/** Who makes the dishes of one category that nobody makes yet. */
export interface StationProposal {
  categoryId: string
  categoryName: string
  menuItemIds: string[]
  /** A few of their names. */
  sample: string[]
  stationId: string
}

export interface StationProposals {
  proposals: StationProposal[]
  stations: Pick<Station, 'id' | 'name' | 'kind'>[]
}
