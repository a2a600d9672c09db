import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import { Refusal, type Call } from '../server/endpoint.ts'
import { todayPosts } from '../staff/posts.ts'
import {
  newId,
  stateOf,
  worksHere,
  type Membership,
  type User,
  type World,
} from '../server/world.ts'

/** One person signed in on one device, working in one of their venues. */
export interface Session {
  id: string
  user: User
  venueId: string | null
  /** The person said in which venue they work; until then the platform may ask. */
  venueChosen: boolean
}

/** What a browser's cookie stands for: everybody signed in on it, and who is at work now. */
interface BrowserSession {
  id: string
  sessions: Session[]
  active: Session | null
}

interface Sessions {
  secret: Buffer
  all: Map<string, Session>
  browsers: Map<string, BrowserSession>
}

const cookieName = 'platform_session'

const sessionsOf = stateOf((_world: World): Sessions => ({
  secret: randomBytes(32),
  all: new Map(),
  browsers: new Map(),
}))

export function startSession(world: World, user: User): Session {
  const venueId = workplaces(user)[0]?.venue.id ?? null
  const session = { id: newId(), user, venueId, venueChosen: false }
  sessionsOf(world).all.set(session.id, session)
  return session
}

/** Where somebody really works, and doesn't only practise; who was blocked is a stranger there. */
export function workplaces(user: User): Membership[] {
  return user.memberships.filter(worksHere)
}

/** What a person is in the venue that their session is in; the roster may make them another today. */
export function workplaceOf({ user, venueId }: Session): Membership | undefined {
  const workplace = workplaces(user).find(({ venue }) => venue.id === venueId)
  const tempRole = workplace && todayPosts(workplace.venue, user.id).tempRole
  return tempRole ? { ...workplace, role: tempRole } : workplace
}

export function endSession(world: World, session: Session) {
  const { all, browsers } = sessionsOf(world)
  all.delete(session.id)
  world.events.endStreamsOf(session)
  for (const browser of browsers.values()) {
    browser.sessions = browser.sessions.filter((other) => other !== session)
    if (browser.active === session) browser.active = browser.sessions[0] ?? null
  }
}

export function endAllSessions(world: World, user: User, except?: Session) {
  for (const session of sessionsOf(world).all.values()) {
    if (session.user === user && session !== except) endSession(world, session)
  }
}

/** The session goes on under a new token; those handed out before are worth nothing. */
export function renewToken(world: World, session: Session): string {
  const { all } = sessionsOf(world)
  all.delete(session.id)
  session.id = newId()
  all.set(session.id, session)
  return tokenOf(world, session)
}

function base64url(value: object): string {
  return Buffer.from(JSON.stringify(value)).toString('base64url')
}

/** A signed token for devices that keep no cookies. */
export function tokenOf(world: World, session: Session): string {
  const claims = { sub: session.user.id, sid: session.id, jti: newId() }
  const unsigned = `${base64url({ alg: 'HS256', typ: 'JWT' })}.${base64url(claims)}`
  return `${unsigned}.${signature(world, unsigned)}`
}

function signature(world: World, text: string): string {
  return createHmac('sha256', sessionsOf(world).secret).update(text).digest('base64url')
}

function sessionOfToken(world: World, token: string): Session | null {
  const [header = '', claims = '', signed = ''] = token.split('.')
  const expected = Buffer.from(signature(world, `${header}.${claims}`))
  const given = Buffer.from(signed)
  if (given.length !== expected.length || !timingSafeEqual(given, expected)) return null
  const { sid } = JSON.parse(Buffer.from(claims, 'base64url').toString()) as { sid: string }
  return sessionsOf(world).all.get(sid) ?? null
}

export function browserSession(world: World, headers: Headers): BrowserSession | null {
  const cookies = (headers.get('Cookie') ?? '').split(/;\s*/)
  const id = cookies.find((cookie) => cookie.startsWith(`${cookieName}=`))?.split('=')[1]
  return (id && sessionsOf(world).browsers.get(id)) || null
}

/** Signs a browser in, alone (`replace`) or beside the people already on it. */
export function rememberInBrowser(call: Call, session: Session, replace: boolean) {
  const known = browserSession(call.world, call.headers)
  const browser = known && !replace ? known : { id: newId(), sessions: [], active: null }
  browser.sessions = [...browser.sessions.filter((other) => other.user !== session.user), session]
  browser.active = session
  sessionsOf(call.world).browsers.set(browser.id, browser)
  setCookie(call, browser.id)
}

/** Signs everybody on this browser out. */
export function forgetBrowser(call: Call) {
  const browser = browserSession(call.world, call.headers)
  if (browser) {
    for (const session of browser.sessions) endSession(call.world, session)
    sessionsOf(call.world).browsers.delete(browser.id)
  }
  setCookie(call, '')
}

function setCookie({ world, replyHeaders }: Call, id: string) {
  const age = id ? '' : '; Max-Age=0'
  const path = world.base || '/'
  replyHeaders.append(
    'Set-Cookie',
    `${cookieName}=${id}; Path=${path}; HttpOnly; SameSite=Lax${age}`,
  )
}

/** The session behind a request: by token where one is sent, else by cookie. */
export function sessionOf(world: World, headers: Headers, query?: URLSearchParams): Session | null {
  const bearer = headers.get('Authorization')?.replace(/^Bearer /, '')
  const token = bearer ?? query?.get('access_token')
  if (token !== undefined && token !== null) return sessionOfToken(world, token)
  return browserSession(world, headers)?.active ?? null
}

/** Whether the next reply hands out a fresh token, as it does when one grows old. */
export const tokenRenewalOf = stateOf((_world: World) => ({ due: false }))

/** Who calls, and what they are in the venue they work in. */
export function signedIn({ world, headers, replyHeaders }: Call) {
  const session = sessionOf(world, headers)
  if (!session) throw new Refusal(401, 'UNAUTHORIZED')
  const renewal = tokenRenewalOf(world)
  if (renewal.due) replyHeaders.set('x-session-token', tokenOf(world, session))
  renewal.due = false
  const workplace = workplaceOf(session)
  const { venue, role } = workplace ?? {}
  return { session, user: session.user, workplace, venue, role }
}
