/*
 * Joins the endpoint lists of the staff areas into one flat list, so that another area needs just
 * one more spread here.
 */
import { administrationEndpoints } from './administration.ts'
import { employmentCardEndpoints } from './employmentCard.ts'
import { locateEndpoints } from './locate.ts'
import { pushEndpoints } from './push.ts'
import { rosterEndpoints } from './rosterEditing.ts'
import { worktimeEndpoints } from './worktime/endpoints.ts'

export const staffEndpoints = [
  ...administrationEndpoints,
  ...employmentCardEndpoints,
  ...rosterEndpoints,
  ...locateEndpoints,
  ...pushEndpoints,
  ...worktimeEndpoints,
]
