/*
 * Checks that signing out ends on the device even when no hook or server answers, and that the
 * debt to the server is paid before the next sign-in. The first half runs without answers, the
 * second with a server that replies, and the stored flag carries the owed sign-out between them.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { fakeServer } from '../../../tests/rules/fakeServer'
import { login } from './calls'
import { logout, onLogout, sendOwedSignOut } from './logout'
import { readStoredSession, storeUser } from './storedSession'

const manager = '7d9f3a52-0000-4000-8000-000000000001'

beforeEach(() => {
  fakePage()
  setActivePinia(createPinia())
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test.each(['lost', 'silent'] as const)(
  'whoever signs out while every answer is %s is signed out, and the server hears of it later',
  async (answer) => {
    const forget = onLogout(() => new Promise(() => undefined))
    fakeServer(() => answer)
    let isOver = false
    const leaving = logout().then(() => (isOver = true))
    // A hook that never settles costs 3000 ms and the silent server another 3000, so 8000 is
    // enough for both.
    await vi.advanceTimersByTimeAsync(8000)
    expect(isOver).toBe(true)
    await leaving
    forget()

    // Somebody writes the person back into the browser's storage.
    storeUser(manager)
    expect(readStoredSession().isLoggedIn).toBe(false)
    // While one sending is under way, sendOwedSignOut returns that one instead of asking again, so
    // it has to end first.
    await vi.runAllTimersAsync()

    const requests = fakeServer(() => ({ data: { user: { id: manager } } }))
    await login('manager@demo.pl', 'morenta1')
    // Nothing is owed by now, so this adds no second logout to the list.
    await sendOwedSignOut()
    expect(requests.map(({ call }) => call)).toEqual(['POST /auth/logout', 'POST /auth/login'])
    storeUser(manager)
    expect(readStoredSession().isLoggedIn).toBe(true)
  },
)
