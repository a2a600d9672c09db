/** What recipes count in. */
export type BaseUnit = 'g' | 'ml' | 'pcs'

/** Anything that a recipe can use. All its quantities are in its own unit. */
export interface Ingredient {
  id: string
  name: string
  unit: BaseUnit
  categorySlug: string | null
  /** Made in the venue from a recipe of its own; it never has a stock card. */
  isSemiFinished: boolean
  /** Dishes inherit them through their recipes. */
  allergens: string[]
  /** What one run of a semi-finished product's recipe makes. */
  batchYield: number | null
  /** Below it the ingredient is to be bought; 0 is none. */
  minQuantity: number
  /** How far a purchase refills; 0 or null is only up to the minimum. */
  parQuantity: number | null
  /** On hand, reckoned from its stock cards. */
  stockQuantity: number
  /** Whose it is; without it the category decides. */
  station?: StationDomain
}

export type StationDomain = 'kitchen' | 'bar' | 'both'

export interface IngredientInput {
  name?: string
  unit?: BaseUnit
  categorySlug?: string
  isSemiFinished?: boolean
  allergens?: string[]
  minQuantity?: number
  parQuantity?: number
}

/** Ready ingredients from which a venue picks whole sets. */
export interface IngredientCatalogue {
  /** Slugs, in the order of the lists. */
  categories: string[]
  items: CatalogueIngredient[]
  /** A category that is missing belongs to both. */
  categoryDomains: Record<string, StationDomain>
}

export interface CatalogueIngredient {
  slug: string
  name: string
  /** The name it gets in the venue's own language, when that is another. */
  venueName?: string
  unit: BaseUnit
  categorySlug?: string
}

export interface RecipeLine {
  id: string
  ingredientId: string
  name: string
  unit: BaseUnit
  /** For all portions of the yield together. */
  quantity: number
  isSemiFinished: boolean
}

export interface RecipeLineInput {
  ingredientId: string
  quantity: number
}

export interface Recipe {
  lines: RecipeLine[]
  /** The portions, or the amount of a semi-finished product, that the quantities make. */
  recipeYield: number | null
  editVersion: number
}

export interface RecipeInput {
  lines: RecipeLineInput[]
  recipeYield?: number | null
  editVersion?: number
}

/** How many portions the stock allows, and what runs out first. */
export interface RecipePortions {
  portions: number | null
  limiting: { name: string; available: number; unit: BaseUnit } | null
}

/** An earlier state of a dish's recipe. */
export interface RecipeHistoryEntry {
  id: string
  at: string
  /** How many lines it had. */
  lines: number
  recipeYield: number | null
  by: string | null
}

/** Whether the stations may change recipes; the owner always may. */
export interface RecipeAccess {
  kitchenCanEdit: boolean
  barCanEdit: boolean
}

type BookLine = Pick<RecipeLine, 'name' | 'quantity' | 'unit'>

export interface RecipeBook {
  categories: {
    id: string
    name: string
    /** `isResale`: sold as bought, so it takes no recipe. */
    items: { id: string; name: string; isResale: boolean; lines: BookLine[] }[]
  }[]
  semis: { name: string; unit: BaseUnit; batchYield: number | null; lines: BookLine[] }[]
}

/** A stock card that feeds an ingredient. */
export interface IngredientSource {
  id: string
  name: string
  /** The card's own unit. */
  unit: string
  /** What one unit of the card holds of the ingredient; null counts as nothing. */
  ingredientPerUnit: number | null
  quantity: number
  /** The same stock in the ingredient's unit. */
  onHand: number
}

/** A stock card that no ingredient has yet. */
export interface FreeStockCard {
  id: string
  name: string
  unit: string
  /** What one unit holds, where that is known already. */
  perUnit: number | null
}

/** A recipe said in ordinary words. */
export interface RecipeEstimateInput {
  ownerType: 'dish' | 'ingredient'
  ownerId: string
  text: string
  /** "edit": only what changes in the recipe that is there. */
  mode: 'new' | 'edit'
  currentLines?: RecipeLineInput[]
  currentYield?: number | null
}

export interface RecipeEstimate {
  lines: RecipeEstimateLine[]
  recipeYield: number | null
  /** What was understood. */
  note: string
}

export interface RecipeEstimateLine {
  /** Null when the library has nothing of that name. */
  ingredientId: string | null
  /** As it was said. */
  name: string
  unit: BaseUnit
  quantity: number
  /** Nobody said how much. */
  guessed: boolean
}

/** Semi-finished products that the venue could make ahead. */
export interface GeneratedBases {
  bases: BaseProposal[]
  note: string
}

export interface BaseProposal {
  name: string
  unit: BaseUnit
  batchYield?: number | null
  /** What it is good for. */
  usedFor?: string
  lines: BaseProposalLine[]
}

export interface BaseProposalLine {
  ingredientId?: string
  /** The place of another proposed base that it takes. */
  baseIndex?: number
  name: string
  quantity: number | null
  unit: BaseUnit
  guessed?: boolean
}

/** Recipes for the dishes of a category that have none. */
export interface GeneratedDishes {
  category: string
  dishes: DishProposal[]
  /** Looks as if it were sold the way it was bought. */
  resale: { menuItemId: string; name: string }[]
  /** Dishes that nothing could be said of. */
  silent: number
}

export interface DishProposal {
  menuItemId: string
  name: string
  lines: (RecipeEstimateLine & { isSemiFinished: boolean })[]
}
