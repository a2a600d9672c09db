/*
 * Joins the endpoint lists of tables, orders, payment, stations, guests and history into one flat
 * array. The lists are copied when the module loads, so an endpoint must be in its own list by
 * then.
 */
import { bankEndpoints } from './payment/bank.ts'
import { billEndpoints } from './payment/bills.ts'
import { cancellingEndpoints } from './cancelling.ts'
import { chatEndpoints } from './guests/chats.ts'
import { closingEndpoints } from './payment/closing.ts'
import { cookingEndpoints } from './stations/cooking.ts'
import { discountEndpoints } from './payment/discounts.ts'
import { guestRequestEndpoints } from './guests/guestRequests.ts'
import { historyEndpoints } from './history/history.ts'
import { lookupEndpoints } from './history/lookup.ts'
import { orderEndpoints } from './orders.ts'
import { servingEndpoints } from './serving.ts'
import { stationQueueEndpoints } from './stations/stationQueue.ts'
import { stoolEndpoints } from './tables/stools.ts'
import { tableEndpoints } from './tables/tables.ts'

/**
 * A new list of endpoints has to be spread in here to be part of the service; the order within
 * each list is kept.
 */
export const serviceEndpoints = [
  ...tableEndpoints,
  ...stoolEndpoints,
  ...orderEndpoints,
  ...servingEndpoints,
  ...billEndpoints,
  ...discountEndpoints,
  ...closingEndpoints,
  ...bankEndpoints,
  ...cancellingEndpoints,
  ...stationQueueEndpoints,
  ...cookingEndpoints,
  ...chatEndpoints,
  ...guestRequestEndpoints,
  ...historyEndpoints,
  ...lookupEndpoints,
]
