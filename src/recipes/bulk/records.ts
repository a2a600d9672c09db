import type { PackageUnit } from '../../stock/units'
import type { BaseUnit } from '../records'

/** All ingredients of a venue at once, as far as whoever asks may work on them. */
export interface IngredientBulkBoard {
  dimensions: IngredientBulkTab[]
  groups: AllergenGroup[]
  canAllergens: boolean
  /** The assistant may propose allergens. */
  aiAllowed: boolean
  stock: UnstockedIngredient[]
  /** Stock cards that feed no ingredient yet. */
  freeCards: FreeCard[]
  /** Ingredients that another one may become part of. */
  mergeTargets: { id: string; name: string; unit: BaseUnit }[]
  canMerge: boolean
}

export type IngredientBulkTab = 'allergens' | 'stock'

export interface AllergenGroup {
  /** Of the category. */
  slug: string
  /** What the venue makes itself. */
  isSemi: boolean
  items: IngredientAllergenRow[]
}

export interface IngredientAllergenRow {
  id: string
  name: string
  unit: BaseUnit
  /** Its own. */
  allergens: string[]
  /** Those of what it is made of. */
  inherited: string[]
  /** Somebody has looked at them: none then means that there are none. */
  allergensChecked: boolean
}

export interface FreeCard {
  id: string
  name: string
  unit: PackageUnit
}

/** An ingredient of recipes that no stock card feeds: it is never bought, and never runs out. */
export interface UnstockedIngredient {
  id: string
  name: string
  unit: BaseUnit
  /** How many of each use it. */
  usedIn: { dishes: number; buffet: number; semis: number; options: number }
  /** `perUnit`: what one unit of the card holds of the ingredient, where that is known. */
  linkOptions: (FreeCard & { perUnit?: number })[]
  /** Those that look like the same. */
  mergeOptions: { id: string; name: string }[]
  mergeable?: boolean
}

export interface AllergenAnswer {
  ingredientId: string
  allergens: string[]
}

/** What becomes of an ingredient without stock. */
export type StockAnswer = { ingredientId: string } & (
  | { action: 'card' }
  | { action: 'link'; productId: string; ingredientPerUnit?: number }
  | { action: 'merge'; targetId: string }
)

export interface StockAnswerReply {
  board: IngredientBulkBoard
  /** How many ingredients are settled. */
  done: number
  /** `reason`: a code. */
  skipped: { ingredientId: string; reason: string }[]
}

export interface AllergenProposal {
  suggestions: AllergenAnswer[]
  note?: string
}
