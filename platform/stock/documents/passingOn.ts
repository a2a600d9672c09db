/*
 * Works out which goods of one document can still be transferred. Batches are added up by product,
 * set against what has already gone, and joined with the card's present quantity.
 */
import { round3 } from '../../../src/core/money.ts'
import type { TransferRow } from '../../../src/stock/transfers/transferPlan.ts'
import type { Venue } from '../../server/world.ts'
import { findCard } from '../cards.ts'
import type { StoredDocument } from './book.ts'

type Goods = readonly { productId: string; qty: number }[]

function amountOf(goods: Goods, productId: string): number {
  const own = goods.filter((one) => one.productId === productId)
  return round3(own.reduce((sum, { qty }) => sum + qty, 0))
}

/** What came with a document and is still here. */
export function goodsToPassOn(venue: Venue, { batches }: StoredDocument, gone: Goods) {
  // Two batches of one product make one row. It stays only if some is in stock and more arrived
  // than went: 10 arrived and 10 gone drops out, even if the card still holds older stock.
  const ids = [...new Set(batches.map(({ productId }) => productId))]
  return ids
    .map((productId): TransferRow => {
      const { name, unit, quantity: available } = findCard(venue, productId)
      const arrived = amountOf(batches, productId)
      return { productId, name, unit, available, arrived, transferred: amountOf(gone, productId) }
    })
    .filter(({ available, arrived = 0, transferred = 0 }) => available > 0 && arrived > transferred)
}
