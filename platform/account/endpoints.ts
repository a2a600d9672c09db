/*
 * Joins the endpoint groups for accounts into one flat list, in which each group keeps its own
 * order. A new group has to be imported and spread in here to become part of it.
 */
import { activeVenueEndpoints } from './activeVenue.ts'
import { browserAccountEndpoints } from './browserAccounts.ts'
import { contactEndpoints } from './contact.ts'
import { deletionEndpoints } from './deletion.ts'
import { invitationEndpoints } from './invitations.ts'
import { meEndpoints } from './me.ts'
import { passwordEndpoints } from './passwords.ts'
import { preferenceEndpoints } from './preferences.ts'
import { signInEndpoints } from './signIn.ts'
import { trainingEndpoints } from './training.ts'

export const accountEndpoints = [
  ...signInEndpoints,
  ...meEndpoints,
  ...preferenceEndpoints,
  ...browserAccountEndpoints,
  ...activeVenueEndpoints,
  ...contactEndpoints,
  ...passwordEndpoints,
  ...deletionEndpoints,
  ...invitationEndpoints,
  ...trainingEndpoints,
]
