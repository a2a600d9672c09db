import { runtimeConfig } from '../config'
import { demoSession, isFramedByParent, updateDemoToken } from '../session/demo/demoSession'
import { trainingSession, updateTrainingToken } from '../session/trainingSession'

/** Which server a call is meant for: the one in use, or the configured one even while training. */
export type RequestTarget = 'current' | 'prod'

/** A session that travels as a bearer token to a base of its own, without cookies. */
export interface BearerSession {
  base: string
  token: string
}

export function bearerSession(target: RequestTarget = 'current'): BearerSession | null {
  if (isFramedByParent()) {
    // Never fall through to the real server from inside the public site's frame.
    return demoSession() ?? { base: `${location.origin}/_s/0`, token: '' }
  }
  return target === 'prod' ? null : trainingSession()
}

/** Base address of the server that requests, uploads, pictures and live events go to. */
export function currentServerBase(target?: RequestTarget): string {
  return (bearerSession(target)?.base ?? runtimeConfig().apiBase).replace(/\/$/, '')
}

/** The full address of an API path, which begins with "/". */
export function addressOf(path: string, target?: RequestTarget): string {
  return `${currentServerBase(target)}/api/v1${path}`
}

/** Puts the fresh token that a server handed back in the place of the one that was sent. */
export function updateBearerToken(sent: string, fresh: string) {
  if (trainingSession()?.token === sent) updateTrainingToken(fresh)
  else if (demoSession()?.token === sent) updateDemoToken(fresh)
}
