/*
 * Plays through the page behind a shift link in a real browser against a simulated server. The
 * codes come from a real giveaway: `codesOfGivenShift` signs in as the colleague and the manager
 * in turn, then reads the links out of the simulated mail. `open` renders the page with such a
 * code, and the tests tap its buttons while faults decide how the server answers. All tests share
 * that server, so it is reset before each.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import type { GiveCandidate, MySchedule } from '../records'
import ShiftLinkPage from './ShiftLinkPage.vue'

beforeEach(async () => {
  await simulate('/reset')
  await simulate('/night', { on: false })
})

/** Piotr gives a shift away; what those who are asked find in their messages. */
async function codesOfGivenShift(): Promise<string[]> {
  await signInAs('kitchen')
  const { shifts, today } = await apiCall<MySchedule>('/schedule/me')
  // ISO days sort as text, so this picks the first shift after today that isn't `busy`.
  const shiftId = shifts.find(({ busy, day }) => !busy && day > today)?.id
  await signInAs('manager')
  // One of the two who can cook is below 18, and may only come by day.
  const body = { start: 600, end: 1080 }
  await apiCall(`/schedule/shifts/${shiftId}`, { method: 'PATCH', body })
  // The `/me` paths answer for whoever is signed in, so the colleague has to come back after the
  // manager's change.
  await signInAs('kitchen')
  const path = `/schedule/me/shifts/${shiftId}/give-candidates`
  const userIds = (await apiCall<GiveCandidate[]>(path)).map(({ userId }) => userId)
  await apiCall('/schedule/me/giveaway', { method: 'POST', body: { shiftId, userIds } })
  const messages = await simulate<{ link: string }[]>('/mail')
  // A message that links elsewhere yields an empty list, which `flatMap` drops.
  return messages.flatMap(({ link }) => /^\/shift\/(.+)/.exec(link)?.[1] ?? [])
}

const open = (code = '') => renderScreen(ShiftLinkPage, { props: { code } })
const take = page.getByRole('button', { name: 'Biorę' })

test('a shift is taken from a message without a sign-in, in the language of whoever is asked', async () => {
  const [code] = await codesOfGivenShift()
  const auth = useAuthStore()
  // `useShiftLink` takes over the link's language only while nobody is signed in, and the helper
  // leaves a session behind.
  auth.clearSession()
  auth.setLanguage('uk')
  await open(code)
  await expect.element(page.getByRole('heading')).toHaveTextContent('Piotr oddaje zmianę')
  expect(auth.language).toBe('pl')
  await simulate('/fault', { path: '/public/shift-link', method: 'POST', lose: true })
  await take.click()
  await expect.element(page.getByRole('status')).toHaveTextContent('teraz zatwierdza menadżer')
  await expect.element(page.getByText('nie odpowiada')).not.toBeInTheDocument()
})

test('whoever is slower reads that somebody else was quicker', async () => {
  const [slower, quicker] = await codesOfGivenShift()
  await open(slower)
  await expect.element(take).toBeVisible()
  // Comes after the slower page has been read, so that its button is still there to be tapped in
  // vain.
  await apiCall(`/public/shift-link/${quicker}/take`, { method: 'POST' })
  await take.click()
  await expect.element(page.getByRole('status')).toHaveTextContent('Ktoś już się zgłosił')
  await expect.element(take).not.toBeInTheDocument()
})

test('an answer that is refused can be given again as long as the question stands', async () => {
  const [code] = await codesOfGivenShift()
  await open(code)
  // Only one POST fails: the reading that follows still finds the question open, which keeps the
  // error and the buttons on screen.
  const fault = { path: '/public/shift-link', method: 'POST', status: 409, times: 1 }
  await simulate('/fault', { ...fault, error: 'SCHEDULE_NOT_FOR_YOU' })
  await take.click()
  await expect.element(page.getByRole('alert')).toBeVisible()
  await page.getByRole('button', { name: 'Nie mogę' }).click()
  await expect.element(page.getByRole('status')).toHaveTextContent('Dzięki za odpowiedź')
})

test('a made-up link says so; one that couldn’t be read is read again', async () => {
  // The slash checks that the code is encoded into a single part of the path.
  await open('made/up')
  await expect.element(page.getByText('Ten link nie działa')).toBeVisible()
  await expect.element(page.getByRole('button')).not.toBeInTheDocument()

  const [code] = await codesOfGivenShift()
  // A status of 500 counts as a server fault, for which the page offers another try; an unknown
  // link gets no button.
  await simulate('/fault', { path: '/public/shift-link', status: 500, error: 'INTERNAL_ERROR' })
  await open(code)
  const retry = page.getByRole('button', { name: 'Spróbuj ponownie' })
  await expect.element(retry).toBeVisible()
  await simulate('/clear')
  await retry.click()
  await expect.element(take).toBeVisible()
})
