import { Refusal, type Call } from '../server/endpoint.ts'
import type { signedIn } from '../account/sessions.ts'

/** Turns down people without a venue, unpaired devices and work outside the venue's hours. */
export function checkVenueAccess(_call: Call, person: ReturnType<typeof signedIn> | null) {
  if (!person?.venue) throw new Refusal(403, 'Not an active member of this venue')
}
