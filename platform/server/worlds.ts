import { demoSeed } from '../seed/demoSeed.ts'
import { World } from './world.ts'

const worlds = new Map<string, World>()

/** The world at this base address, fresh from the seed when it is first asked for. */
export function worldAt(base: string): World {
  let world = worlds.get(base)
  if (!world) {
    const { users, venues } = demoSeed()
    world = openWorld(new World(base, users, venues))
  }
  return world
}

/** Puts a world at its base address, in the place of the one that was there. */
export function openWorld(world: World): World {
  worlds.set(world.base, world)
  return world
}

/** Back to the evening's beginning. */
export function resetWorld(world: World) {
  world.events.shutDown()
  worlds.delete(world.base)
}
