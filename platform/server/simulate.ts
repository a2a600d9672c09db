import { simulations } from '../simulations.ts'
import { Refusal } from './endpoint.ts'
import type { World } from './world.ts'

/** Answers `POST /sim/…`. */
export async function simulate(world: World, path: string, request: Request): Promise<Response> {
  const found = simulations.find((simulation) => simulation.path === path)
  const [venue] = world.venues
  if (!found || !venue || request.method !== 'POST') {
    return Response.json({ error: `No simulation at POST ${path}` }, { status: 404 })
  }
  const text = await request.text()
  const publish = (type: string, data: unknown = {}) =>
    world.events.publish(type, data, { venueId: venue.id })
  try {
    const body = text ? (JSON.parse(text) as unknown) : {}
    const result = await found.run({ world, venue, body, publish } as never)
    return Response.json(result ?? {})
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return Response.json({ error: error.code }, { status: error.status })
  }
}
