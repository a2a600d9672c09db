import { readStored } from '../deviceStorage'
import { deviceHeaders, isNative } from './device'
import { ApiError, isAuthError, isNoAnswer } from './errors'
import type { ReplyEnvelope } from './exchange'
import { sendHttp, type HttpOptions } from './http'
import { newIdempotencyKey } from './idempotency'
import { recordRequestError } from './lastError'
import { replyHold, trackRequest } from './requestTracking'
import { addressOf, bearerSession, updateBearerToken } from './server'
import type { BearerSession, RequestTarget } from './server'
import { isNewerToken, nativeToken, rotateNativeToken } from './tokens'

interface RequestOptions extends HttpOptions {
  /** For calls in the background: no closed-venue overlay, and no trace in the last failure. */
  silentBackground?: boolean
}

/** Gives the code with which the device itself refuses a write, or nothing to let it through. */
type RequestGuard = (path: string, method: string, silent: boolean) => string | undefined

const mutatingMethods = ['POST', 'PUT', 'PATCH', 'DELETE']

/**
 * Gives what a write has to wait for, or nothing to let it go at once. False in the end: whoever wanted
 * it doesn't work here any more.
 */
type WriteGate = (path: string) => Promise<boolean> | undefined

/** Puts a fresh token in the place of one that has expired; false where the session is over. */
type SessionRenewal = (expired: string) => Promise<boolean>

let guard: RequestGuard | undefined
let renewSession: SessionRenewal | undefined
let gate: WriteGate | undefined
let reachabilityHook: ((answered: boolean) => void) | undefined

export function setRequestGuard(next: RequestGuard) {
  guard = next
}

export function setWriteGate(next: WriteGate) {
  gate = next
}

export function setSessionRenewal(next: SessionRenewal) {
  renewSession = next
}

/** The hook hears after every call of the normal session whether the server answered. */
export function setReachabilityHook(next: (answered: boolean) => void) {
  reachabilityHook = next
}

/** Sends one request under /api/v1 and returns the reply's data. */
export async function apiCall<Data = unknown>(path: string, options?: RequestOptions) {
  return dataOf(await apiFetch<Data>(path, options))
}

/** The same, to the configured server even while a training session runs. */
export async function apiCallProd<Data = unknown>(path: string, options?: RequestOptions) {
  return dataOf(await apiFetch<Data>(path, options, 'prod'))
}

/** For the few calls whose success carries no data. */
export async function apiCallNoData(path: string, options?: RequestOptions): Promise<void> {
  const { error, statusCode } = await apiFetch(path, options)
  if (error) throw new ApiError(statusCode, error)
}

/** Uploads a form (photos and documents): one plain POST that is not repeated. */
export function apiPostRaw<Data = unknown>(path: string, body: FormData): Promise<Data> {
  return withFreshSession(path, 'current', () => postForm(path, body))
}

/**
 * What an expired session was refused hasn't happened, and goes once more as soon as the session is
 * renewed: no tap is lost, and nobody has to know.
 */
async function withFreshSession<Reply>(
  path: string,
  target: RequestTarget,
  ask: () => Promise<Reply>,
): Promise<Reply> {
  const session = bearerSession(target)
  const sent = session?.token ?? nativeToken()
  try {
    return await ask()
  } catch (error) {
    const isEnded = isAuthError(error) && (error.statusCode === 401 || path === '/auth/me')
    if (!sent || !isEnded) throw error
    // On a phone, the answer to another request may have brought a fresh token meanwhile.
    const isRenewed = session ? await renewSession?.(sent) : isNewerToken(nativeToken(), sent)
    if (!isRenewed) throw error
    return ask()
  }
}

async function postForm<Data>(path: string, body: FormData): Promise<Data> {
  await passGate(path)
  const session = bearerSession()
  const request = { method: 'POST', body, headers: clientHeaders(session) }
  try {
    return dataOf(
      await sendHttp<Data>(addressOf(path), { ...request, credentials: credentialsOf(session) }),
    )
  } catch (error) {
    // No text tells of an ended session but that of the sign-in page.
    if (error instanceof ApiError && error.statusCode === 401) announceEndedSession()
    throw error
  }
}

