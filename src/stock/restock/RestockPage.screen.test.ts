/*
 * Drives the restock page against a simulated server and checks that typed thresholds and answered
 * questions survive reloads, lost answers and changes by colleagues. Typing into one threshold and
 * then clicking the other field is what sends a save, so the tests use that pair of steps
 * throughout. Live events are imitated by events dispatched on the window, and the log of requests
 * shows what was sent.
 */
import { beforeEach, expect, test } from 'vitest'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { RestockReply } from './records'
import RestockPage from './RestockPage.vue'

beforeEach(() => simulate('/reset'))

/**
 * Returns once the first minimum is visible, so the list has been read by then. Both fields are
 * the first of their kind on the page.
 */
async function showRestock() {
  const screen = await renderScreen(RestockPage, { as: 'owner' })
  const field = (caption: string) =>
    screen.getByRole('textbox', { name: new RegExp(`^${caption} `) }).first()
  await expect.element(field('Min.')).toBeVisible()
  return { ...screen, minimum: field('Min.'), critical: field('Kryt.') }
}

/**
 * Gives the bodies of the threshold saves in the order they were sent, including those the test
 * itself sends as a colleague.
 */
const saved = async () => (await requestsTo('PATCH /restock/items/')).map(({ body }) => body)

// The first one here, since what was once known stays.
test('questions that can’t be read are missed, and asked for again', async () => {
  await simulate('/fault', { path: '/restock/decisions', status: 500, error: 'BOOM' })
  const { getByRole, getByText } = await showRestock()
  await expect.element(getByText('BOOM')).toBeVisible()
  await simulate('/clear')
  await getByRole('button', { name: 'Odśwież' }).click()
  await expect.element(getByRole('alertdialog')).toBeVisible()
  // restockDecisionsFailure gives nothing as soon as a list is known, so the message goes by
  // itself.
  await expect.element(getByText('BOOM')).not.toBeInTheDocument()
})

test('a tap on plus outlives the reload that comes before it is saved', async () => {
  const { getByRole, minimum, critical } = await showRestock()
  await minimum.fill('7')
  await critical.click()
  await expect.poll(saved).toHaveLength(1)
  await getByRole('button', { name: /^Min\. .* \+1$/ })
    .first()
    .click()
  // The event makes the page read the list again. The tap from 7 to 8 is kept beside the list as a
  // pending edit, so the older 7 in the reply can't replace it.
  dispatchEvent(new CustomEvent('morenta:sse:stock.changed'))
  await expect.poll(saved).toHaveLength(2)
  expect((await saved()).at(-1)).toMatchObject({ minPortions: 8, stockMonitored: true })
  await expect.element(minimum).toHaveValue('8')
})

// The slow reload was asked for before 9 was saved and can't be relied on to know it, so keep()
// starts another. The first list, the questions and the slow reload make three requests; the
// fourth is that new one.
test('a save that overtakes a reload leaves the list to be read again', async () => {
  const { getByRole, minimum, critical } = await showRestock()
  const refresh = getByRole('button', { name: 'Odśwież' })
  await simulate('/fault', { path: '/restock', method: 'GET', delay: 60_000, times: 1 })
  await refresh.click()
  await minimum.fill('9')
  await critical.click()
  await expect.poll(saved).toHaveLength(1)
  await simulate('/clear')
  // The questions about dishes that run out are one more.
  await expect.poll(async () => (await requestsTo('GET /restock')).length).toBeGreaterThan(3)
  await expect.element(refresh).not.toHaveClass('v-btn--loading')
  await expect.element(minimum).toHaveValue('9')
})

// 99 isn't in the server's list, so the save counts as refused; the pending edit is then dropped
// and the field shows the stored value again.
test('a refused threshold goes back to what the server has', async () => {
  const { getByRole, minimum, critical } = await showRestock()
  const box = minimum.element()
  const before = box instanceof HTMLInputElement ? box.value : ''
  await simulate('/fault', { path: '/restock/items/', status: 500, times: 1 })
  await minimum.fill('99')
  await critical.click()
  await expect.element(getByRole('alert')).toBeVisible()
  await expect.element(minimum).toHaveValue(before)
})

// With the answer lost, areKept() reads the list and finds 41 there. The list and the questions
// make two requests, so the third is this check.
test('a threshold that arrived without an answer stays, and says nothing of a failure', async () => {
  const { getByRole, minimum, critical } = await showRestock()
  await simulate('/fault', { path: '/restock/items/', lose: true })
  await minimum.fill('41')
  await critical.click()
  await expect.poll(async () => (await requestsTo('GET /restock')).length).toBeGreaterThan(2)
  await expect.element(minimum).toHaveValue('41')
  await expect.element(getByRole('alert')).not.toBeInTheDocument()
})

test('what a colleague has set for a dish isn’t put back by the next change to it', async () => {
  const { minimum, critical } = await showRestock()
  const { categories } = await apiCall<RestockReply>('/restock')
  // It has to be the dish whose fields come first on the page; a direct one has its minimum on the
  // stock card.
  const dish = categories.flatMap(({ items }) => items).find(({ direct }) => !direct)
  const body = { minPortions: 20, criticalPortions: 0, stockMonitored: true }
  await apiCall(`/restock/items/${dish?.id}`, { method: 'PATCH', body })
  dispatchEvent(new CustomEvent('morenta:sse:shopping.changed'))
  await expect.element(minimum).toHaveValue('20')
  // All three thresholds go out together, so a page that still held the old minimum would
  // overwrite the 20.
  await critical.fill('2')
  await minimum.click()
  // The colleague's request is the first of the two.
  await expect.poll(saved).toHaveLength(2)
  expect((await saved()).at(-1)).toMatchObject({ minPortions: 20, criticalPortions: 2 })
})

test('the question about dishes that run out comes with the list, and doesn’t push it away', async () => {
  await simulate('/fault', { path: '/restock/decisions', delay: 600, times: 1 })
  const { getByRole } = await showRestock()
  // Counted at once, without waiting: the question must already be there when the list appears,
  // although its reply takes 600 ms.
  expect(getByRole('alertdialog').elements()).toHaveLength(1)
})

test('a decision that arrived without an answer isn’t called failed beside the next question', async () => {
  const { getByRole } = await showRestock()
  const questions = getByRole('alertdialog')
  await expect.element(questions.getByText('Zupa rybna')).toBeVisible()
  // The slash at the end limits the fault to answers, so the list of questions can still be read.
  await simulate('/fault', { path: '/restock/decisions/', method: 'POST', lose: true })
  await questions.getByRole('button', { name: 'Kup dziś' }).first().click()
  await expect.element(questions.getByText('Zupa rybna')).not.toBeInTheDocument()
  await expect.element(questions.getByRole('button', { name: 'Kup dziś' })).toBeEnabled()
  await expect.element(getByRole('alert')).not.toBeInTheDocument()
})
