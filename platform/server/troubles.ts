/*
 * Lets a caller of `POST /sim/…` disturb one world: most entries act on its faults or its event
 * hub, while a reset removes the world so that the next request seeds it anew.
 */
import { Refusal } from './endpoint.ts'
import type { EventType } from './eventHub.ts'
import type { Fault } from './faults.ts'
import { sim, type Simulation } from './simulation.ts'
import { resetWorld } from './worlds.ts'

/** Troubles of the server and the network, and a look at what came in. */
export const troubles: Simulation[] = [
  sim<{ type?: EventType; data?: unknown }>('/event', ({ publish, body: { type, data } }) => {
    if (!type) throw new Refusal(400, 'An event needs a type')
    publish(type, data)
  }),
  sim<Fault>('/fault', ({ world, body }) => world.faults.add(body)),
  sim<{ db?: boolean }>('/health', ({ world, body: { db = false } }) => {
    // An empty body reports the database as down; `/clear` without a path brings it back.
    world.faults.database = db
  }),
  sim<{ path?: string }>('/clear', ({ world, body }) => world.faults.clear(body.path)),
  sim('/streams/end', ({ world }) => world.events.shutDown()),
  sim('/reset', ({ world }) => resetWorld(world)),
  sim('/requests', ({ world }) => world.faults.requests),
]
