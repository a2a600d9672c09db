/*
 * Plays a manager's day on the roster page in a real browser against a simulated venue. Faults are
 * switched on for single paths, to show what the page does when an answer is lost, late or
 * refused. The helpers change the roster past the page, as a second manager would, and find rows
 * and buttons by the Polish texts that people see. Each test starts from a reset venue with the
 * live channel closed.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import type { RosterPatch, RosterState } from './records'
import RosterPage from './RosterPage.vue'

beforeEach(async () => {
  await page.viewport(412, 892)
  // Closed before the reset, so that a channel left open by an earlier test doesn't carry over
  // into this one.
  liveChannel.disconnect()
  await simulate('/reset')
  // At night nobody is asked.
  await simulate('/night', { on: false })
})
afterAll(() => liveChannel.disconnect())

const roster = () => apiCall<RosterState>('/venue/roster')

async function idOf(name: string) {
  const { members } = await roster()
  return members.find(({ firstName }) => firstName === name)?.userId ?? ''
}

/**
 * Goes straight to the server, so the page has to learn of the change by itself.
 */
const change = async (name: string, body: RosterPatch) =>
  apiCall(`/venue/roster/${await idOf(name)}`, { method: 'PATCH', body })

/** Wojtek was to come ten minutes ago. */
async function expectWojtek() {
  await simulate('/late', { email: 'cook@demo.pl' })
  return idOf('Wojtek')
}

async function openRoster(path = '/manager/roster') {
  const screen = await renderScreen(RosterPage, { path })
  await expect.element(row('Wojtek')).toBeVisible()
  return screen
}

/**
 * A name can stand in other list items too; the group inside the item tells a person's row from
 * those.
 */
const row = (name: string) =>
  page
    .getByRole('listitem')
    .filter({ has: page.getByText(name, { exact: true }) })
    .filter({ has: page.getByRole('group') })
    .first()
const dialog = (name: string | RegExp) => page.getByRole('dialog', { name })
/**
 * Such a button is named after the status and the person, and `aria-pressed` tells which status
 * holds.
 */
const presence = (name: string, status: string) =>
  row(name).getByRole('button', { name: `${status}: ${name}` })

