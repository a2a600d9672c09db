/*
 * Joins the endpoints of every stock area imported here into one list. It holds no logic of its
 * own: each area defines its endpoints beside its code, and a new area joins by an import and a
 * spread.
 */
import { availabilityEndpoints } from './availability.ts'
import { stockBulkEndpoints } from './bulk/endpoints.ts'
import { cardEditingEndpoints } from './cardEditing.ts'
import { cardListEndpoints } from './cardLists.ts'
import { countingEndpoints } from './counting/endpoints.ts'
import { documentEndpoints } from './documents/endpoints.ts'
import { linkSuggestionEndpoints } from './linkSuggestion.ts'
import { orderEndpoints } from './orders/endpoints.ts'
import { groupOrderEndpoints } from './orders/groups.ts'
import { placeEndpoints } from './places.ts'
import { promotionEndpoints } from './promotions/endpoints.ts'
import { restockEndpoints } from './restock.ts'
import { shoppingEndpoints } from './shopping.ts'
import { supplierEndpoints } from './suppliers.ts'
import { thresholdEndpoints } from './thresholds.ts'
import { transferEndpoints } from './transfers.ts'
import { writeOffEndpoints } from './writeOffs.ts'

/**
 * The spreads keep the list flat; a name without the dots would put a whole array among the
 * endpoints. Entries follow the order of the spreads.
 */
export const stockEndpoints = [
  ...availabilityEndpoints,
  ...stockBulkEndpoints,
  ...cardEditingEndpoints,
  ...cardListEndpoints,
  ...countingEndpoints,
  ...documentEndpoints,
  ...linkSuggestionEndpoints,
  ...orderEndpoints,
  ...groupOrderEndpoints,
  ...placeEndpoints,
  ...promotionEndpoints,
  ...restockEndpoints,
  ...shoppingEndpoints,
  ...supplierEndpoints,
  ...thresholdEndpoints,
  ...transferEndpoints,
  ...writeOffEndpoints,
]
