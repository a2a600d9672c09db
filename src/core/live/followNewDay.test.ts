/*
 * Runs the day watcher on a faked clock through one night and records when the page is told to ask
 * for everything anew, also on the nights when Warsaw changes its clocks.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, onTestFinished, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { useAuthStore } from '../session/auth'
import { liveConnected } from './channel'
import { followNewDay } from './followNewDay'

// Each expected moment is 04:15 in Warsaw: the working day turns at 04:00, and the watcher
// subtracts 15 minutes from its clock.
test.each([
  ['an ordinary night', '2027-05-14T21:00:00Z', '2027-05-15T02:15:00.000Z'],
  ['the shortest night', '2027-03-27T22:00:00Z', '2027-03-28T02:15:00.000Z'],
  ['the longest night', '2027-10-30T21:00:00Z', '2027-10-31T03:15:00.000Z'],
])('a page that stays open asks anew once, in the morning of %s', (_night, evening, morning) => {
  fakePage()
  vi.useFakeTimers({ now: new Date(evening) })
  onTestFinished(() => {
    liveConnected.value = false
    vi.useRealTimers()
    vi.unstubAllGlobals()
  })
  setActivePinia(createPinia())
  useAuthStore().venueTimezone = 'Europe/Warsaw'
  const asked: string[] = []
  addEventListener('morenta:sse:reconnected', () => asked.push(new Date().toISOString()))

  liveConnected.value = true
  followNewDay()
  vi.advanceTimersByTime(20 * 3_600_000)

  expect(asked).toEqual([morning])
})
