/*
 * Joins the endpoint lists of the venue's modules into one flat array, each list keeping its own
 * order. A module's endpoints become part of it by being spread here; exporting a list isn't
 * enough. Simulations, such as those for the router, are not included, and nothing here looks for
 * two entries with the same method and path.
 */
import { backupWifiEndpoints } from './backupWifi.ts'
import { channelEndpoints } from './channels.ts'
import { deskEndpoints } from './desk.ts'
import { deviceEndpoints } from './devices.ts'
import { guestAppEndpoints } from './guestApp.ts'
import { guestHoursEndpoints } from './guestHours.ts'
import { guestInfoEndpoints } from './guestInfo.ts'
import { lanHostEndpoints } from './lanHost.ts'
import { onboardingEndpoints } from './onboarding.ts'
import { openingHoursEndpoints } from './openingHours.ts'
import { payoutEndpoints } from './payouts.ts'
import { presenceEndpoints } from './presence.ts'
import { registerEndpoints } from './registers.ts'
import { settingsEndpoints } from './settings.ts'
import { signalEndpoints } from './signals.ts'

export const venueEndpoints = [
  ...settingsEndpoints,
  ...channelEndpoints,
  ...presenceEndpoints,
  ...guestHoursEndpoints,
  ...guestInfoEndpoints,
  ...openingHoursEndpoints,
  ...guestAppEndpoints,
  ...payoutEndpoints,
  ...deviceEndpoints,
  ...deskEndpoints,
  ...signalEndpoints,
  ...onboardingEndpoints,
  ...registerEndpoints,
  ...lanHostEndpoints,
  ...backupWifiEndpoints,
]
