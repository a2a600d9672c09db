import type {
  MyAvailabilityRequest,
  MyOffer,
  MyRequest,
  MySchedule,
  MyShift,
  ReleasedShift,
} from '../../../src/me/records.ts'
import { runsVenue } from '../../../src/core/session/roles.ts'
import { contactOf } from '../../account/contact.ts'
import { hasStaffPhoto } from '../../account/photos.ts'
import { hasGoneOut } from '../../messages/quietHours.ts'
import type { StaffCall } from '../../server/endpoint.ts'
import { without } from '../../server/without.ts'
import { colleagues } from '../../staff/crew.ts'
import { businessDay, dayLater } from '../../venue/clock.ts'
import { isAway } from '../marks.ts'
import {
  hasStarted,
  isRunning,
  isStale,
  offeredShift,
  runningOffer,
  wantedShift,
} from '../offers.ts'
import { plannedTimeOf, type StoredOffer, type StoredShift } from '../plannedTime.ts'
import { hasBegun, hasEnded, minutesSince, overlap, venueNow } from '../shiftClock.ts'
import { monthSoFar } from './monthSoFar.ts'

/** What lies closer than this is told by phone, too. */
const soonMinutes = 120

/** For the demo; a real platform would push notices with the other half of it. */
const pushKey =
  'BHJtbLERXA77qIuKuHHTGefKeYomkmZPNM_71mShYaq7xWZICLHjV6BOdB6Klh3TqhrOwPt4PssNwAVxOPc_rlQ'

function nameOf({ world }: StaffCall, userId: string | undefined | null): string {
  return world.users.find(({ id }) => id === userId)?.firstName ?? ''
}

function isSoon({ venue }: StaffCall, shift: StoredShift): boolean {
  const now = venueNow(venue)
  return !hasEnded(shift, now) && shift.start - minutesSince(shift.day, now) < soonMinutes
}

function workingWith({ world, venue }: StaffCall, mine: StoredShift): MyShift['withMe'] {
  const people = new Map(colleagues(world, venue).map(({ user }) => [user.id, user]))
  return plannedTimeOf(venue)
    .shifts.filter((shift) => shift.published && shift.id !== mine.id && overlap(shift, mine))
    .flatMap(({ userId, skill, also, start, end }) => {
      const person = people.get(userId ?? '')
      if (!person || person.id === mine.userId) return []
      const { id, firstName: name } = person
      return { userId: id, name, hasPhoto: hasStaffPhoto(world, id), skill, also, start, end }
    })
}

function ownShift(call: StaffCall, shift: StoredShift): MyShift {
  const { venue, user } = call
  const { id, day, start, end, skill, also, changedAfterPublish, formerUserId, formerName } = shift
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
    busy: trade !== undefined && trade.fromUserId !== user.id,
    withMe: workingWith(call, shift),
  }
}

const detailOf = ({ day, start, end, skill, also }: StoredShift) => ({
  day,
  start,
  end,
  skill,
  also,
})

/** The question as the person reads it who is asked. */
function question(call: StaffCall, offer: StoredOffer): MyOffer[] {
  const shift = offeredShift(offer)
  const wanted = wantedShift(offer)
  if (!shift) return []
  const kind = offer.kind === 'give' ? 'giveaway' : offer.kind
  const fromName = nameOf(call, offer.fromUserId)
  return [
    { id: offer.id, kind, fromName, ...detailOf(shift), ...(wanted && { mine: detailOf(wanted) }) },
  ]
}

/** Questions about a shift that has begun or changed meanwhile are nobody's any more. */
function currentOffers({ venue }: StaffCall): StoredOffer[] {
  return plannedTimeOf(venue).offers.filter(
    (offer) => !isRunning(offer) || (!hasStarted(venue, offer) && !isStale(venue, offer)),
  )
}

function ownRequest(call: StaffCall, offer: StoredOffer): MyRequest[] {
  const { id, kind, shiftId, status, asked, takerId, decidedByName = '' } = offer
  const shift = offeredShift(offer)
  const wanted = wantedShift(offer)
  if (!shift || status === 'cancelled') return []
  const other = wanted && { ...detailOf(wanted), name: nameOf(call, wanted.userId) }
  return [
    {
      ...detailOf(shift),
      id,
      kind: kind === 'swap' ? 'swap' : 'giveaway',
      shiftId,
      ...(other && { other }),
      status,
      askedNames: asked.map((userId) => nameOf(call, userId)),
      takenByName: nameOf(call, takerId),
      decidedByName,
    },
  ]
}

