import { bankEndpoints } from './bank.ts'
import { billEndpoints } from './bills.ts'
import { cancellingEndpoints } from './cancelling.ts'
import { chatEndpoints } from './chats.ts'
import { closingEndpoints } from './closing.ts'
import { cookingEndpoints } from './cooking.ts'
import { discountEndpoints } from './discounts.ts'
import { guestRequestEndpoints } from './guestRequests.ts'
import { historyEndpoints } from './history.ts'
import { lookupEndpoints } from './lookup.ts'
import { orderEndpoints } from './orders.ts'
import { servingEndpoints } from './serving.ts'
import { stationQueueEndpoints } from './stationQueue.ts'
import { stoolEndpoints } from './stools.ts'
import { tableEndpoints } from './tables.ts'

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
