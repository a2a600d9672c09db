/*
 * Answers what a courier's screen needs: the deliveries they may see, who is ready, their own run
 * and what was cancelled lately. Open sessions are turned into flat jobs first and filtered by
 * viewer afterwards. Being ready or running the venue opens the whole list; others see just the
 * orders that carry their id. The distance helper also serves the managers' overview.
 */
import type { CancelledDelivery, DeliveryJob, DeliveryQueue } from '../../src/courier/records.ts'
import { runsVenue } from '../../src/core/session/roles.ts'
import { staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { serviceOf } from '../service/service.ts'
import { colleagues } from '../staff/crew.ts'
import { isTakeout, takeoutStatus, type TakeoutSession } from '../takeout/orders.ts'
import { metresBetween } from '../venue/position.ts'
import { couriersReadyOf } from './duty.ts'
import { amountToCollect, contentsOf, openDeliveries, placeOf, readyInMinutes } from './jobs.ts'
import { planRun } from './run.ts'

/** So long a courier hears of what was cancelled. */
const toldFor = 2 * 3_600_000

/**
 * Whole metres from the venue to the place that placeOf works out. Undefined, not 0, when either
 * end is unknown.
 */
export function distanceOf(venue: Venue, session: TakeoutSession): number | undefined {
  const place = placeOf(venue, session)
  if (!venue.position || !place) return undefined
  return Math.round(metresBetween(venue.position, place))
}

function job(venue: Venue, session: TakeoutSession, names: Map<string, string>): DeliveryJob {
  const { id: sessionId, takeout, openedAt } = session
  const { courierUserId, asap = false } = takeout.delivery ?? {}
  const place = placeOf(venue, session)
  // The plan is that of the order's courier, not of whoever looks. Orders without a courier have
  // no plan, and an order left out of the current run has no stop in it.
  const stop = courierUserId ? planRun(venue, courierUserId).stops.get(sessionId) : undefined
  // An order without a slot shows the time it was opened instead, unless it is wanted as soon as
  // possible; then slotAt stays empty. The courier's name is missing if they aren't among the
  // colleagues.
  return {
    sessionId,
    pickupCode: takeout.pickupCode,
    status: takeoutStatus(session),
    courierUserId,
    courierName: names.get(courierUserId ?? ''),
    runSeq: stop?.seq,
    runEtaMinutes: stop?.etaMinutes,
    distanceM: distanceOf(venue, session),
    slotAt: asap ? undefined : (takeout.slotAt ?? openedAt),
    asap,
    addressLine: takeout.addressLine ?? '',
    addressCity: takeout.addressCity ?? '',
    addressNote: takeout.addressNote,
    deliveryLat: place?.lat,
    deliveryLng: place?.lng,
    readyInMinutes: readyInMinutes(session),
    collect: amountToCollect(session),
    // Guests of other platforms can be called only.
    canAsk: !takeout.provider,
    contactName: takeout.contactName,
    contactPhone: takeout.contactPhone,
    items: contentsOf(session),
  }
}

/** What this courier had, or could have taken. */
function cancelledFor({ venue, user }: StaffCall): CancelledDelivery[] {
  const { sessions, history } = serviceOf(venue)
  const cancelled = sessions.filter(isTakeout).filter(({ status, takeout }) => {
    // An order that nobody had taken counts as the viewer's own through this default, and so
    // passes the comparison below. One that another courier had is left out.
    const { courierUserId = user.id } = takeout.delivery ?? {}
    return status === 'cancelled' && takeout.channel === 'delivery' && courierUserId === user.id
  })
  return cancelled.flatMap(({ id: sessionId, takeout: { pickupCode } }) => {
    // The last such entry counts, should a session have several. Its time decides how long the
    // news is shown: cancelled at 12:00, it is gone after 14:00. Without an entry the order isn't
    // told of at all.
    const end = history.findLast((one) => one.sessionId === sessionId && one.type === 'guest_left')
    if (!end || Date.now() - Date.parse(end.time) > toldFor) return []
    return { sessionId, pickupCode, reason: end.detail }
  })
}

/** Who doesn't deliver today sees only what is still theirs. */
function queue(call: StaffCall): DeliveryQueue {
  const { world, venue, user, role } = call
  const ready = couriersReadyOf(venue)
  const names = new Map(colleagues(world, venue).map((one) => [one.user.id, one.user.firstName]))
  const atWork = ready.has(user.id)
  // Someone who has gone off duty with a bag on the road still finds that order here, though not
  // the others.
  const seesAll = atWork || runsVenue(role)
  return {
    orders: openDeliveries(venue)
      .map((session) => job(venue, session, names))
      .filter(({ courierUserId }) => seesAll || courierUserId === user.id),
    couriers: [...ready.keys()].map((userId) => ({ userId, name: names.get(userId) ?? '' })),
    run: planRun(venue, user.id).run,
    venue: { latitude: venue.position?.lat, longitude: venue.position?.lng },
    atWork,
    cancelledRecently: seesAll ? cancelledFor(call) : [],
  }
}

export const queueEndpoints: Endpoint[] = [staff('GET', '/delivery/queue', queue)]
