/*
 * Builds the managers' picture of all deliveries: the couriers with their stops, the orders that
 * wait for a courier, and what was delivered this business day. Nothing is stored here; each
 * request works it out anew from the open sessions, the readiness map, the last positions and the
 * planned runs. An open delivery appears under its courier or among the waiting, depending on
 * whether it has an owner. Proof photos stay out of the picture and are fetched one by one.
 */
import type {
  CourierOverviewState,
  CourierStop,
  OverviewCourier,
  OverviewDelivery,
} from '../../src/courier/records.ts'
import { Refusal, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import type { User, Venue } from '../server/world.ts'
import { serviceOf } from '../service/service.ts'
import { isTakeout, takeoutStatus, type TakeoutSession } from '../takeout/orders.ts'
import { businessDay } from '../venue/clock.ts'
import { management } from '../venue/rights.ts'
import { couriers, couriersReadyOf } from './duty.ts'
import {
  findDelivery,
  isOnRoad,
  jobsOf,
  openDeliveries,
  placeOf,
  readyInMinutes,
  readySince,
} from './jobs.ts'
import { isFresh, positionsOf } from './positions.ts'
import { distanceOf } from './queue.ts'
import { planRun } from './run.ts'

function named({ id: sessionId, takeout }: TakeoutSession): OverviewDelivery {
  const { pickupCode, provider, externalNo, addressLine = '', addressCity = '' } = takeout
  return { sessionId, pickupCode, provider, externalNo, addressLine, addressCity }
}

/**
 * Spreading placeOf adds lat and lng, or nothing when the place is unknown. An order wanted as
 * soon as possible shows no slot, even if one is stored.
 */
function described(venue: Venue, session: TakeoutSession) {
  const { slotAt, delivery } = session.takeout
  const asap = delivery?.asap ?? false
  return {
    ...named(session),
    ...placeOf(venue, session),
    status: takeoutStatus(session),
    asap,
    slotAt: asap ? undefined : slotAt,
    readyInMinutes: readyInMinutes(session),
  }
}

/**
 * Minutes past the slot at the expected arrival. Slot 12:00, now 12:10 and 5 minutes to go give
 * 15; slot 12:30, now 12:00 and 20 minutes to go give -10, which is early. Without a slot, or when
 * wanted as soon as possible, nothing is late.
 */
function lateBy({ takeout: { slotAt, delivery } }: TakeoutSession, etaMinutes: number): number {
  if (!slotAt || delivery?.asap) return 0
  return Math.round((Date.now() - Date.parse(slotAt)) / 60_000 + etaMinutes)
}

function courier(venue: Venue, { id: userId, firstName: name }: User): OverviewCourier {
  const jobs = jobsOf(venue, userId)
  const { stops, run } = planRun(venue, userId)
  // ISO times in UTC sort as text in order of time, so the first is the earliest departure among
  // the open jobs.
  const left = jobs.flatMap(({ takeout }) => takeout.delivery?.leftAt ?? []).sort()
  const fix = positionsOf(venue).get(userId)
  const stopOf = (session: TakeoutSession): CourierStop => {
    // While the courier rides, jobs still at the venue aren't in the plan: they have no seq, no
    // arrival and no lateness, and the sort below puts them last.
    const { seq, etaMinutes } = stops.get(session.id) ?? {}
    const lateMinutes = etaMinutes === undefined ? undefined : lateBy(session, etaMinutes)
    return { ...described(venue, session), seq, etaMinutes, lateMinutes }
  }
  return {
    userId,
    name,
    atWork: couriersReadyOf(venue).has(userId),
    state: jobs.some(isOnRoad) ? 'riding' : jobs.length ? 'loading' : 'free',
    ridingSince: left[0],
    position: fix && { lat: fix.lat, lng: fix.lng, fresh: isFresh(fix), at: fix.at.toISOString() },
    stops: jobs.map(stopOf).sort((a, b) => (a.seq ?? 99) - (b.seq ?? 99)),
    returnMinutes: run?.returnMinutes,
    approachMinutes: run?.approachMinutes,
  }
}

function overview(call: StaffCall): CourierOverviewState {
  const { world, venue } = call
  const all = couriers(world, venue)
  // Looks through all users of the world, not just today's couriers, so a name remains after its
  // owner stops delivering. No match gives an empty name.
  const nameOf = (id?: string) => world.users.find((user) => user.id === id)?.firstName ?? ''
  const delivered = serviceOf(venue)
    .sessions.filter(isTakeout)
    .flatMap((session) => {
      const { proof, courierUserId } = session.takeout.delivery ?? {}
      // The day is that of the proof, not of the order. Sessions without proof drop out, as
      // flatMap adds nothing for an empty array.
      if (!proof || businessDay(venue, new Date(proof.at)) !== businessDay(venue)) return []
      const { at: deliveredAt, outcome, photo } = proof
      const courierName = nameOf(courierUserId)
      return { ...named(session), deliveredAt, courierName, outcome, hasPhoto: photo !== undefined }
    })
  return {
    venue: venue.position && { ...venue.position, name: venue.name },
    couriers: all.map((user) => courier(venue, user)),
    waiting: openDeliveries(venue)
      .filter(({ takeout }) => !takeout.delivery?.courierUserId)
      .map((session) => ({
        ...described(venue, session),
        distanceM: distanceOf(venue, session),
        readySince: readySince(session),
      })),
    delivered: delivered.sort((a, b) => b.deliveredAt.localeCompare(a.deliveredAt)),
    venueCouriers: all.length,
  }
}

export const overviewEndpoints: Endpoint[] = [
  management('GET', '/delivery/overview', overview),

  management('GET', '/delivery/:id/proof-photo', ({ venue, params }) => {
    // An unknown order, one that is no delivery and one without a photo all end in a refusal.
    const dataUrl = findDelivery(venue, params.id).takeout.delivery?.proof?.photo
    if (!dataUrl) throw new Refusal(404, 'NOT_FOUND')
    return { dataUrl }
  }),
]
