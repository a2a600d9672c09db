import type { Change } from '../service/changes.ts'
import { dropSettledShortages } from '../stock/restock.ts'

/** Tells the venue that the card is another one, and asks no more about what isn't sold now. */
export function menuChanged(change: Change) {
  change.publish('menu.changed')
  dropSettledShortages(change)
}
