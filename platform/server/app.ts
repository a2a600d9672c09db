/*
 * Answers the platform's addresses. `platformFetch` takes the world from the address prefix and
 * passes the request to a simulation, an outside page, the help or the API. An API call goes
 * through `answer`, which notes it and plays any prepared fault, and then `perform`, which checks
 * access, runs the endpoint and publishes its events. The world travels in the Hono environment,
 * so one router serves all worlds.
 */
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import type { HttpBindings } from '@hono/node-server'
import { Hono, type Context } from 'hono'
import { cors } from 'hono/cors'
import { signedIn } from '../account/sessions.ts'
import { helpSite } from '../help/help.ts'
import { noteUse } from '../staff/worktime/traces.ts'
import { checkVenueAccess } from '../venue/access.ts'
import { mapService } from '../venue/mapServices.ts'
import { endpoints } from '../endpoints.ts'
import { processorPage } from '../venue/payouts.ts'
import { Refusal, type Call, type Endpoint } from './endpoint.ts'
import { envelope, readBody, replyOf } from './exchange.ts'
import type { Fault } from './faults.ts'
import { liveStream } from './liveStream.ts'
import { simulate } from './simulate.ts'
import type { World } from './world.ts'
import { worldAt } from './worlds.ts'

interface Env {
  Bindings: HttpBindings & { world: World }
}

/** Other ports of this machine may call, such as a training server's; other sites may not. */
const onThisMachine = /^https?:\/\/(localhost|127\.0\.0\.1)(:\d+)?$/

const api = new Hono<Env>().basePath('/api/v1')

api.use(
  cors({
    // Repeats the caller's origin instead of "*", which browsers refuse for requests with
    // credentials.
    origin: (origin) => (onThisMachine.test(origin) ? origin : null),
    credentials: true,
    exposeHeaders: ['x-session-token'],
    allowHeaders: [
      'X-Device-Key',
      'X-Platform',
      'X-Device-FP',
      'X-Client',
      'Accept-Language',
      'Idempotency-Key',
      'Authorization',
      'Content-Type',
    ],
  }),
)
api.get('/events/stream', (c) => {
  const { world } = c.env
  // The stream doesn't pass through `answer`, so it asks for its fault itself. A status wins over
  // a lost connection here.
  const fault = world.faults.next('GET', '/events/stream')
  if (fault?.status) return faultyReply(fault)
  return fault?.lose ? hangUp(c) : liveStream(world, c.req.raw)
})

// "/sessions/open" has to be tried before "/sessions/:id".
for (const endpoint of [...endpoints].sort((a, b) => parameters(a) - parameters(b))) {
  // Hono tries routes in the order they were added, hence the sorting.
  api.on(endpoint.method, endpoint.path, (c) => answer(c, endpoint))
}
// Has to be added last, or it would answer for the endpoints too.
api.all('*', (c) => {
  console.warn(`[platform] nothing at ${c.req.method} ${c.req.path}`)
  return envelope(404, null, 'NOT_FOUND')
})

/**
 * One more than the number of parameters: "/sessions/open" gives 1 and "/sessions/:id" gives 2.
 * Only the order matters.
 */
function parameters({ path }: Endpoint): number {
  return path.split('/:').length
}

/**
 * The addresses below which the platform answers: the main world's and all others'. Drawings for the
 * help are files of the application.
 */
export const platformAddress =
  /^(\/_s\/[^/]+|\/_train)?(\/(?:api\/v1|sim|help(?!\/[\w-]+\.svg$)|outside|[a-z]{2}\/pomoc-qesh)\/.*)$/

/**
 * "/_train/api/v1/rooms" splits into the base "/_train" and the rest "/api/v1/rooms". The main
 * world has an empty base.
 */
export async function platformFetch(request: Request, node: HttpBindings): Promise<Response> {
  const url = new URL(request.url)
  const [, base = '', rest = ''] = platformAddress.exec(url.pathname) ?? []
  const world = worldAt(base)
  if (rest.startsWith('/sim/')) return simulate(world, rest.slice('/sim'.length), request)
  // Has to come before the wider "/outside/" below.
  if (rest.startsWith('/outside/payouts')) return processorPage(world, url, request.method)
  if (rest.startsWith('/outside/')) return mapService(rest, url)
  if (!rest.startsWith('/api/')) return helpSite(rest)
  // Without the world's prefix the path fits the router's base path. The query stays.
  url.pathname = rest
  return api.fetch(new Request(url, request), { ...node, world })
}

