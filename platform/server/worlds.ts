import { demoSeed } from '../seed/people.ts'
import { World } from './world.ts'

const worlds = new Map<string, World>()

/** The world at this base address, fresh from the seed when it is first asked for. */
export function worldAt(base: string): World {
  let world = worlds.get(base)
  if (!world) {
    const { users, venues } = demoSeed()
    world = new World(base, users, venues)
    worlds.set(base, world)
  }
  return world
}

/** Back to the evening's beginning. */
export function resetWorld(world: World) {
  world.events.shutDown()
  worlds.delete(world.base)
}
