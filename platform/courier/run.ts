/*
 * Plans a courier's run from their open jobs: groups orders by house, sorts the houses by distance
 * from the venue and adds up riding, waiting and door time along the way. The plan isn't kept, so
 * each call reflects the present jobs, kitchen times and position. Once something is on the road,
 * the run consists of just those orders.
 */
import { groupBy } from '../../src/core/groupBy.ts'
import type { CourierRun } from '../../src/courier/records.ts'
import type { Venue } from '../server/world.ts'
import { takeoutStatus } from '../takeout/orders.ts'
import { metresBetween, type Position } from '../venue/position.ts'
import { houseOf, isOnRoad, jobsOf, placeOf, readyInMinutes } from './jobs.ts'
import { freshPosition } from './positions.ts'

const minutesPerKm = 4
const minutesAtDoor = 3
/** Whoever is nearer stands at the venue. */
const atVenue = 150

interface Stop {
  /** The stop's place in the run, from 1. */
  seq: number
  etaMinutes: number
}

interface Plan {
  /** By session id; orders that aren't part of the run have none. */
  stops: Map<string, Stop>
  run?: CourierRun
}

/**
 * An unknown end costs no time, so a missing address or venue position shortens the estimate
 * instead of breaking it.
 */
function ride(from: Position | undefined | null, to: Position | undefined | null): number {
  return from && to ? (metresBetween(from, to) / 1000) * minutesPerKm : 0
}

/**
 * Houses without a known place count as 0 metres away and so come first in the route.
 */
function awayFrom({ position }: Venue, place: Position | undefined): number {
  return position && place ? metresBetween(position, place) : 0
}

/** From the nearest house to the farthest, and back: the plan of a courier's run. */
export function planRun(venue: Venue, userId: string): Plan {
  const jobs = jobsOf(venue, userId)
  const onRoad = jobs.filter(isOnRoad)
  const isRiding = onRoad.length > 0
  const inRun = isRiding ? onRoad : jobs
  const position = freshPosition(venue, userId)
  // The courier waits for the slowest order: 5 and 12 minutes give 12. The 0 also covers an empty
  // list, where Math.max alone would give -Infinity.
  const kitchen = isRiding ? 0 : Math.max(0, ...jobs.map((job) => readyInMinutes(job) ?? 0))

  const route = [...groupBy(inRun, houseOf).values()]
    .map((orders) => ({ orders, place: orders[0] && placeOf(venue, orders[0]) }))
    .sort((a, b) => awayFrom(venue, a.place) - awayFrom(venue, b.place))

  const stops = new Map<string, Stop>()
  let minutes = kitchen
  // A rider starts from their fresh position; without one, and before departure, the route starts
  // at the venue.
  let here = (isRiding ? position : undefined) ?? venue.position
  // With 10 minutes of kitchen, a first house 1 km away and a second 2 km further, the stops are
  // due at 10 + 4 = 14 and 14 + 3 + 8 = 25. Orders for one house share seq and time, and the door
  // time is added once.
  for (const [index, { orders, place }] of route.entries()) {
    minutes += ride(here, place)
    for (const { id } of orders) stops.set(id, { seq: index + 1, etaMinutes: Math.ceil(minutes) })
    minutes += minutesAtDoor
    here = place ?? here
  }
  // With no stops there is no run at all; callers have to expect it missing.
  if (!route.length) return { stops }

  const ready = jobs.filter((job) => takeoutStatus(job) === 'ready')
  const approach = position && awayFrom(venue, position) > atVenue
  return {
    stops,
    run: {
      depart: {
        reason: isRiding ? 'riding' : 'ready',
        now: !isRiding && ready.length === jobs.length,
        waitMinutes: kitchen,
      },
      kitchenHasReady: ready.length > 0,
      kitchenReadyInMinutes: kitchen,
      stops: route.length,
      returnMinutes: Math.ceil(minutes + ride(here, venue.position)),
      approachMinutes:
        approach && !isRiding ? Math.ceil(ride(position, venue.position)) : undefined,
    },
  }
}
