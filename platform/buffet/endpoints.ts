/*
 * Joins the endpoint lists of the buffet's separate areas into one array, so that a single import
 * brings them all; a list that is not spread in here is not part of it.
 */
import type { Endpoint } from '../server/endpoint.ts'
import { dishEndpoints } from './dishes.ts'
import { eventEndpoints } from './events.ts'
import { planningEndpoints } from './planning.ts'
import { protocolEndpoints } from './protocol.ts'
import { recipeAssistantEndpoints } from './recipeAssistant.ts'
import { serviceEndpoints } from './services.ts'
import { servingEndpoints } from './serving.ts'
import { buffetStatsEndpoints } from './stats.ts'

export const buffetEndpoints: Endpoint[] = [
  ...dishEndpoints,
  ...eventEndpoints,
  ...planningEndpoints,
  ...protocolEndpoints,
  ...recipeAssistantEndpoints,
  ...serviceEndpoints,
  ...servingEndpoints,
  ...buffetStatsEndpoints,
]
