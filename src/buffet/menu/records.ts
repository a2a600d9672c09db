import type { BaseUnit } from '../../recipes/records'
import type { ShoppingEntry } from '../../stock/shopping/records'

export type BuffetKind = 'breakfast' | 'lunch' | 'dinner' | 'event'

/** "plated": the kitchen plates dishes of the restaurant's card, and a waiter serves them. */
export type BuffetStyle = 'self_service' | 'plated'

/** A meal that the buffet serves, or a template for catering events, with dishes of its own. */
export interface BuffetService {
  id: string
  kind: BuffetKind
  style: BuffetStyle
  name: string
  /** "1,2,0": Monday, Tuesday and Sunday. Null is every day. */
  weekdays: string | null
  /** "HH:MM"; templates of events have no hours. */
  startTime: string | null
  endTime: string | null
  /** The guests for whom it is laid out. */
  baselineCovers: number
  active: boolean
  itemCount: number
  recipeCoverage: RecipeCoverage
}

export interface BuffetServiceInput {
  kind?: BuffetKind
  style?: BuffetStyle
  name?: string
  weekdays?: string | null
  startTime?: string | null
  endTime?: string | null
  baselineCovers?: number
  active?: boolean
}

/** How many of its dishes the kitchen and the shopping list know how to make. */
export interface RecipeCoverage {
  total: number
  with: number
  /** Their recipes lost lines when an example was copied. */
  incomplete: number
  /** Ingredients of the recipes that have no stock card. */
  noCard?: number
}

export type BuffetCategory = 'hot' | 'cold' | 'bakery' | 'drinks'

/** Who makes a dish. "buffet": nobody, it is taken from the store and laid out. */
export type BuffetHandler = 'kitchen' | 'buffet' | 'bar'

/** A dish of one service, template or event. */
export interface BuffetItem {
  id: string
  serviceId: string
  name: string
  category: BuffetCategory
  handledBy: BuffetHandler
  prepStationId: string | null
  /** What one guest takes who takes it at all. */
  portionPerCover: number | null
  /** "pcs" is an older word for "szt". */
  portionUnit: 'g' | 'ml' | 'szt' | 'pcs' | 'porcja'
  /** Percent of the guests who take it. */
  takeRate: number
  /** A good that is laid out as it was bought. */
  productId: string | null
  /** A dish of the restaurant's card that it follows. */
  menuItemRefId: string | null
  weekdays: string | null
  active: boolean
  /** Minutes from the event's time to the moment it has to stand on the table. */
  serveOffsetMin: number | null
  serveOffsetEffective: number
  /** The same moment, from servers that know no offset: a date-time or a time of day. */
  serveAt?: string
  /** How long before that the kitchen begins; null is the usual time. */
  prepMinutes: number | null
  defaultPrepMinutes: number
  recipeLines: number
  recipeIncomplete: boolean
  skippedLines: SkippedLine[]
  /** It is there for this one day only. */
  oneOffDay?: string
}

/** A line of an example that the venue's ingredient of that name can't take. */
export interface SkippedLine {
  ingredientName: string
  exampleUnit: string
  existingUnit: string
}

export type BuffetItemInput = Partial<
  Omit<
    BuffetItem,
    | 'id'
    | 'serveOffsetEffective'
    | 'serveAt'
    | 'defaultPrepMinutes'
    | 'recipeLines'
    | 'recipeIncomplete'
    | 'skippedLines'
  >
>

/** What one portion takes. */
export interface BuffetRecipeLine {
  ingredientId: string
  name: string
  unit: BaseUnit
  quantity: number
  isSemi: boolean
  /** Of a semi-finished product, what is there. */
  stock?: number
}

/** A dish of the restaurant's card that a plated service can serve. */
export interface BuffetDish {
  id: string
  name: string
  prepMode: 'single' | 'batch' | string
}

export type ExampleSize = 'small' | 'medium' | 'large'

export interface BuffetExample {
  size: ExampleSize
  covers: number
  itemCount: number
  items: Pick<BuffetItem, 'name' | 'category' | 'portionPerCover' | 'portionUnit' | 'takeRate'>[]
}

/** A wedding, a first communion, a wake: planned ahead, with a menu of its own. */
export interface BuffetEvent {
  id: string
  name: string
  /** YYYY-MM-DD */
  date: string
  /** "HH:MM", or empty. */
  time: string
  guests: number
  roomId: string
  roomName: string
  customerName: string
  customerPhone: string
  /** From which its menu was copied. */
  templateId: string
  style: BuffetStyle
  itemCount: number
  recipeCoverage: RecipeCoverage
  past: boolean
  /** When its plan went to the stations; empty before. */
  planReleasedAt: string
  buyLeadDays?: number
  eventLabel?: string
  label?: string
}

export interface BuffetEventInput {
  name?: string
  date?: string
  time?: string | null
  guests?: number
  roomId?: string | null
  customerName?: string | null
  customerPhone?: string | null
  templateId?: string
}

/** What came of counting an event's purchases. */
export interface EventShoppingResult {
  coverage?: RecipeCoverage
  rows?: EventGoods[]
  /** Used only where neither the rows nor the shopping list say what to buy. */
  items?: EventGoods[]
  /** Dishes without a recipe. */
  noRecipe?: number
  skipped?: 'stock_off' | 'not_opened' | ''
}

/** Something to buy for an event, from the count itself or from the shopping list. */
export type EventGoods = Pick<ShoppingEntry, 'id' | 'name'> & Partial<ShoppingEntry>
