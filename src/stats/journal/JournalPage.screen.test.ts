/*
 * Drives the journal page in a browser against a simulated server that is reset before each test.
 * The tests look up a fitting day through the same endpoint as the page, then compare what is
 * drawn with that answer or count the requests. Live events are dispatched on the window, and
 * failures or delays are planted with simulate. As pastDay asks for the journal itself, requests
 * are counted only from after it has returned.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import type { DayJournal } from './records'
import { apiCall } from '@/core/api/client'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import JournalPage from './JournalPage.vue'

beforeEach(async () => {
  await page.viewport(1024, 768)
  await simulate('/reset')
})

/**
 * Stands in for a message from the server: the page hears of changes through window events with
 * this prefix.
 */
const tell = (type: string) => dispatchEvent(new CustomEvent(`morenta:sse:${type}`, { detail: {} }))
const dayField = () => page.getByLabelText('Dzień', { exact: true })
const heads = () => [...document.querySelectorAll<HTMLElement>('.visit__toggle')]
/** Those further down are drawn when they come near. */
const newest = () =>
  heads()
    .slice(0, 5)
    .map(({ textContent }) => textContent)

/** The last day before yesterday on which this was so, and its visits. */
async function pastDay(fits: (journal: DayJournal) => boolean): Promise<DayJournal> {
  // Without a date the answer is about the current day. Counting back from its day, and not from
  // the browser's clock, keeps to the venue's calendar.
  const { day } = await apiCall<DayJournal>('/stats/journal')
  for (let daysAgo = 2; daysAgo < 80; daysAgo++) {
    // A date alone is parsed as midnight UTC and toISOString writes UTC too, so whole steps of
    // 86,400,000 ms never slip by a day when the clocks change.
    const date = new Date(Date.parse(day) - daysAgo * 86_400_000).toISOString().slice(0, 10)
    const journal = await apiCall<DayJournal>('/stats/journal', { query: { date } })
    if (fits(journal)) return journal
  }
  throw new Error('There was no such day')
}

test('today goes on while it is read; a day that is over is asked for once', async () => {
  await signInAs('manager')
  // Nobody has fetched an order of two days ago yet.
  const { day } = await pastDay(({ rows }) => rows.every(({ status }) => status !== 'open'))
  const asked = async () => (await requestsTo('GET /stats/journal')).length
  const before = await asked()
  await renderScreen(JournalPage)
  await expect.element(page.getByText('W toku').first()).toBeVisible()
  const today = (dayField().element() as HTMLInputElement).value
  expect(await asked()).toBe(before + 1)

  // An answer about today that comes late doesn't take its place back.
  await simulate('/fault', { path: '/stats/journal', delay: 600, times: 1 })
  tell('order.changed')
  // Waits until the delayed request is under way, so that the day is changed while its answer is
  // still to come.
  await expect.poll(asked).toBe(before + 2)
  await dayField().fill(day)
  await expect.element(page.getByText('W toku').first()).not.toBeInTheDocument()
  await expect.poll(newest).toHaveLength(5)
  const shown = newest()
  tell('order.changed')
  // Longer than the delay of 600 ms, so the late answer has had time to arrive, and a request
  // after the second event would have been sent and counted.
  await new Promise((resolve) => setTimeout(resolve, 700))
  expect(newest()).toEqual(shown)
  // Three in all: the first load, the event about today and the day that was picked. The event
  // told during the past day adds none.
  expect(await asked()).toBe(before + 3)

  await dayField().fill(today)
  await expect.element(page.getByText('W toku').first()).toBeVisible()
  tell('session.changed')
  // Going back to today asks once and the event once more: 3 + 2 = 5.
  await expect.poll(asked).toBe(before + 5)
})

test('a card that is open stays open and in its place when new guests come', async () => {
  await renderScreen(JournalPage, { as: 'manager' })
  await page.getByRole('button', { name: 'Stolik 4', exact: true }).first().click()
  await expect.element(page.getByText('Kaczka z jabłkami')).toBeVisible()
  const head = heads().find((one) => one.ariaExpanded === 'true')
  // Nobody aims at rows that have only just come.
  await new Promise((resolve) => setTimeout(resolve, 600))
  const place = head?.getBoundingClientRect().top
  const count = heads().length
  await simulate('/guest/arrive')
  tell('session.changed')
  await expect.poll(() => heads().length).toBe(count + 1)
  expect(head?.ariaExpanded).toBe('true')
  // With zero digits toBeCloseTo allows a difference of less than half a pixel, so the new row
  // mustn't push the open card.
  expect(head?.getBoundingClientRect().top).toBeCloseTo(place ?? 0, 0)
})

test('what went wrong is found at once, and its receipt is shown', async () => {
  await signInAs('manager')
  const { day, rows } = await pastDay((journal) =>
    journal.rows.some(({ problem, receipts }) => problem && receipts.length === 1),
  )
  const problems = rows.filter(({ problem }) => problem)
  await renderScreen(JournalPage)
  await dayField().fill(day)
  await page.getByLabelText('Tylko problemy').click()
  await expect.poll(() => heads().length).toBe(problems.length)

  const receipt = page.getByRole('button', { name: /^Paragon/ }).first()
  // The fault works once: the first click ends in an alert without a dialog, and the second gets
  // the picture.
  await simulate('/fault', { path: '/fiscal/receipts', status: 404, error: 'NOT_FOUND', times: 1 })
  await receipt.click()
  await expect.element(page.getByRole('alert')).toBeVisible()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await receipt.click()
  await expect.element(page.getByRole('dialog').getByRole('img')).toBeVisible()
})

test('a day that can’t be read leaves the one before under its own date', async () => {
  await signInAs('manager')
  const { day } = await pastDay(() => true)
  // Planted without a number of times, so it lasts until it is cleared and the retry can succeed.
  await simulate('/fault', { path: '/stats/journal', status: 500 })
  await renderScreen(JournalPage)
  await expect.element(page.getByRole('alert')).toBeVisible()
  await simulate('/clear')
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(page.getByText('W toku').first()).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()

  const today = (dayField().element() as HTMLInputElement).value
  await simulate('/fault', { path: '/stats/journal', status: 500 })
  await dayField().fill(day)
  await expect.element(page.getByRole('alert')).toBeVisible()
  // The field goes back to today together with the visits; a new date above old visits would
  // mislead.
  await expect.element(dayField()).toHaveValue(today)
  await expect.element(page.getByText('W toku').first()).toBeVisible()
})
