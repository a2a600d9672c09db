import type { Endpoint } from '../server/endpoint.ts'
import { assistantEndpoints } from './assistants.ts'
import { liveEndpoints } from './live.ts'
import { targetEndpoints } from './targets.ts'

export const statsEndpoints: Endpoint[] = [
  ...assistantEndpoints,
  ...liveEndpoints,
  ...targetEndpoints,
]
