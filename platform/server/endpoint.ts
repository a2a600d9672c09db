import type { VenueRole } from '../../src/core/session/roles.ts'
import type { Session } from '../account/sessions.ts'
import type { EventType } from './eventHub.ts'
import type { Membership, User, Venue, World } from './world.ts'

/** A request that the platform turns down, with the code that the application shows a text for. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly code: string,
    readonly data: unknown = null,
  ) {
    super(code)
  }
}

/** What an endpoint knows of the request it answers. */
export interface Call<Body = unknown> {
  world: World
  /** Where this server was reached, such as http://localhost:5173. */
  origin: string
  /** Path below /api/v1. */
  path: string
  params: Record<string, string>
  query: URLSearchParams
  body: Body
  headers: Headers
  /** Tells the whole venue, or one person there, once the change is stored and the answer ready. */
  publish(type: EventType, data?: unknown, userId?: string): void
  /** Goes into the reply's headers. */
  replyHeaders: Headers
}

/** A call by somebody who is signed in, maybe without a venue. */
export interface AccountCall<Body = unknown> extends Call<Body> {
  user: User
  session: Session
}

/** A call by somebody who is signed in and works in a venue. */
export interface StaffCall<Body = unknown> extends AccountCall<Body> {
  workplace: Membership
  venue: Venue
  role: VenueRole
}

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'

export interface Endpoint {
  method: Method
  /** Path below /api/v1; `:name` stands for one segment. */
  path: string
  access: 'public' | 'account' | 'staff'
  answer(call: never): unknown
}

/**
 * Declares endpoints for everybody who works in the venue:
 * `staff('GET', '/rooms', ({ venue }) => floorOf(venue).rooms)`. What the
 * function returns is the reply's data; nothing becomes `{}`.
 */
export function staff<Body = unknown>(
  method: Method,
  path: string,
  answer: (call: StaffCall<Body>) => unknown,
): Endpoint {
  return { method, path, access: 'staff', answer }
}

/**
 * Declares endpoints for some of the staff: `const owners = staffWho(({ role }) => role === 'owner')`.
 * The usual ones stand in venue/rights.ts.
 */
export function staffWho(may: (call: StaffCall) => boolean, refusal = 'FORBIDDEN') {
  return <Body = unknown>(
    method: Method,
    path: string,
    answer: (call: StaffCall<Body>) => unknown,
  ): Endpoint =>
    staff<Body>(method, path, (call) => {
      if (!may(call)) throw new Refusal(403, refusal)
      return answer(call)
    })
}

/** For everybody who is signed in, also without a venue. */
export function account<Body = unknown>(
  method: Method,
  path: string,
  answer: (call: AccountCall<Body>) => unknown,
): Endpoint {
  return { method, path, access: 'account', answer }
}

export function open<Body = unknown>(
  method: Method,
  path: string,
  answer: (call: Call<Body>) => unknown,
): Endpoint {
  return { method, path, access: 'public', answer }
}
