/*
 * Takes the owner's staffing plan through a real browser, from the schedule page to what is kept
 * after saving. openPlan stores one known evening, connects the live channel and opens the dialog.
 * keep and kept go past the screen straight to the API: with them a test sees what is really
 * stored, or plays a second owner who saves meanwhile. Faults are simulated for single paths, and
 * each test starts from a reset world.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { weekdays } from '@/core/i18n/weekdays'
import { liveChannel, liveConnected } from '@/core/live/channel'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { DemandRow, ScheduleState } from '../records'
import SchedulePage from '../SchedulePage.vue'
import type { DemandPlanContext } from './records'

/**
 * Monday 15:00–23:00 for three people: 3 × 8 hours are the 24 h that the dialog adds up.
 */
const evening: DemandRow = { weekday: 0, skill: 'crew', start: 900, end: 1380, count: 3 }

beforeEach(async () => {
  await page.viewport(1280, 1400)
  // Goes before the reset, so that the channel left open by the test before isn't listening while
  // the world is set back.
  liveChannel.disconnect()
  await simulate('/reset')
})
afterAll(() => liveChannel.disconnect())

/**
 * Replaces the whole plan: rows that aren't sent are gone afterwards.
 */
const keep = (rows: DemandRow[]) =>
  apiCall<ScheduleState>('/schedule/demand', { method: 'PUT', body: { rows } })
const kept = async () => (await apiCall<ScheduleState>('/schedule')).demand

const plan = page.getByRole('dialog', { name: 'Plan obsady' })
const button = (name: string | RegExp) => plan.getByRole('button', { name })
const save = () => plan.getByRole('button', { name: 'Zapisz', exact: true })
const crew = plan.getByRole('region', { name: 'Załoga' })

/** The plan, in which only Monday evening is known. */
async function openPlan() {
  await signInAs('owner')
  await keep([evening])
  liveChannel.connect()
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  await renderScreen(SchedulePage, { path: '/schedule' })
  await reopen()
}

async function reopen() {
  await page.getByRole('button', { name: 'Więcej', exact: true }).click()
  await page.getByText('Plan obsady').click()
  // The sum shows that the dialog has its rows, so the tests can go on from there.
  await expect.element(plan.getByText('Razem w tygodniu')).toBeVisible()
}

test('a plan made from the opening hours says what it costs, and counts once it is saved', async () => {
  await openPlan()
  // The part after "około" is the cost, which is missing when the plan's context can't be loaded,
  // as a later test shows.
  await expect.element(plan.getByText(/^Razem w tygodniu: 24 h · około/)).toBeVisible()
  await button('Ułóż z godzin otwarcia').click()
  await expect.element(plan.getByText('Plan ułożony z godzin otwarcia')).toBeVisible()
  await expect.element(plan.getByText(/^To \d+% obrotu\./)).toBeVisible()
  // The proposal has filled the dialog alone; what is stored is still the one evening until
  // somebody saves.
  expect(await kept()).toEqual([evening])
  const { rows } = await apiCall<{ rows: DemandRow[] }>('/schedule/demand/defaults')
  await save().click()
  await expect.element(plan).not.toBeInTheDocument()
  expect(await kept()).toEqual(rows)
  expect((await requestsTo('PUT /schedule/demand')).at(-1)?.body).toEqual({ rows })
})

test('hours are added, put right and copied to the whole week', async () => {
  await openPlan()
  await crew.getByRole('button', { name: 'Dodaj godziny' }).click()
  const added = crew.getByRole('listitem').nth(1)
  // New hours follow on from the evening: 23:00 and eight hours more end at 07:00 on the next day.
  await expect.element(added.getByLabelText('Do')).toHaveValue('07:00')
  await expect.element(added).toHaveTextContent(/8 h · Kończy się następnego dnia/)
  // From 23:00 to 16:00 would be 17 hours, one above the limit, so saving is barred until the
  // entry is removed.
  await added.getByLabelText('Do').fill('16:00')
  await expect.element(save()).toBeDisabled()
  await expect.element(plan.getByText('zmiana trwa najwyżej 16 godzin')).toBeVisible()
  await added.getByRole('button', { name: /^Usuń/ }).click()
  await expect.element(save()).toBeEnabled()
  await button('Skopiuj na wszystkie dni').click()
  await save().click()
  await expect.element(plan).not.toBeInTheDocument()
  expect(await kept()).toEqual(weekdays.map((weekday) => ({ ...evening, weekday })))
})

