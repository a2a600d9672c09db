import { locateEndpoints } from './locate.ts'
import { messageEndpoints } from './messages.ts'
import { pushEndpoints } from './push.ts'
import { rosterEndpoints } from './roster.ts'

export const staffEndpoints = [
  ...rosterEndpoints,
  ...messageEndpoints,
  ...locateEndpoints,
  ...pushEndpoints,
]
