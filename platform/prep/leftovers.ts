import type { LeftoverCount } from '../../src/prep/records.ts'
import { findItem } from '../menu/menu.ts'
import { changeIngredient } from '../recipes/ingredients.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { choiceOf, numberOf } from '../server/inputs.ts'
import { potsOf } from '../stock/goods.ts'
import { stockChanged } from '../stock/stockChanges.ts'

export const leftoverEndpoints: Endpoint[] = [
  /** What is in pots and boxes from now on is what somebody counted there. */
  staff<{ items?: LeftoverCount[] }>('POST', '/stocktake/leftovers', (call) => {
    const { venue, body, publish } = call
    const counts = (body.items ?? []).map(({ kind, refId, countedQty }) => ({
      kind: choiceOf(kind, ['menu_item', 'ingredient']),
      refId,
      counted: numberOf(countedQty, 0),
    }))
    for (const { kind, refId, counted } of counts) {
      if (kind === 'menu_item') potsOf(venue).set(findItem(venue, refId).id, counted)
      else changeIngredient(venue, refId, { made: counted })
    }
    publish('prep.changed')
    stockChanged(call)
  }),
]
