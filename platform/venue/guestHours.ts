import { staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { textOf } from '../server/inputs.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { businessDay, dayLater, momentAt } from './clock.ts'
import { hoursStatus, isOpenAt, openingHoursOf, seedOpeningHours } from './openingHours.ts'
import { management } from './rights.ts'

/** What somebody has decided by hand against the plan: open or closed for guests. */
interface Decision {
  /** The business day that it is for; without it, it holds until somebody decides anew. */
  day?: string
  open: boolean
  until?: string
  by: string
}

/**
 * The demo evening never ends: outside the seeded hours somebody has kept the venue open. Hours that
 * were changed since are to be seen, not overruled.
 */
const guestHoursOf = stateOf((venue: Venue): { decision: Decision | null } => ({
  decision:
    venue.isNew || isOpenAt(venue, new Date(), seedOpeningHours(venue))
      ? null
      : { open: true, until: '23:59', by: 'Marek' },
}))

/** What was decided for today holds until the hour that was named, else as long as the day. */
function decisionOf(venue: Venue): Decision | null {
  const { decision } = guestHoursOf(venue)
  if (!decision?.day) return decision
  const { day, until } = decision
  const isNight = until !== undefined && until < '04:00'
  const end = until && momentAt(venue, isNight ? dayLater(day, 1) : day, until)
  return day === businessDay(venue) && (!end || Date.now() < end.getTime()) ? decision : null
}

function guestHours(venue: Venue) {
  const plan = hoursStatus(venue)
  const decision = decisionOf(venue)
  const open = decision ? decision.open : plan.status === 'open'
  return {
    status: {
      status: open ? 'open' : 'closed',
      until: open ? (decision?.until ?? plan.until ?? null) : null,
      overrideBy: decision?.by ?? null,
    },
    automatic: decision === null,
    hoursConfigured: openingHoursOf(venue).weekly.length > 0,
    businessDay: businessDay(venue),
  }
}

function decide(call: StaffCall, decision: Omit<Decision, 'by' | 'day'> | null) {
  const { venue, user, publish } = call
  guestHoursOf(venue).decision = decision && {
    ...decision,
    day: businessDay(venue),
    by: user.firstName,
  }
  publish('hours.changed')
  return guestHours(venue)
}

export const guestHoursEndpoints: Endpoint[] = [
  staff('GET', '/venue/hours/service', ({ venue }) => guestHours(venue)),
  management('POST', '/venue/hours/service/open', (call) => decide(call, { open: true })),
  management('POST', '/venue/hours/service/close', (call) => decide(call, { open: false })),
  management('POST', '/venue/hours/service/reset', (call) => decide(call, null)),
  management<{ until: string }>('POST', '/venue/hours/service/extend', (call) =>
    decide(call, { open: true, until: textOf(call.body.until, 'TIME_INVALID') }),
  ),
]
