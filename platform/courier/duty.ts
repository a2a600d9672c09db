import { runsVenue } from '../../src/core/session/roles.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { stateOf, type Venue, type World } from '../server/world.ts'
import { colleagues } from '../staff/roster.ts'

/** Since when each courier is ready to deliver, by user id. Nobody delivers before saying so. */
export const couriersReadyOf = stateOf((_venue: Venue) => new Map<string, Date>())

function couriers(world: World, venue: Venue) {
  return colleagues(world, venue)
    .filter(({ role }) => role === 'courier')
    .map(({ user }) => user)
}

function duty({ world, venue, user, role }: StaffCall) {
  const ready = couriersReadyOf(venue)
  const team = couriers(world, venue).map(({ id, firstName }) => ({
    userId: id,
    firstName,
    ready: ready.has(id),
    readyAt: ready.get(id),
  }))
  return {
    ready: ready.has(user.id),
    others: [...ready.keys()].filter((id) => id !== user.id).length,
    team: runsVenue(role) ? team : [],
  }
}

function changeDuty(call: StaffCall<{ ready: boolean; userId?: string }>) {
  const { world, venue, user, role, body, publish } = call
  const userId = body.userId ?? user.id
  if (userId !== user.id && !runsVenue(role)) {
    throw new Refusal(403, 'COURIER_CONFIRM_FORBIDDEN')
  }
  if (!couriers(world, venue).some(({ id }) => id === userId)) {
    throw new Refusal(404, 'COURIER_NOT_FOUND')
  }
  const ready = couriersReadyOf(venue)
  if (body.ready) ready.set(userId, new Date())
  else ready.delete(userId)
  publish('takeout.changed')
  publish('presence.changed')
  return duty(call)
}

export const dutyEndpoints: Endpoint[] = [
  staff('GET', '/delivery/ready', duty),
  staff('POST', '/delivery/ready', changeDuty),
  staff('POST', '/delivery/off', ({ venue, user, publish }) => {
    if (couriersReadyOf(venue).delete(user.id)) publish('takeout.changed')
  }),
]
