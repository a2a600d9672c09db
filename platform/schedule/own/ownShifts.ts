/*
 * Turns a stored shift into what its holder reads, adding what depends on the present time, on
 * running offers and on colleagues' shifts. ownShift puts it together from isSoon and workingWith.
 * It expects a shift of the calling person, as busy and covering are judged from their side.
 */
import type { MyShift } from '../../../src/me/records.ts'
import { hasStaffPhoto } from '../../account/photos.ts'
import type { StaffCall } from '../../server/endpoint.ts'
import { colleagues } from '../../staff/crew.ts'
import { isAskedAbout, runningOffer } from '../offers.ts'
import { plannedTimeOf, type StoredShift } from '../plannedTime.ts'
import { hasBegun, hasEnded, minutesSince, overlap, venueNow } from '../shiftClock.ts'

/** What lies closer than this is told by phone, too. */
const soonMinutes = 120

function isSoon({ venue }: StaffCall, shift: StoredShift): boolean {
  const now = venueNow(venue)
  // Both sides count in minutes from the start of the shift's day. For a start at 600, a time of
  // 481 leaves 119 and is soon, while 480 leaves 120 and isn't. A shift under way gives a negative
  // number and stays soon until it has ended.
  return !hasEnded(shift, now) && shift.start - minutesSince(shift.day, now) < soonMinutes
}

function workingWith({ world, venue }: StaffCall, mine: StoredShift): MyShift['withMe'] {
  const people = new Map(colleagues(world, venue).map(({ user }) => [user.id, user]))
  // Drafts are skipped, so colleagues' unpublished hours don't show.
  return plannedTimeOf(venue)
    .shifts.filter((shift) => shift.published && shift.id !== mine.id && overlap(shift, mine))
    .flatMap(({ userId, skill, also, start, end }) => {
      const person = people.get(userId ?? '')
      // Open shifts and holders who aren't colleagues here have no entry in the map. A second
      // overlapping shift of the same person isn't company either.
      if (!person || person.id === mine.userId) return []
      const { id, firstName: name } = person
      return { userId: id, name, hasPhoto: hasStaffPhoto(world, id), skill, also, start, end }
    })
}

/** A shift as the person reads it whose it is. */
export function ownShift(call: StaffCall, shift: StoredShift): MyShift {
  const { venue, user } = call
  const { id, day, start, end, skill, also, changedAfterPublish, formerUserId, formerName } = shift
  // Needed for busy: a question that the person asked about their own shift doesn't make it busy,
  // one from somebody else does.
  const trade = runningOffer(venue, id)
  return {
    id,
    day,
    start,
    end,
    skill,
    also,
    soon: isSoon(call, shift),
    started: hasBegun(shift, venueNow(venue)),
    covering: formerUserId && formerUserId !== user.id ? (formerName ?? '') : '',
    changed: changedAfterPublish ?? false,
    busy: trade?.fromUserId !== user.id && isAskedAbout(venue, shift),
    withMe: workingWith(call, shift),
  }
}