async function answer(c: Context<Env>, endpoint: Endpoint): Promise<Response> {
  const { world } = c.env
  const path = c.req.path.slice('/api/v1'.length)
  // Broken JSON becomes undefined and is refused, whereas an empty body is null and goes on, to
  // become `{}` in `perform`.
  const body = await readBody(c.req.raw).catch(() => undefined)
  if (body === undefined) return envelope(400, null, 'BAD_REQUEST')
  // Noted before faults and access checks, so refused calls are on record too.
  world.faults.note({
    method: endpoint.method,
    path: path + new URL(c.req.url).search,
    headers: Object.fromEntries(c.req.raw.headers),
    body,
  })
  const fault = world.faults.next(endpoint.method, path)
  if (fault?.delay) await world.faults.pass(fault)
  // A plain faulty status means that the endpoint never ran and nothing changed.
  if (fault?.status && !fault.lose) return faultyReply(fault)

  // With `lose` the endpoint does its work first, and only then is its reply replaced or the
  // connection cut.
  const reply = await perform(c, endpoint, body)
  if (!fault?.lose) return reply
  return fault.status ? faultyReply(fault) : hangUp(c)
}

/**
 * A fault with an error or data looks like the platform's own reply. Otherwise the caller gets
 * HTML instead of JSON, as from a proxy in between, with 502 unless the fault says otherwise.
 */
function faultyReply({ status = 502, error, data }: Fault): Response {
  if (error || data) return envelope(status, data ?? null, error ?? null)
  const headers = { 'Content-Type': 'text/html' }
  return new Response('<!doctype html><title>Proxy</title>', { status, headers })
}

async function perform(c: Context<Env>, endpoint: Endpoint, body: unknown): Promise<Response> {
  const { world } = c.env
  const call: Call = {
    world,
    origin: new URL(c.req.url).origin,
    path: c.req.path.slice('/api/v1'.length),
    params: c.req.param(),
    query: new URL(c.req.url).searchParams,
    body: body ?? {},
    headers: c.req.raw.headers,
    replyHeaders: new Headers(),
    // Stands in during the access checks; the endpoint gets the collecting one below.
    publish: () => undefined,
  }
  try {
    const person = endpoint.access === 'public' ? null : signedIn(call)
    if (endpoint.access === 'staff') checkVenueAccess(call, person?.workplace)
    if (person?.venue) noteUse(person.venue, person.user.id)
    const key = endpoint.method === 'GET' ? undefined : c.req.header('Idempotency-Key')
    // The user's id is part of the key, so the same key sent by two people doesn't mix up their
    // replies.
    const reply = await world.replies.perform(key && `${person?.user.id} ${key}`, async () => {
      // Events wait here until the endpoint has finished. If it throws, none goes out.
      const events: Parameters<Call['publish']>[] = []
      const publish: Call['publish'] = (...event) => events.push(event)
      const data = await endpoint.answer({ ...call, ...person, publish } as never)
      for (const [type, detail, userId] of events) {
        // Without a signed-in person there is no venue, and an event without `userId` then reaches
        // every stream of this world.
        world.events.publish(type, detail, { venueId: person?.venue?.id, userId })
      }
      return { data: data ?? {}, headers: call.replyHeaders }
    })
    return replyOf(reply.data, reply.headers)
  } catch (error) {
    // A refusal keeps its own status and code. Other errors are logged, and the caller learns only
    // that something failed.
    if (error instanceof Refusal) return envelope(error.status, error.data, error.code)
    console.error(`[platform] ${endpoint.method} ${endpoint.path}`, error)
    return envelope(500, null, 'INTERNAL_ERROR')
  }
}

/** The write is done, and nobody hears of it. */
function hangUp(c: Context<Env>): Response {
  // Cuts the connection without a reply; the returned constant keeps the Node adapter from writing
  // one.
  c.env.outgoing.destroy()
  return RESPONSE_ALREADY_SENT
}
