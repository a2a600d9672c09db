import { isDeclinedByAll } from '../../src/schedule/records.ts'
import type { Venue } from '../server/world.ts'
import { plannedTimeOf, type StoredOffer, type StoredShift } from './plannedTime.ts'
import { hasBegun, venueNow } from './shiftClock.ts'

export function keepOffer(venue: Venue, offer: StoredOffer) {
  const planned = plannedTimeOf(venue)
  planned.offers = [...planned.offers.filter(({ id }) => id !== offer.id), offer]
}

export function isRunning({ status }: StoredOffer): boolean {
  return status === 'open' || status === 'pending'
}

/** The shift that somebody is to take, as it was when the question was asked. */
export function offeredShift({ asOf, shiftId }: StoredOffer): StoredShift | undefined {
  return asOf.find(({ id }) => id === shiftId)
}

/** What the asker would get for it. */
export function wantedShift({ asOf, otherShiftId }: StoredOffer): StoredShift | undefined {
  return asOf.find(({ id }) => id === otherShiftId)
}

/** Somebody has changed one of the shifts since: nobody said yes to what it is now. */
export function isStale(venue: Venue, { asOf }: StoredOffer): boolean {
  const { shifts } = plannedTimeOf(venue)
  return asOf.some((before) => {
    const now = shifts.find(({ id }) => id === before.id)
    return (['day', 'start', 'end', 'skill', 'userId'] as const).some(
      (field) => (now?.[field] ?? null) !== (before[field] ?? null),
    )
  })
}

export function hasStarted(venue: Venue, { asOf }: StoredOffer): boolean {
  const now = venueNow(venue)
  return asOf.some((shift) => hasBegun(shift, now))
}

/** Somebody can still answer: the shifts are as they were, and none has begun. */
export function isCurrent(venue: Venue, offer: StoredOffer): boolean {
  return isRunning(offer) && !isStale(venue, offer) && !hasStarted(venue, offer)
}

/** The question about a shift that nobody has settled, on whichever side of a swap it stands. */
export function runningOffer(venue: Venue, id: string): StoredOffer | undefined {
  return plannedTimeOf(venue).offers.find(
    (offer) => isRunning(offer) && (offer.shiftId === id || offer.otherShiftId === id),
  )
}

/** Somebody may still answer; once everybody has said no, others can be asked. */
export function isAskedAbout(venue: Venue, { id }: StoredShift): boolean {
  const offer = runningOffer(venue, id)
  return offer !== undefined && isCurrent(venue, offer) && !isDeclinedByAll(offer)
}
