/*
 * Joins the endpoint lists of the preparation modules into a single one, in the order in which
 * they are spread here.
 */
import type { Endpoint } from '../server/endpoint.ts'
import { prepDayEndpoints } from './day.ts'
import { leftoverEndpoints } from './leftovers.ts'
import { planEndpoints } from './plan.ts'
import { prepProposalEndpoints } from './proposal.ts'
import { templateEndpoints } from './templates.ts'

export const prepEndpoints: Endpoint[] = [
  ...prepDayEndpoints,
  ...prepProposalEndpoints,
  ...templateEndpoints,
  ...planEndpoints,
  ...leftoverEndpoints,
]
