/*
 * Decides which sound, if any, a live event makes for one person; nothing is played here.
 * `signalForEvent` answers at once for food, guests, buffet, takeout and messages, by role, user
 * and desk. `reservationSignalFor` is asynchronous, since some bookings first have to be checked
 * against today's service. Each gives undefined for the events of the other.
 */
import type { LiveEventType } from '@/core/live/events'
import { isReservationToday, type ReservationStart } from '@/core/time/businessDay'
import type { SignalKind } from './tones'

/** The live events that may sound, depending on who hears them. */
export const routedSignalEvents = [
  'food.ready',
  'guest.call',
  'guest.bill',
  'guest.paid',
  'guest.arrived',
  'guest.joined',
  'order.bulk',
  'staff.message',
  'buffet.refill',
  'buffet.plan',
  'buffet.ready',
  'takeout.ready',
  'takeout.cancelled',
  'reservation.created',
  'reservation.held',
  'reservation.sign',
  'reservation.cancelled',
  'reservation.changed',
  'reservation.conflict',
  'reservation.noshow',
  'reservation.unverified',
] as const satisfies LiveEventType[]

/**
 * Follows the list above. An event added there without a case in either switch compiles, but falls
 * to the defaults and stays silent.
 */
export type RoutedSignalEvent = (typeof routedSignalEvents)[number]

/** What the routing reads of an event. */
export interface SignalDetail extends ReservationStart {
  /**
   * Of unknown type, so it is compared as text: the number 7 matches the user "7".
   */
  toUserId?: unknown
  /**
   * Goes before `stationKind` when both are set.
   */
  handledBy?: string
  stationKind?: string
  kitchen?: number
  bar?: number
  buffet?: number
  /** "moved" for a booking that was moved. */
  kind?: string
}

interface Listener {
  role: string
  userId: string
  /** The person's desk has the buffet tab. */
  buffetDesk: boolean
}

const guestsAndTables = ['owner', 'manager', 'waiter']
/**
 * Also the only roles that hear bookings, see `reservationSignalFor`.
 */
const counter = ['bar', 'waiter', 'owner', 'manager']
const buffetHands = ['waiter', 'supply', 'owner', 'manager']

/** The sound of an event for this person; nothing when it isn't theirs to hear. */
export function signalForEvent(
  type: RoutedSignalEvent,
  detail: SignalDetail,
  { role, userId, buffetDesk }: Listener,
): SignalKind | undefined {
  const heardBy = (roles: string[], kind: SignalKind) => (roles.includes(role) ? kind : undefined)
  // Without the buffet tab the list is empty, so no role matches, not even the owner's.
  const buffet = buffetDesk ? buffetHands : []
  switch (type) {
    case 'staff.message':
      // An empty `userId` hears nothing, even if the message's `toUserId` is empty as well.
      return userId && String(detail.toUserId) === userId ? 'staff.message' : undefined
    case 'buffet.refill': {
      // `||` passes over empty strings too. Handled by "bar" at a "kitchen" station gives "bar";
      // with neither set it is the kitchen.
      const station = detail.handledBy || detail.stationKind || 'kitchen'
      // A station of any other name has no cooks, so its refill sounds for nobody, unless it is
      // the buffet.
      const cooks = station === 'kitchen' || station === 'bar' ? [station] : []
      return heardBy(station === 'buffet' ? buffet : cooks, 'buffet.refill')
    }
    case 'buffet.ready':
      return heardBy(buffet, 'buffet.refill')
    case 'buffet.plan':
      return heardBy(plannedFor(detail, buffetDesk), 'buffet.plan')
    case 'takeout.ready':
      return heardBy(counter, 'food.ready')
    case 'takeout.cancelled':
      return heardBy(counter, 'order.cancelled')
    case 'guest.arrived':
    case 'guest.joined':
      return heardBy(counter, 'guest.new')
    case 'food.ready':
    case 'guest.call':
    case 'guest.bill':
    case 'guest.paid':
    case 'order.bulk':
      // These events are named like their sounds, so the narrowed type serves as the kind;
      // renaming either side breaks the build.
      return heardBy(guestsAndTables, type)
    default:
      return undefined
  }
}

/**
 * Several stations can share a plan: a kitchen of 0 and a bar of 3 give only "bar", while counts
 * above zero for both give both. Owner and manager aren't added, though they hear a buffet's
 * refill.
 */
function plannedFor({ kitchen = 0, bar = 0, buffet = 0 }: SignalDetail, buffetDesk: boolean) {
  return [
    ...(kitchen > 0 ? ['kitchen'] : []),
    ...(bar > 0 ? ['bar'] : []),
    ...(buffet > 0 && buffetDesk ? ['waiter', 'supply'] : []),
  ]
}

/** Bookings sound only for today's service, except what needs somebody at once. */
export async function reservationSignalFor(
  type: RoutedSignalEvent,
  detail: SignalDetail,
  role: string,
): Promise<SignalKind | undefined> {
  // Comes first, so that no date is looked up for a role that hears no bookings.
  if (!counter.includes(role)) return undefined
  const ifToday = async (kind: SignalKind) =>
    (await isReservationToday(detail)) ? kind : undefined
  switch (type) {
    case 'reservation.held':
    // Sounds for any day, without a look at the start.
    case 'reservation.sign':
      return 'reservation.new'
    case 'reservation.created':
      return ifToday('reservation.new')
    case 'reservation.cancelled':
      return ifToday('reservation.cancelled')
    case 'reservation.changed':
      // Other changes stay silent, even today's.
      return detail.kind === 'moved' ? ifToday('reservation.new') : undefined
    case 'reservation.conflict':
    case 'reservation.noshow':
    case 'reservation.unverified':
      return 'reservation.alarm'
    default:
      return undefined
  }
}
