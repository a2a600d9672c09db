/*
 * Finds the simulation whose path matches exactly, picks a venue and runs it with a `publish` that
 * reaches this venue. Whatever it returns or throws becomes JSON.
 */
import { simulations } from '../simulations.ts'
import { Refusal } from './endpoint.ts'
import type { EventType } from './eventHub.ts'
import type { World } from './world.ts'

/** Answers `POST /sim/…`. */
export async function simulate(world: World, path: string, request: Request): Promise<Response> {
  const found = simulations.find((simulation) => simulation.path === path)
  if (!found || request.method !== 'POST') {
    return Response.json({ error: `No simulation at POST ${path}` }, { status: 404 })
  }
  try {
    const text = await request.text()
    // An empty body counts as `{}`; malformed JSON throws and ends as a 400 below.
    const body = (text ? JSON.parse(text) : {}) as { venue?: string }
    // Without a name the world's first venue is meant; an unknown name gives a 404 instead of
    // falling back to it.
    const [demo] = world.venues
    const named = world.venues.find(({ name }) => name === body.venue)
    const venue = body.venue === undefined ? demo : named
    if (!venue) throw new Refusal(404, `No venue "${body.venue}"`)
    const publish = (type: EventType, data: unknown = {}) =>
      world.events.publish(type, data, { venueId: venue.id })
    // `run` takes `never` because each simulation declares its own body type, so the body arrives
    // unchecked.
    const result = await found.run({ world, venue, body, publish } as never)
    return Response.json(result ?? {})
  } catch (error) {
    // Raised by hand as often as by tests: whoever mistyped something reads what.
    const { message } = error as Error
    return Response.json(
      { error: message },
      { status: error instanceof Refusal ? error.status : 400 },
    )
  }
}
