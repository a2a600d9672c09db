import type { StockProduct } from '../records'

/** A place where stock is kept. */
export interface Warehouse {
  id: string
  name: string
  kind: WarehouseKind
  /** New cards of these categories go here. */
  categorySlugs: string[]
}

export type WarehouseKind =
  | 'fridge'
  | 'freezer'
  | 'dry'
  | 'cold_room'
  | 'veg'
  | 'cellar'
  | 'bar'
  | 'packaging'
  | 'chemical'
  | 'other'

type StoredCard = Pick<StockProduct, 'id' | 'name' | 'quantity' | 'unit'>

export interface WarehouseContents {
  locations: (Warehouse & { products: StoredCard[] })[]
  noLocation: StoredCard[]
}
