import type { BaseUnit } from '../../recipes/records'
import type { PackageUnit } from '../units'

/** A loss, or consumables taken from the store. */
export interface WriteOff {
  id: string
  type: WriteoffType
  name: string
  quantity: number
  /** A base unit or a package unit; dishes are counted in pieces. */
  unit: BaseUnit | PackageUnit
  stockDeducted: boolean
  /** What its goods cost. */
  costValue: number
  saleValue: number
  comment: string
  createdAt: string
  createdByName: string
  stationName: string
}

export type WriteoffType = 'waste' | 'staff' | 'shortage' | 'supply'

export type WriteoffTargetKind = 'menu_item' | 'product' | 'ingredient'

export interface WriteOffInput {
  type: WriteoffType
  targetKind: WriteoffTargetKind
  targetId: string
  quantity: number
  comment?: string
  /** The dish had been served, so its goods are off the stock already. */
  skipStock?: true
}

export interface WriteoffTargets {
  menuItems: { id: string; name: string }[]
  products: { id: string; name: string; unit: PackageUnit }[]
  ingredients: { id: string; name: string; unit: BaseUnit }[]
}

interface LossSum {
  count: number
  cost: number
}

export interface WriteoffReport {
  days: number
  totals: {
    waste: LossSum & { sale: number }
    staff: LossSum & { sale: number }
    shortage?: LossSum & { sale: number }
    all: LossSum
  }
  byItem: (LossSum & { name: string })[]
  byPerson: (LossSum & { name: string })[]
  byStation: (LossSum & { stationName: string })[]
}

/** A consumable that may be taken from the store. */
export interface SupplyTarget {
  id: string
  name: string
  unit: PackageUnit
  categorySlug: string
  quantity: number
}