test('two owners plan at once: both days are kept, and the same day is asked about', async () => {
  await openPlan()
  await crew.getByLabelText('Do').fill('22:00')
  const tuesday = { ...evening, weekday: 1 }
  // No event has told of it yet.
  await keep([evening, tuesday])
  // The dialog still knows only Monday. Its new end, 22:00 or 1320 minutes, and the other owner's
  // Tuesday must both survive the saving.
  await save().click()
  await expect.element(plan).not.toBeInTheDocument()
  expect(await kept()).toEqual([{ ...evening, end: 1320 }, tuesday])

  await reopen()
  // This time both change Monday, one the end and the other the number of people, so neither
  // version may win silently: both are shown.
  await crew.getByLabelText('Do').fill('21:00')
  await keep([{ ...evening, count: 5 }, tuesday])
  await save().click()
  await expect.element(page.getByText('15:00–23:00 × 5')).toBeVisible()
  await expect.element(page.getByText('15:00–21:00 × 3')).toBeVisible()
})

test('a plan whose answer was lost is saved again, with a manager on every shift', async () => {
  await openPlan()
  await plan.getByLabelText('Na każdej zmianie jest menadżer').click()
  await simulate('/fault', { path: '/schedule/demand', method: 'PUT', lose: true })
  await save().click()
  await expect.element(plan.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  // The choice made in the dialog isn't entered again, so it has to outlast the failed attempt.
  await save().click()
  await expect.element(plan).not.toBeInTheDocument()
  const { lead } = await apiCall<DemandPlanContext>('/schedule/plan/context')
  expect(lead.on).toBe(true)
})

test('without the opening hours or the costs, the plan can still be changed', async () => {
  // Set before the dialog opens, so that it starts without the context; the hours are then added
  // up with no cost beside them.
  await simulate('/fault', { path: '/schedule/plan/context', status: 503, error: 'SERVER_ERROR' })
  await openPlan()
  await expect.element(plan.getByText('Razem w tygodniu: 24 h', { exact: true })).toBeVisible()
  await simulate('/fault', {
    path: '/schedule/demand/defaults',
    status: 409,
    error: 'VENUE_NOT_FOUND',
  })
  await button('Ułóż z godzin otwarcia').click()
  await expect.element(plan.getByRole('alert').last()).toBeVisible()
  // The failed proposal has left the rows as they were.
  await expect.element(crew.getByLabelText('Do')).toHaveValue('23:00')
  // Changed while the context is still missing: loading it afterwards must not overwrite what was
  // typed, which the saved end of 1320 proves.
  await crew.getByLabelText('Do').fill('22:00')
  await simulate('/clear')
  await button('Spróbuj ponownie').click()
  await expect.element(plan.getByLabelText('Na każdej zmianie jest menadżer')).toBeVisible()
  await save().click()
  await expect.element(plan).not.toBeInTheDocument()
  expect(await kept()).toEqual([{ ...evening, end: 1320 }])
})

test('the plan is set beside the traffic, and what one person manages is put right', async () => {
  await openPlan()
  await button('Porównaj z ruchem').click()
  const traffic = page.getByRole('dialog', { name: 'Porównaj z ruchem' })
  await expect
    .element(traffic.getByText(/^pon\. \d\d:00–\d\d:00: za mało ludzi/).first())
    .toBeVisible()
  await traffic.getByRole('button', { name: /^wt\./ }).click()
  // Only Monday has people in the plan, so Tuesday's row ends in 0.
  await expect.element(traffic.getByRole('row', { name: /^20:00/ })).toHaveTextContent(/0$/)
  const capacity = traffic.getByLabelText('Dań na kucharza w godzinę', { exact: true })
  await capacity.fill('100')
  await simulate('/fault', { path: '/schedule/plan/traffic', lose: true })
  await traffic.getByRole('button', { name: 'Przelicz' }).click()
  await expect.element(traffic.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  // The number typed in stays after the failed request, ready for another try.
  await expect.element(capacity).toHaveValue('100')
})
