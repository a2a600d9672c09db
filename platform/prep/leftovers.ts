/*
 * Takes a count of leftovers and makes it the new truth: for a dish in its pot, for an ingredient
 * in its made amount. For a pot, the gap to the books is noted too, which potReconciliation sums
 * up as variance.
 */
import { round3 } from '../../src/core/money.ts'
import type { LeftoverCount } from '../../src/prep/records.ts'
import { findItem } from '../menu/menu.ts'
import { changeIngredient } from '../recipes/ingredients.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { choiceOf, numberOf } from '../server/inputs.ts'
import { potsOf } from '../stock/goods.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { notePot } from './potBook.ts'

export const leftoverEndpoints: Endpoint[] = [
  /** What is in pots and boxes from now on is what somebody counted there. */
  staff<{ items?: LeftoverCount[] }>('POST', '/stocktake/leftovers', (call) => {
    const { venue, body, publish } = call
    // Kind and amount are checked for all entries before the loop writes anything, so a value
    // refused here leaves the stock untouched.
    const counts = (body.items ?? []).map(({ kind, refId, countedQty }) => ({
      kind: choiceOf(kind, ['menu_item', 'ingredient']),
      refId,
      counted: numberOf(countedQty, 0),
    }))
    for (const { kind, refId, counted } of counts) {
      if (kind === 'menu_item') {
        const { id: menuItemId } = findItem(venue, refId)
        // This has to come before the pot is set, or the difference would be 0. With 12 counted
        // and 15 in the books it is -3.
        const difference = round3(counted - (potsOf(venue).get(menuItemId) ?? 0))
        notePot(venue, { menuItemId, difference })
        potsOf(venue).set(menuItemId, counted)
      } else changeIngredient(venue, refId, { made: counted })
    }
    publish('prep.changed')
    stockChanged(call)
  }),
]