/** Sends one request and returns the whole envelope of a successful reply. */
function apiFetch<Data = unknown>(
  anyPath: string,
  options: RequestOptions = {},
  target: RequestTarget = 'current',
): Promise<ReplyEnvelope<Data>> {
  const path = anyPath.startsWith('/') ? anyPath : `/${anyPath}`
  return withFreshSession(path, target, () => fetchOnce(path, options, target))
}

async function fetchOnce<Data>(
  path: string,
  options: RequestOptions,
  target: RequestTarget,
): Promise<ReplyEnvelope<Data>> {
  const { silentBackground = false, ...rest } = options
  const method = (options.method ?? 'GET').toUpperCase()
  const mutating = mutatingMethods.includes(method)

  const refusal = mutating && guard?.(path, method, silentBackground)
  if (refusal) throw new ApiError(423, refusal)
  if (mutating) await passGate(path)

  const session = bearerSession(target)
  const headers = clientHeaders(session)
  if (mutating) headers.set('Idempotency-Key', newIdempotencyKey())
  new Headers(options.headers).forEach((value, name) => headers.set(name, value))

  const request = { credentials: credentialsOf(session), ...rest, method, headers }
  const settled = trackRequest(mutating)
  try {
    const reply = await sendHttp<Data>(addressOf(path, target), request, (fresh) =>
      keepFreshToken(fresh, headers, session),
    )
    if (!session) reachabilityHook?.(true)
    await replyHold()
    return reply
  } catch (error) {
    if (!(error instanceof ApiError)) throw error
    if (!session) reachabilityHook?.(!isNoAnswer(error))
    announceRefusal(error, path, silentBackground)
    if (!silentBackground) recordRequestError(error.message, method, path)
    throw error
  } finally {
    settled()
  }
}

async function passGate(path: string) {
  const opened = gate?.(path)
  // Never sent, it may still wait for the same person; nobody else has to read of it.
  if (opened && !(await opened)) throw new ApiError(0, 'UNAUTHORIZED')
}

function dataOf<Data>({ error, data, statusCode }: ReplyEnvelope<Data>): Data {
  if (error || data === null) throw new ApiError(statusCode, error ?? 'Unknown API error', data)
  return data
}

function clientHeaders(session: BearerSession | null): Headers {
  const language = readStored('language')?.toLowerCase() || 'en'
  const headers = new Headers({ ...deviceHeaders(), 'Accept-Language': language })
  const token = session ? session.token : isNative() ? nativeToken() : null
  if (session || isNative()) headers.set('X-Client', 'bearer')
  if (token !== null) headers.set('Authorization', `Bearer ${token}`)
  return headers
}

function credentialsOf(session: BearerSession | null): RequestCredentials {
  return session ? 'omit' : 'include'
}

function keepFreshToken(fresh: string, sent: Headers, session: BearerSession | null) {
  if (session) updateBearerToken(session.token, fresh)
  else if (isNative()) {
    const sentToken = sent.get('Authorization')?.replace(/^Bearer /, '') ?? ''
    void rotateNativeToken(sentToken, fresh)
  }
}

/**
 * Lets the frame look whether the session still holds, ask for a pairing code, or cover the screen
 * until the venue opens again.
 */
function announceRefusal(
  { statusCode, message: code }: ApiError,
  path: string,
  silentBackground: boolean,
) {
  // Who asks for the session itself hears the answer.
  if (statusCode === 401 && path !== '/auth/me') announceEndedSession()
  if (code === 'DEVICE_NOT_ALLOWED') dispatchEvent(new Event('morenta:device-blocked'))
  if (code === 'OUTSIDE_HOURS' && !silentBackground)
    dispatchEvent(new Event('morenta:hours-blocked'))
}

function announceEndedSession() {
  dispatchEvent(new Event('morenta:session-refused'))
}
