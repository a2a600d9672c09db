import type { StockBatch, StockProduct } from '../../src/stock/records.ts'
import type { Edit } from '../server/staleEdit.ts'

type JoinedFields =
  'warehouseName' | 'supplierName' | 'ingredientName' | 'ingredientUnit' | 'conversionPending'

/** A stock card as the store keeps it. Replaced, never changed: worlds share the untouched ones. */
export interface StockCard extends Omit<StockProduct, JoinedFields> {
  /** What came in and isn't used up, the oldest first. */
  batches: StockBatch[]
  /** Taken beyond what is booked: less than a thousandth, which waits for the next movement. */
  crumbs?: number
  /** An estimated price holds until the first purchase. */
  unitPriceEstimated?: boolean
  /** Somebody said that it feeds no ingredient. */
  ingredientDecided?: boolean
  edited?: Edit
}