function availabilityRequest({ venue, user }: StaffCall): MyAvailabilityRequest | null {
  const { availability: request, shifts } = plannedTimeOf(venue)
  const isAsked = request?.asked.includes(user.id) && hasGoneOut(venue, request.sendAt)
  if (!request || !isAsked || request.to < businessDay(venue)) return null
  const { id, from: fromDay, to: toDay, deadline, done } = request
  const own = shifts.filter(
    ({ userId, published, day }) =>
      userId === user.id && published && fromDay <= day && day <= toDay,
  )
  const planned = own.map(({ day, start }) => ({ day, start }))
  return { id, fromDay, toDay, deadline, shifts: planned, done: done.includes(user.id) }
}

/** What the person reported lately, and what became of the shifts that it freed. */
function absences(call: StaffCall, since: string): Pick<MySchedule, 'absences' | 'released'> {
  const { venue, user } = call
  const planned = plannedTimeOf(venue)
  const own = planned.absences.filter(({ userId, toDay }) => userId === user.id && toDay >= since)
  const freedIds = own.flatMap((absence) => absence.freedIds)
  const released = planned.shifts
    .filter(({ id, userId }) => freedIds.includes(id) && userId !== user.id)
    .map(({ id, day, start, end, userId }): ReleasedShift => {
      return { id, day, start, end, takenByName: nameOf(call, userId) }
    })
  return { absences: own.map((absence) => without(absence, 'freedIds', 'userId')), released }
}

/** Whom to phone, since a message may be read too late. */
function managersToCall({ world, venue, user }: StaffCall): MySchedule['call'] {
  return colleagues(world, venue)
    .filter((one) => runsVenue(one.role) && one.user !== user && one.user.phone)
    .map((one) => ({ name: one.user.firstName, phone: one.user.phone ?? '' }))
}

export function mySchedule(call: StaffCall): MySchedule {
  const { world, venue, user, role, query } = call
  const { id: userId, firstName: name } = user
  const planned = plannedTimeOf(venue)
  const today = businessDay(venue)
  // After midnight the person's own calendar is a day ahead.
  const from = [query.get('from') ?? today, today].sort()[0] ?? today
  const to = query.get('to') ?? dayLater(from, 13)
  const isShown = ({ day }: { day: string }) => from <= day && day <= to

  const shifts = planned.shifts
    .filter((shift) => shift.userId === userId && shift.published && isShown(shift))
    .sort((a, b) => a.day.localeCompare(b.day) || a.start - b.start)
    .map((shift) => ownShift(call, shift))
  const availRequest = availabilityRequest(call)
  const isAsked = ({ day }: { day: string }) =>
    availRequest !== null && availRequest.fromDay <= day && day <= availRequest.toDay
  const offers = currentOffers(call)
  const lately = new Date(Date.now() - 14 * 86_400_000).toISOString()
  const newest = [...planned.publications].sort((a, b) =>
    b.publishedAt.localeCompare(a.publishedAt),
  )
  const [publication] = newest.filter(({ toDay }) => toDay >= today)

  return {
    today,
    me: { userId, name, hasPhoto: hasStaffPhoto(world, userId), owner: role === 'owner' },
    shifts,
    marks: planned.marks
      .filter((mark) => mark.userId === userId && (isShown(mark) || isAsked(mark)))
      .map(({ own, ...mark }) => ({ ...mark, locked: !own || isAway(mark.kind) })),
    offers: offers
      .filter(({ status, asked, declined, sendAt }) => {
        const isOpen = status === 'open' && hasGoneOut(venue, sendAt)
        return isOpen && asked.includes(userId) && !declined.includes(userId)
      })
      .flatMap((offer) => question(call, offer)),
    taking: offers
      .filter(({ status, takerId }) => status === 'pending' && takerId === userId)
      .flatMap((offer) => question(call, offer)),
    requests: offers
      .filter(({ fromUserId, createdAt }) => fromUserId === userId && createdAt >= lately)
      .flatMap((offer) => ownRequest(call, offer)),
    publication: publication
      ? {
          id: publication.id,
          fromDay: publication.fromDay,
          toDay: publication.toDay,
          acked: publication.acks.includes(userId),
        }
      : null,
    availRequest,
    ...absences(call, dayLater(today, -7)),
    month: monthSoFar(call),
    push: { key: pushKey },
    profile: contactOf(user),
    call: shifts.some(({ soon }) => soon) ? managersToCall(call) : [],
  }
}
