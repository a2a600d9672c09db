import type { EventType } from './eventHub.ts'
import type { Venue, World } from './world.ts'

export interface SimulationCall<Body = unknown> {
  world: World
  venue: Venue
  body: Body
  publish(type: EventType, data?: unknown): void
}

/** Something that guests, devices or the network do, raised by `POST /sim/…`. */
export interface Simulation {
  path: string
  run(call: never): unknown
}

export function sim<Body = unknown>(
  path: string,
  run: (call: SimulationCall<Body>) => unknown,
): Simulation {
  return { path, run }
}
