/*
 * Keeps who is ready to deliver at a venue and lets staff change it. One map per venue holds the
 * moment each person became ready; the other courier code reads it to decide who may take orders
 * or be handed them. Going off duty removes the entry and also gives back the orders that haven't
 * left yet, so both ways of ending duty go through the same helper.
 */
import type { CourierDuty } from '../../src/courier/records.ts'
import { runsVenue } from '../../src/core/session/roles.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { stateOf, type Venue, type World } from '../server/world.ts'
import { colleagues } from '../staff/crew.ts'
import { deliveryOf, isOnRoad, jobsOf } from './jobs.ts'

/** Since when each courier is ready to deliver, by user id. Nobody delivers before saying so. */
export const couriersReadyOf = stateOf((_venue: Venue) => new Map<string, Date>())

/** Those of this role, and whoever else has said that they deliver today. */
export function couriers(world: World, venue: Venue) {
  const ready = couriersReadyOf(venue)
  return colleagues(world, venue)
    .filter(({ role, user }) => role === 'courier' || ready.has(user.id))
    .map(({ user }) => user)
}

/** What still waits at the venue is for the others. */
function endDuty(venue: Venue, userId: string): boolean {
  // Orders on the road stay with their courier, who has the bag. jobsOf returns a fresh array, so
  // clearing the owner here doesn't disturb the loop.
  for (const job of jobsOf(venue, userId)) {
    if (!isOnRoad(job)) deliveryOf(job).courierUserId = undefined
  }
  // True if the person had been ready, which lets a caller tell a real change from a repeated one.
  return couriersReadyOf(venue).delete(userId)
}

function duty({ world, venue, user, role }: StaffCall): CourierDuty {
  const ready = couriersReadyOf(venue)
  const team = couriers(world, venue).map(({ id, firstName }) => ({
    userId: id,
    firstName,
    ready: ready.has(id),
    readyAt: ready.get(id)?.toISOString(),
  }))
  // Who doesn't run the venue gets an empty team and just the number of other ready people.
  return {
    ready: ready.has(user.id),
    others: [...ready.keys()].filter((id) => id !== user.id).length,
    team: runsVenue(role) ? team : [],
  }
}

function changeDuty(call: StaffCall<{ ready: boolean; userId?: string }>) {
  const { world, venue, user, role, body, publish } = call
  const userId = body.userId ?? user.id
  // Anyone may change their own duty, whatever their role; for someone else's one has to run the
  // venue.
  if (userId !== user.id && !runsVenue(role)) {
    throw new Refusal(403, 'COURIER_CONFIRM_FORBIDDEN')
  }
  // A colleague must already count among the couriers, by role or by being ready. The caller skips
  // this check, and so others of the staff can join for the day.
  if (userId !== user.id && !couriers(world, venue).some(({ id }) => id === userId)) {
    throw new Refusal(404, 'COURIER_NOT_FOUND')
  }
  const ready = couriersReadyOf(venue)
  // A repeated "ready" keeps the first time: ready at 10:00 and sent again at 11:00, readyAt stays
  // 10:00.
  if (!body.ready) endDuty(venue, userId)
  else if (!ready.has(userId)) ready.set(userId, new Date())
  publish('takeout.changed')
  publish('presence.changed')
  return duty(call)
}

export const dutyEndpoints: Endpoint[] = [
  staff('GET', '/delivery/ready', duty),
  staff('POST', '/delivery/ready', changeDuty),
  staff('POST', '/delivery/off', ({ venue, user, publish }) => {
    if (endDuty(venue, user.id)) publish('takeout.changed')
  }),
]
