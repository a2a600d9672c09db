import { locateEndpoints } from './locate.ts'
import { pushEndpoints } from './push.ts'
import { rosterEndpoints } from './roster.ts'

export const staffEndpoints = [...rosterEndpoints, ...locateEndpoints, ...pushEndpoints]
