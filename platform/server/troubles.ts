import type { Fault } from './faults.ts'
import { textOf } from './inputs.ts'
import { sim, type Simulation } from './simulation.ts'
import { resetWorld } from './worlds.ts'

/** Troubles of the server and the network, and a look at what came in. */
export const troubles: Simulation[] = [
  sim<{ type?: unknown; data?: unknown }>('/event', ({ publish, body }) =>
    publish(textOf(body.type, 'An event needs a type'), body.data),
  ),
  sim<Fault>('/fault', ({ world, body }) => world.faults.add(body)),
  sim<{ db?: boolean }>('/health', ({ world, body: { db = false } }) => {
    world.faults.database = db
  }),
  sim('/clear', ({ world }) => world.faults.clear()),
  sim('/streams/end', ({ world }) => world.events.shutDown()),
  sim('/reset', ({ world }) => resetWorld(world)),
  sim('/requests', ({ world }) => world.faults.requests),
]
