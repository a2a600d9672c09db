import { goodsIn, useUp, type Ordered } from './goods.ts'
import { askAboutShortages } from './restock.ts'
import type { Change } from '../service/changes.ts'

/** Tells the venue that there is more or less of something, and asks what to do where it runs out. */
export function stockChanged(change: Change) {
  change.publish('stock.changed')
  askAboutShortages(change)
}

/** These dishes are made: their goods are gone, whether the guests pay or not. */
export function useGoodsOf(change: Change, lines: readonly Ordered[]) {
  if (lines.length === 0) return
  useUp(change.venue, goodsIn(change.venue, lines), true)
  stockChanged(change)
}
