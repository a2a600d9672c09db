import type { BaseUnit } from '../../recipes/records'

/** What goes into one guest's portion of a dish, as the assistant guesses it. */
export interface BuffetRecipeProposal {
  itemId: string
  itemName?: string
  lines: BuffetRecipeProposalLine[]
}

export interface BuffetRecipeProposalLine {
  /** None is an ingredient that the venue doesn't have yet. */
  ingredientId?: string | null
  name?: string
  qty?: number
  /** The same, from servers that write it out. */
  quantity?: number
  unit?: string
  /** Nobody can order it: it has no stock card. */
  noCard?: boolean
  /** The venue makes it itself. */
  semi?: boolean
}

/** A recipe as somebody has put it right. */
export interface BuffetRecipeInput {
  itemId: string
  lines: {
    /** Null creates an ingredient of this name. */
    ingredientId: string | null
    name: string
    qty: number
    unit: BaseUnit
    noCard: boolean
    semi: boolean
  }[]
}

/** Names what it counts, or only says how many there are. */
type Counted = readonly unknown[] | number

export interface BuffetRecipeApplyResult {
  saved?: number
  createdIngredients?: Counted
  /** Dishes that had a recipe already, or none of whose lines could be stored. */
  skipped?: number
  /** Lines whose unit isn't the ingredient's. */
  skippedLines?: number
  noCardLines?: Counted
  semiLines?: Counted
}