test('whoever didn’t come is marked, and colleagues are asked, though an answer gets lost', async () => {
  await signInAs('manager')
  // So many that a cook is free at any hour.
  await simulate('/big-venue', { tables: 1, tickets: 0, people: 10 })
  await expectWojtek()
  await openRoster()
  await row('Wojtek').getByRole('button', { name: 'Nie ma w pracy' }).click()
  const question = dialog('Nie ma w pracy: Wojtek')
  // The request is to go through while its answer gets lost, so the page can't know that the mark
  // was made.
  await simulate('/fault', { path: '/schedule/marks', method: 'PUT', lose: true })
  await question.getByText('L4').click()
  await expect.element(question.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  // The question has stayed open, and the same tap sends the same mark again. The repeated answer
  // must still lead on to the search for a substitute.
  await question.getByText('L4').click()

  const search = dialog('Znajdź zastępstwo')
  await expect.element(search.getByText('Wcześniej: Wojtek')).toBeVisible()
  const first = search.getByRole('checkbox').first()
  await expect.element(first).toBeVisible()
  // Late in a month it would be overtime for whoever is free: then nobody is proposed.
  if (!search.getByRole('checkbox', { checked: true }).elements().length) await first.click()
  await search.getByRole('button', { name: /^Zapytaj/ }).click()
  await expect.element(search).not.toBeInTheDocument()
  await expect.element(row('Wojtek')).toHaveTextContent('L4')
  // Two taps on the mark must not make two rounds of asking.
  expect(await requestsTo('POST /schedule/offers')).toHaveLength(1)
})

test('a message about somebody who is late leads to the same question', async () => {
  await signInAs('manager')
  const userId = await expectWojtek()
  const { router } = await openRoster(`/manager/roster?notHere=${userId}`)
  await expect.element(dialog('Nie ma w pracy: Wojtek')).toBeVisible()
  // The parameter is gone from the address once it has been used, so going back or reloading
  // doesn't ask again.
  expect(router.currentRoute.value.fullPath).toBe('/manager/roster')
  await dialog(/Wojtek/)
    .getByRole('button', { name: 'Anuluj' })
    .click()

  // Nothing is asked about Hania, as `useNotHere` opens the question from a message only for
  // members with shifts today. The address is cleaned all the same, and waiting for that shows
  // that the page has dealt with it.
  await router.push(`/manager/roster?notHere=${await idOf('Hania')}`)
  await expect.poll(() => router.currentRoute.value.fullPath).toBe('/manager/roster')
  await expect.element(dialog(/Nie ma w pracy/)).not.toBeInTheDocument()
})

test('two managers see the same day, and what is refused goes back', async () => {
  await signInAs('manager')
  // This test needs the open channel: the change to Kasia below is made outside the page and has
  // to reach it.
  liveChannel.connect()
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  await openRoster()
  await change('Kasia', { status: 'break' })
  await expect.element(presence('Kasia', 'Przerwa')).toHaveAttribute('aria-pressed', 'true')

  const refusal = { status: 404, error: 'ROSTER_NOT_A_MEMBER' }
  await simulate('/fault', { path: '/venue/roster/', method: 'PATCH', ...refusal })
  // The refused tap must not stick: the message appears, and the break from before is pressed
  // again.
  await presence('Kasia', 'Jest').click()
  await expect.element(page.getByText('Ta osoba nie należy już do załogi')).toBeVisible()
  await expect.element(presence('Kasia', 'Przerwa')).toHaveAttribute('aria-pressed', 'true')
  await simulate('/clear')

  // The second tap counts, although the answer to the first is still on its way.
  await simulate('/fault', { path: '/venue/roster/', method: 'PATCH', delay: 500, times: 1 })
  await presence('Kasia', 'Jest').click()
  await presence('Kasia', 'Nie ma').click()
  // Asked from the server, since the screen alone could show the second tap while the first one's
  // late answer had won.
  const statusOf = async () =>
    (await roster()).members.find(({ firstName }) => firstName === 'Kasia')?.status
  await expect.poll(statusOf).toBe('away')
  await expect.element(presence('Kasia', 'Nie ma')).toHaveAttribute('aria-pressed', 'true')
})

test('a change whose answer was lost is looked up, and has failed only if it isn’t there', async () => {
  await signInAs('manager')
  await openRoster()
  // The fault stays on to the end and concerns PATCH alone, so the page can still read the roster
  // and find Wojtek at the bar. That is why no error may appear.
  await simulate('/fault', { path: '/venue/roster/', method: 'PATCH', lose: true })
  await page.getByRole('button', { name: 'Dodaj osobę: Bar', exact: true }).click()
  await page.getByText('Wojtek (Kucharz)').click()
  const bar = page.getByRole('region', { name: 'Bar', exact: true })
  await expect.element(bar).toHaveTextContent('Wojtek')
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).not.toBeInTheDocument()
})

test('a cook who helps at the bar is a bartender for the day; hours are typed in one go', async () => {
  await signInAs('manager')
  await openRoster()
  await page.getByRole('button', { name: 'Dodaj osobę: Bar', exact: true }).click()
  await page.getByText('Wojtek (Kucharz)').click()
  const bar = page.getByRole('region', { name: 'Bar', exact: true })
  await expect.element(bar).toHaveTextContent(/Wojtek\s*dziś jako Barman/)

  await bar.getByRole('button', { name: /^Od: .*Wojtek/ }).click()
  const start = bar.getByLabelText('Od, Wojtek')
  await start.fill('16:00')
  // Both times are typed before moving on to the other field, and only the last may be sent.
  await start.fill('16:30')
  await bar.getByRole('button', { name: /^Do: .*Wojtek/ }).click()
  // The first PATCH put Wojtek at the bar, so it is cut off and the requests about hours remain.
  const hours = async () => (await requestsTo('PATCH /venue/roster')).slice(1)
  await expect.poll(hours).toHaveLength(1)
  // The end was opened but not changed, so it isn't part of the request.
  expect((await hours())[0]?.body).toEqual({ plannedStart: '16:30' })
})
