/*
 * Checks how notices are ordered, replaced and expired on the list itself, with no host mounted.
 * The clock is faked along with the timers, so a notice's `at` and a later `Date.now()` move only
 * as a test advances them. The list is module state, so it is emptied before each test.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  byUrgency,
  closeNotice,
  confirmDone,
  makeRoomForFailure,
  notices,
  showNotice,
  type NoticeOptions,
} from './notices'

beforeEach(() => {
  setActivePinia(createPinia())
  notices.value = []
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

const texts = () => notices.value.map(({ text }) => text)

test('what wants somebody stands above what is good to know, the newest first', () => {
  const colors: NoticeOptions['color'][] = ['info', 'warning', 'error', undefined, 'error']
  colors.forEach((color, index) => showNotice({ text: `${index}`, color }))
  // No colour ranks as info, so '3' ties with '0' and comes first as the newer: the list is
  // reversed before a stable sort.
  expect(byUrgency(notices.value).map(({ text }) => text)).toEqual(['4', '2', '1', '3', '0'])
})

test('new words in the place of the old keep their time, a new notice begins its own', () => {
  showNotice({ text: 'first', kind: 'bulk', inPlace: true })
  const [first] = notices.value
  showNotice({ text: 'second', kind: 'bulk', inPlace: true })
  expect(notices.value).toMatchObject([{ id: first?.id, text: 'second' }])
  showNotice({ text: 'third', kind: 'bulk' })
  expect(texts()).toEqual(['third'])
  expect(notices.value[0]?.id).not.toBe(first?.id)
})

test('news that waited too long behind others is not told any more, what needs somebody is', () => {
  showNotice({ text: 'a guest pays', timeout: 8000 })
  showNotice({ text: 'no courier', timeout: 0 })
  showNotice({ text: 'urgent', timeout: 0, color: 'error' })
  vi.advanceTimersByTime(200_000)
  // Closing one notice also sweeps out stale ones: 200,000 ms is more than 8,000 + 120,000. A
  // timeout of 0 never goes stale.
  closeNotice(notices.value[2]?.id ?? 0)
  expect(texts()).toEqual(['no courier'])
})

test('a failure takes the place of an earlier success, and lets a new one be seen first', () => {
  showNotice({ text: 'a courier comes', low: true })
  confirmDone('earlier')
  vi.advanceTimersByTime(1500)
  confirmDone('just now')
  // 'earlier' is 1500 ms old, past its 1000, so its timer is due at once; 'just now' still gets
  // its full 1000.
  makeRoomForFailure()
  vi.advanceTimersByTime(1)
  expect(texts()).toEqual(['a courier comes', 'just now'])
  vi.advanceTimersByTime(1000)
  expect(texts()).toEqual(['a courier comes'])
})
