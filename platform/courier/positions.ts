/*
 * Remembers the last reported position of each courier and tells whether it is recent enough to
 * plan with. A new report replaces the one before, so there is no track of the way.
 */
import { staff, type Endpoint } from '../server/endpoint.ts'
import { numberOf } from '../server/inputs.ts'
import { stateOf, type Venue } from '../server/world.ts'
import type { Position } from '../venue/position.ts'

interface Fix extends Position {
  at: Date
}

const staysFresh = 2 * 60_000

/** Where each courier was last, by user id. */
export const positionsOf = stateOf((_venue: Venue) => new Map<string, Fix>())

/**
 * A fix 119 seconds old is still fresh; at 120 seconds it no longer is.
 */
export function isFresh({ at }: Fix): boolean {
  return Date.now() - at.getTime() < staysFresh
}

/** Where the courier is, as far as that is still true. */
export function freshPosition(venue: Venue, userId: string): Position | undefined {
  // An old fix stays in the map: the overview still shows it, marked as not fresh, while the run
  // plan gets undefined from here.
  const fix = positionsOf(venue).get(userId)
  return fix && isFresh(fix) ? fix : undefined
}

export const positionEndpoints: Endpoint[] = [
  staff<Partial<Position>>('POST', '/delivery/position', ({ venue, user, body }) => {
    const lat = numberOf(body.lat, -90, 90)
    const lng = numberOf(body.lng, -180, 180)
    positionsOf(venue).set(user.id, { lat, lng, at: new Date() })
  }),
]
