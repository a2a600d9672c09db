import type { BaseUnit } from '../../recipes/records'
import type { PackageUnit } from '../units'

/** What is counted: a stock card, or an ingredient that has none. */
export type CountedKind = 'ingredient' | 'product'

export interface StocktakeBoard {
  groups: StocktakeBoardGroup[]
  /** Whoever counts doesn't see what ought to be there; so it is unless the server says false. */
  blind?: boolean
}

export interface StocktakeBoardGroup {
  key: string
  label?: string
  /** In place of a label: the key of its text. */
  labelKey?: string
  nodes: StocktakeBoardNode[]
}

export interface StocktakeBoardNode {
  kind: CountedKind
  id: string
  name: string
  unit: PackageUnit | BaseUnit
  theoretical?: number
  /** It is counted itself, not only the cards below it. */
  countable: boolean
  isSemiFinished?: boolean
  /** The cards that feed the ingredient. */
  products: StocktakeBoardProduct[]
}

export interface StocktakeBoardProduct {
  id: string
  name: string
  unit: PackageUnit | BaseUnit
  theoretical?: number
  /** How much of the ingredient one unit holds. */
  ingredientPerUnit?: number | null
}

export interface StocktakeCount {
  items: { kind: CountedKind; refId: string; countedQty: number }[]
  note?: string
  /** The printed sheet from which it was read. */
  sheetId?: string
}

/** A list on paper, with an empty box for each count. */
export interface CountSheet {
  code: string
  createdAt: string
  blind: boolean
  groups: { label?: string; labelKey?: string; lines: CountSheetLine[] }[]
}

interface CountSheetLine {
  seq: number
  name: string
  unit: PackageUnit | BaseUnit
  theoretical?: number
}

export interface CountSheetSummary {
  id: string
  createdAt: string
  groupBy: SheetGrouping
  lineCount: number
  /** A count was saved from it. */
  applied: boolean
}

export type SheetGrouping = 'category' | 'location'

/** What was read from photos of a filled sheet. */
export interface SheetScanResult {
  items: SheetScanLine[]
  read: number
  totalLines: number
  blind?: boolean
}

export interface SheetScanLine extends CountSheetLine {
  kind: CountedKind
  refId: string
  countedQty: number
}

export interface Stocktake {
  id: string
  createdAt: string
  createdByName: string
  status: 'draft' | 'finalized' | 'discarded'
  /** Who decided, whichever way. */
  approvedByName?: string | null
  note?: string | null
  /** Nobody else was there to approve it. */
  selfApproved?: boolean
  checkedCount: number
  discrepancyCount?: number
  canDecide?: boolean
  /** Whoever counted isn't shown what ought to have been there. */
  bookHidden?: boolean
  items?: StocktakeLine[]
}

export interface StocktakeLine {
  id: string
  name: string
  unit: PackageUnit | BaseUnit
  theoreticalQty?: number
  countedQty: number
  delta?: number
  /** What the approval wrote into the stock. */
  appliedDelta?: number
  /** The part of it that changed what is left of deliveries. */
  batchAdjust?: number
  movedSinceCount?: number
}

/** What approving would do to one good. */
export interface StocktakePreviewLine {
  id: string
  name: string
  unit: PackageUnit | BaseUnit
  countedQty: number
  theoreticalAtCount?: number
  theoreticalQty?: number
  currentQty?: number
  movedSinceCount?: number
  appliedDelta: number
  batchAdjust?: number
  newQty?: number
  inOtherDraft?: boolean
}
