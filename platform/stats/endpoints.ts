/*
 * Gathers the endpoints of all statistics into one list and adds the reconciliation of prepared
 * dishes, which has no module of its own here.
 */
import type { PrepReconciliation } from '../../src/stats/records.ts'
import { potReconciliation } from '../prep/potBook.ts'
import type { Endpoint } from '../server/endpoint.ts'
import { owners } from '../venue/rights.ts'
import { assistantEndpoints } from './assistants.ts'
import { discountEndpoints } from './discounts.ts'
import { journalEndpoints } from './journal/journal.ts'
import { kdsEndpoints } from './kds.ts'
import { labourEndpoints } from './labour.ts'
import { liveEndpoints } from './live.ts'
import { menuStatsEndpoints } from './menu.ts'
import { networkEndpoints } from './network.ts'
import { paymentMixEndpoints } from './paymentMix.ts'
import { periodOf } from './period.ts'
import { reservationStatsEndpoints } from './reservations.ts'
import { salesEndpoints } from './sales.ts'
import { targetEndpoints } from './targets.ts'
import { varianceEndpoints } from './variance.ts'

/**
 * The lists are spread at load time, so a new group of statistics is reachable through this list
 * only once it is imported and spread here too. The last entry stands inline because it merely
 * wraps the result for the call's venue and period in byDish; it is registered through owners, as
 * the discounts are.
 */
export const statsEndpoints: Endpoint[] = [
  ...assistantEndpoints,
  ...discountEndpoints,
  ...journalEndpoints,
  ...kdsEndpoints,
  ...labourEndpoints,
  ...liveEndpoints,
  ...menuStatsEndpoints,
  ...networkEndpoints,
  ...paymentMixEndpoints,
  ...reservationStatsEndpoints,
  ...salesEndpoints,
  ...targetEndpoints,
  ...varianceEndpoints,

  owners('GET', '/stats/prep-reconciliation', (call): PrepReconciliation => ({
    byDish: potReconciliation(call.venue, periodOf(call)),
  })),
]
