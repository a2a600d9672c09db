/*
 * Plays the public site's part: signs in on a demonstration slot, puts the session into the
 * address and checks what the application makes of it. It runs in a real browser inside a frame of
 * the same origin, so the parent's storage and messages can be watched directly. The demonstration
 * is remembered across tests, so the one without a hand-off has to come first.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { apiCallProd } from '../../api/client'
import { enqueueWrite, listPendingWrites } from '../../api/outbox'
import { runtimeConfig } from '../../config'
import { fetchMe } from '../calls'
import { takeDemoHandoff } from './demoHandoff'
import { startDemoActivityPings } from './demoParent'
import { demoSession } from './demoSession'
import { logout } from '../logout'
import type { SignInReply } from '../records'

/**
 * The added one keeps the slot at 1 or more, since 0 is refused as a hand-off. A random slot
 * seldom meets what another run has left.
 */
const slot = Math.floor(Math.random() * 1e9) + 1
const base = `${location.origin}/_s/${slot}`
const address = location.href
let session: SignInReply

// The page that runs the tests frames this one, just as the public site does.
beforeAll(async () => {
  // The hand-off is taken only if this origin equals that of the framing page, so it must be set
  // before the first test.
  window.runtimeConfig = { ...runtimeConfig(), demoParentOrigin: location.origin }
  const credentials = { email: 'owner@demo.pl', password: 'morenta1' }
  const reply = await fetch(`${base}/api/v1/auth/login`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(credentials),
    credentials: 'omit',
  })
  session = ((await reply.json()) as { data: SignInReply }).data
})
afterAll(() => history.replaceState(null, '', address))

function handOver(handoff: object | string) {
  // Text goes out as it stands, which lets a test send something unreadable. The replacements
  // below matter because the hand-off is matched by word characters and hyphens only.
  const text = typeof handoff === 'string' ? handoff : btoa(JSON.stringify(handoff))
  const encoded = text.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '')
  history.replaceState(null, '', `/menu?day=1#top&morenta-demo=${encoded}`)
  return takeDemoHandoff()
}

function tap() {
  document.body.dispatchEvent(new Event('pointerdown', { bubbles: true }))
}

function prepared(more: object = {}) {
  // The additions come last, so a test can overwrite a valid field with a faulty one.
  return { slot, token: session.token, uid: session.user.id, ...more }
}

test('without a hand-off, nothing in the frame reaches the real server', async () => {
  await expect(takeDemoHandoff()).resolves.toBeNull()
  await expect(apiCallProd('/auth/me')).rejects.toMatchObject({ statusCode: 401 })
  // The browser's own list of requests shows where the call really went: to slot 0 of this origin,
  // not to the real server's path.
  const sent = performance.getEntriesByType('resource').map(({ name }) => name)
  expect(sent).toContain(`${location.origin}/_s/0/api/v1/auth/me`)
})

describe('a hand-off', () => {
  // Each test starts from cleared storage and these five entries. The language is given in
  // capitals to show that it is stored in small letters.
  beforeEach(() => handOver(prepared({ lang: 'DE', venueId: session.activeVenueId })))

  test('signs in on its own server and leaves no token in the address', async () => {
    // The whole fragment goes, "#top" included; path and query stay.
    expect(location.href).toBe(`${location.origin}/menu?day=1`)
    // Spreading works only because the storage view lists its keys without their prefix and
    // describes each as enumerable.
    expect({ ...localStorage }).toEqual({
      userID: session.user.id,
      logged: 'true',
      language: 'de',
      activeVenueId: session.activeVenueId,
      venueRole: 'owner',
    })
    await expect(fetchMe()).resolves.toMatchObject({ user: { id: session.user.id } })
  })

  test('keeps its storage apart from the real one', () => {
    // The view replaces local storage in this window only, so the parent still reaches the real
    // one.
    const real = window.parent.localStorage
    real.setItem('shownTo', 'staff')
    localStorage['shownTo'] = 'guest'
    expect([localStorage.getItem('shownTo'), 'shownTo' in localStorage]).toEqual(['guest', true])
    delete localStorage['shownTo']
    expect([localStorage.getItem('shownTo'), localStorage['shownTo']]).toEqual([null, undefined])
    expect(localStorage).toHaveLength(5)
    sessionStorage.setItem('other', 'stays')
    // Clearing removes only the keys with the demonstration's prefix, so an entry put straight
    // into session storage survives.
    localStorage.clear()
    expect([localStorage.length, localStorage.key(0)]).toEqual([0, null])
    expect(sessionStorage.getItem('other')).toBe('stays')
    expect(real.getItem('shownTo')).toBe('staff')
    real.removeItem('shownTo')
  })

  test('begins anew where the last one left something behind', async () => {
    localStorage.setItem('isDark', 'true')
    await enqueueWrite({ path: '/orders', method: 'POST', label: 'Barszcz' })
    expect(await listPendingWrites()).toHaveLength(1)
    // The same slot is handed over again, so the write can't be missing merely because another
    // slot has another database.
    await handOver(prepared())
    expect(await listPendingWrites()).toEqual([])
    expect({ ...localStorage }).toEqual({ userID: session.user.id, logged: 'true' })
  })

  test.each([
    ['a slot that is none', { slot: 0 }],
    ['half a slot', { slot: 1.5 }],
    ['no token', { token: '' }],
    ['nobody', { uid: undefined }],
    ['a number for a name', { uid: 7 }],
  ])('with %s is ignored, and the last one goes on', async (_, fault) => {
    // The slot is the one from the hand-off before each test. Had the faulty one begun, the
    // language would now be "uk".
    expect(await handOver(prepared({ ...fault, lang: 'uk' }))).toMatchObject({ slot })
    expect(location.hash).toBe('')
    expect(localStorage.getItem('language')).toBe('de')
  })

  test('that nobody can read is ignored too', async () => {
    // The pattern stops at the first percent sign, so an empty text is all that is left to decode.
    expect(await handOver('%%%')).toMatchObject({ slot })
    expect(await handOver('bnVsbA')).toMatchObject({ slot })
    expect(demoSession()?.token).toBe(session.token)
  })

  test('lets the framing page know of taps, now and then, and of signing out', async () => {
    const heard = vi.fn()
    const hear = ({ data }: MessageEvent<{ source?: string }>) => {
      // Other messages may reach the framing page too; only the demonstration's own are counted.
      if (data.source === 'morenta-demo') heard(data)
    }
    window.parent.addEventListener('message', hear)
    // Only the clock that spaces the pings is faked; timers stay real.
    vi.useFakeTimers({ toFake: ['performance'] })
    startDemoActivityPings()
    // The taps fall at 0, 100, 19,999 and 20,000 ms. The first is reported, the next two come
    // within the pause of 20,000, and the last is reported again: two messages, and signing out
    // makes three.
    for (const pause of [0, 100, 19_899, 1]) {
      vi.advanceTimersByTime(pause)
      tap()
    }
    vi.useRealTimers()
    await logout()

    const activity = { source: 'morenta-demo', type: 'activity' }
    // Messages between windows arrive later, so the test has to wait for them.
    await vi.waitFor(() => expect(heard).toHaveBeenCalledTimes(3))
    expect(heard.mock.calls).toEqual([
      [activity],
      [activity],
      [{ source: 'morenta-demo', type: 'logout' }],
    ])
    window.parent.removeEventListener('message', hear)
  })
})
