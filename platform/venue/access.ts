import { runsVenue } from '../../src/core/session/roles.ts'
import { isOnRoad, openDeliveries } from '../courier/jobs.ts'
import { Refusal, type Call } from '../server/endpoint.ts'
import type { Membership } from '../server/world.ts'
import { isAllowedDevice } from './devices.ts'
import { holdsKey, workingDayOf } from './workingDay.ts'

/** What everybody may do on any device, such as looking at their own shifts or pairing it. */
const anyDevice = ['/schedule/me', '/venue/presence', '/venue/hours', '/venue/devices']

/** Work with guests and orders, which waits until somebody opens the day. */
const eveningWork = [
  '/sessions',
  '/station',
  '/takeout',
  '/counter',
  '/guest-requests',
  '/buffet',
  '/delivery',
]
/** What tells from outside whether the evening has begun, and a courier's own duty. */
const roundTheClock = ['/takeout/open-state', '/delivery/ready', '/delivery/off', '/buffet/stats']
/** Goes on while a service of the day before still runs. */
const carriedWork = ['/station', '/buffet']

/** Turns down people without a venue, unpaired devices and work while the day is closed. */
export function checkVenueAccess(
  { path, headers }: Pick<Call, 'path' | 'headers'>,
  workplace: Membership | undefined,
) {
  if (!workplace) throw new Refusal(403, 'Not an active member of this venue')
  const { venue, role } = workplace

  if (!runsVenue(role) && !isBelow(anyDevice, path) && !isAllowedDevice(venue, headers)) {
    throw new Refusal(403, 'DEVICE_NOT_ALLOWED')
  }

  // Before its first guest a venue has no hours yet that work could lie outside of.
  if (!venue.hasOpened) return
  const { open, carriedOpen } = workingDayOf(venue)
  if (open || !isBelow(eveningWork, path)) return
  // Whoever holds the key has to get in to open the day.
  if (runsVenue(role) || holdsKey(workplace)) return
  const goesOn =
    (carriedOpen.length > 0 && isBelow(carriedWork, path)) ||
    // Whoever is at a guest's door when the day ends still hands over the order and takes the money.
    (isBelow(['/delivery'], path) && openDeliveries(venue).some(isOnRoad))
  if (!goesOn && !isBelow(roundTheClock, path)) throw new Refusal(403, 'OUTSIDE_HOURS')
}

function isBelow(places: string[], path: string): boolean {
  return places.some((place) => path === place || path.startsWith(`${place}/`))
}
