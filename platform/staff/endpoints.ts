import { locateEndpoints } from './locate.ts'
import { pushEndpoints } from './push.ts'
import { rosterEndpoints } from './rosterEditing.ts'
import { worktimeEndpoints } from './worktime/endpoints.ts'

export const staffEndpoints = [
  ...rosterEndpoints,
  ...locateEndpoints,
  ...pushEndpoints,
  ...worktimeEndpoints,
]
