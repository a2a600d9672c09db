import { decodeBase64Url } from '../../api/base64Url'
import { runtimeConfig } from '../../config'
import { deleteLocalDb } from '../deleteLocalDb'
import { demoDbName, demoSession, isFramedByParent, setDemoSession } from './demoSession'
import type { DemoSession } from './demoSession'
import { installDemoStorage } from './demoStorage'
import { storeText, storeUser, storeVenue } from '../storedSession'

/** The prepared session that the public site puts into the address. */
interface DemoHandoff {
  slot: number
  token: string
  /** Who is signed in. */
  uid: string
  lang?: string
  venueId?: string
}

/**
 * Begins the demonstration that the framing public site hands over, or goes on with the tab's last
 * one. Must run before anything reads local storage. Outside that site's frame it does nothing.
 */
export async function takeDemoHandoff(): Promise<DemoSession | null> {
  if (typeof window === 'undefined' || !isFramedByParent()) return null
  installDemoStorage()
  const handoff = takeFromAddress()
  if (handoff) await begin(handoff)
  return demoSession()
}

function takeFromAddress(): DemoHandoff | null {
  const encoded = /[#&]morenta-demo=([\w-]*)/.exec(location.hash)?.[1]
  if (encoded === undefined) return null
  // The token must not stay in the address.
  history.replaceState(history.state, '', location.pathname + location.search)
  try {
    const handoff = JSON.parse(decodeBase64Url(encoded)) as Partial<DemoHandoff> | null
    return isComplete(handoff) ? handoff : null
  } catch {
    return null
  }
}

function isComplete(handoff: Partial<DemoHandoff> | null): handoff is DemoHandoff {
  const { slot = 0, token, uid, lang, venueId } = handoff ?? {}
  const areTexts = [token, uid, lang ?? '', venueId ?? ''].every((one) => typeof one === 'string')
  return Number.isInteger(slot) && slot >= 1 && areTexts && Boolean(token && uid)
}

async function begin({ slot, token, uid, lang, venueId }: DemoHandoff) {
  const frame = runtimeConfig().demoParentOrigin
  localStorage.clear()
  setDemoSession({ base: `${location.origin}/_s/${slot}`, token, slot, frame })
  await deleteLocalDb(demoDbName('morenta'))
  storeUser(uid)
  storeText('language', lang?.toLowerCase())
  storeVenue(venueId ?? null, venueId ? 'owner' : null)
}
