import { runtimeConfig } from '../../config'

/**
 * A demonstration: the platform's public site frames the application and hands it a prepared
 * session on a server slot of the page's own origin.
 */
export interface DemoSession {
  base: string
  token: string
  slot: number
  /** Origin of the framing page. */
  frame: string
}

const storageKey = 'morenta_demo'
const frameKey = 'morenta_demo_frame'
let session: DemoSession | null | undefined

/** Origin of the page that frames this one; null when nothing does or the browser won't say. */
function framingOrigin(): string | null {
  try {
    if (typeof window === 'undefined' || window.top === window) return null
    const ancestor = location.ancestorOrigins?.[0]
    if (ancestor) return ancestor
    const referrer = document.referrer && new URL(document.referrer).origin
    if (referrer && referrer !== location.origin) return referrer
    // After a full load inside the frame the referrer is the application itself, so the origin
    // that was accepted first is kept for the tab.
    return sessionStorage.getItem(frameKey) ?? (referrer || null)
  } catch {
    return null
  }
}

export function isFramedByParent(): boolean {
  const parent = runtimeConfig().demoParentOrigin
  if (!parent || framingOrigin() !== parent) return false
  try {
    sessionStorage.setItem(frameKey, parent)
  } catch {
    // Only needed where the browser has no list of ancestors.
  }
  return true
}

export function demoSession(): DemoSession | null {
  if (session === undefined) session = isFramedByParent() ? read() : null
  return session
}

export function isDemoMode(): boolean {
  return demoSession() !== null
}

export function setDemoSession(next: DemoSession | null) {
  session = next
  try {
    if (next) sessionStorage.setItem(storageKey, JSON.stringify(next))
    else sessionStorage.removeItem(storageKey)
  } catch {
    // Without storage the session still lasts as long as the page.
  }
}

export function updateDemoToken(token: string) {
  const current = demoSession()
  if (current && current.token !== token) setDemoSession({ ...current, token })
}

/** The name of a local database; each demonstration slot has its own. */
export function demoDbName(name: string): string {
  const demo = demoSession()
  return demo ? `${name}-demo-${demo.slot}` : name
}

function read(): DemoSession | null {
  try {
    const stored = JSON.parse(sessionStorage.getItem(storageKey) ?? 'null') as Partial<DemoSession>
    const valid =
      stored?.base &&
      stored.token &&
      typeof stored.slot === 'number' &&
      typeof stored.frame === 'string'
    return valid ? (stored as DemoSession) : null
  } catch {
    return null
  }
}
