/*
 * Runs the opening hours page through its tabs, its exceptions and its last orders, against a
 * simulated server that records what it was sent. Many checks look at the body of the latest
 * request, others at what is stored or shown. Times are typed without a colon and take effect when
 * the field is left, so a helper clicks the heading afterwards. Colleagues are played by direct
 * calls to the API behind the open page, and lost or failed answers by faults set beforehand.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { closeKind, notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { holdSecondTaps } from '@/core/motion/secondTaps'
import { handOver } from '@/core/session/handover'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { VenueSettings } from '../records'
import HoursPage from './HoursPage.vue'
import type { OpeningHours } from './records'

beforeEach(() => simulate('/reset'))

const weekday = (name: string) => page.getByRole('group', { name })
const save = page.getByRole('button', { name: 'Zapisz' })
/**
 * Undefined until such a request was made, so polling it waits for the first one.
 */
const sent = async (call: string) => (await requestsTo(call)).at(-1)?.body

async function openHours(path?: string) {
  await renderScreen(HoursPage, { as: 'owner', path })
  // The save button comes only after both the hours and the venue have been read, so tests may
  // type right away.
  await expect.element(save).toBeVisible()
}

async function type(name: string, time: string) {
  await page.getByRole('textbox', { name }).fill(time)
  await page.getByRole('heading', { name: 'Tydzień wzorcowy' }).click()
}

test('a break and a night that ends at two are saved; couriers keep the hours of the venue', async () => {
  await openHours()
  await type('Poniedziałek: Do', '1500')
  // The new interval comes filled in as 16:00–22:00, an hour after the one that now ends at 15:00.
  await weekday('Poniedziałek').getByRole('button', { name: 'Dodaj przedział' }).click()
  await type('Wtorek: Do', '0200')
  await save.click()
  await expect.poll(() => notices.value.at(-1)?.text).toBe('Zapisano')
  const body = await sent('PUT /venue/hours')
  // Day 0 is Monday. Tuesday closes at 02:00, earlier than it opens, and stays one interval of the
  // day it began on. The arrays must be equally long, so eight intervals are sent and no more.
  expect(body).toMatchObject({
    weekly: [
      { dayOfWeek: 0, opensAt: '10:00', closesAt: '15:00' },
      { dayOfWeek: 0, opensAt: '16:00', closesAt: '22:00' },
      { dayOfWeek: 1, opensAt: '10:00', closesAt: '02:00' },
      ...[2, 3, 4, 5, 6].map((dayOfWeek) => ({ dayOfWeek })),
    ],
  })
  await page.getByRole('tab', { name: 'Kurier' }).click()
  await expect.element(page.getByText('Kurier jeździ w godzinach lokalu —')).toBeVisible()
  // Saving the venue's hours must not write the couriers a copy, or they would stop following the
  // venue.
  expect(await requestsTo('PUT /venue/hours/courier')).toEqual([])
})

test('hours that overlap are not sent', async () => {
  await openHours()
  await weekday('Środa').getByRole('button', { name: 'Dodaj przedział' }).click()
  // last() is the interval just added; starting at 22:00, it runs into the other one.
  await page.getByRole('textbox', { name: 'Środa: Od' }).last().fill('2200')
  await page.getByRole('heading', { name: 'Tydzień wzorcowy' }).click()
  await expect.element(page.getByText('Przedziały nie mogą się nakładać.')).toBeVisible()
  await expect.element(save).toBeDisabled()
})

test('a courier week without any hours shows what it means: those of the venue', async () => {
  await openHours('/owner/hours?tab=courier')
  await weekday('Poniedziałek').getByRole('button', { name: 'Usuń' }).click()
  await expect.element(weekday('Poniedziałek')).toHaveTextContent('Lokal: 10:00–23:00')
  await save.click()
  // Seven days with one interval each, less Monday.
  await expect.poll(() => sent('PUT /venue/hours/courier')).toHaveProperty('weekly.length', 6)
  const rest = ['Wtorek', 'Środa', 'Czwartek', 'Piątek', 'Sobota', 'Niedziela']
  for (const name of rest) await weekday(name).getByRole('button', { name: 'Usuń' }).click()
  await save.click()
  await expect.element(page.getByText('Kurier jeździ w godzinach lokalu —')).toBeVisible()
  // An empty week is how following the venue is stored, so Sunday below must not read as closed.
  expect(await sent('PUT /venue/hours/courier')).toEqual({ weekly: [] })
  await expect.element(weekday('Niedziela')).not.toHaveTextContent('Zamknięte')
})

// Both answers are needed: either one failing alone must hide the button, and the retry must bring
// everything back.
test.each(['/venue/hours', '/venue'])(
  'without an answer to %s nothing can be saved',
  async (path) => {
    await simulate('/fault', { path, status: 500, times: 1 })
    await renderScreen(HoursPage, { as: 'owner' })
    await expect.element(page.getByRole('alert')).toBeVisible()
    await expect.element(save).not.toBeInTheDocument()
    await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
    await expect.element(save).toBeVisible()
    await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  },
)

test('a closed holiday closes the venue at once, until it is taken back', async () => {
  await openHours()
  await page.getByRole('button', { name: 'Dodaj wyjątek' }).click()
  const dialog = page.getByRole('dialog')
  // Gives the date so many days ago as it is counted in Warsaw; the Swedish format writes it like
  // 2027-12-24, which date fields accept.
  const day = (ago: number) =>
    new Date(Date.now() - ago * 86_400_000).toLocaleDateString('sv-SE', {
      timeZone: 'Europe/Warsaw',
    })
  // Last night may not have ended yet.
  await dialog.getByLabelText('Od dnia').fill(day(1))
  const end = dialog.getByLabelText('Do dnia', { exact: true })
  await expect.element(end).toHaveValue(day(1))
  // The end follows the start by itself, so it is set to today only after that.
  await end.fill(day(0))
  await dialog.getByRole('textbox', { name: 'Notatka' }).fill('  ')
  await dialog.getByRole('button', { name: 'Potwierdź' }).click()
  await expect.element(page.getByText('Aktualny status: Zamknięte')).toBeVisible()
  // There is no note in it: one of spaces only is left out.
  const holiday = { startDate: day(1), endDate: day(0), type: 'closed' }
  await expect.poll(() => sent('POST /venue/hours/exceptions')).toEqual(holiday)
  await page.getByRole('listitem').getByRole('button').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Usuń' }).click()
  await expect.element(page.getByText('Brak wyjątków')).toBeVisible()
})

test('the last orders are saved once their field is left, and say when they were not', async () => {
  await openHours()
  await simulate('/fault', { path: '/venue', method: 'PATCH', status: 500, times: 1 })
  const kitchen = page.getByRole('textbox', { name: 'Kuchnia' })
  await kitchen.fill('300')
  await page.getByRole('textbox', { name: 'Bar' }).click()
  await expect.element(page.getByRole('alert')).toBeVisible()
  // Entering the field and leaving it without typing is enough to send the failed value again.
  await kitchen.click()
  await page.getByRole('textbox', { name: 'Bar' }).click()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  // The 300 typed above is cut to 240.
  expect(await sent('PATCH /venue')).toMatchObject({ lastOrderKitchenMin: 240, lastOrderBarMin: 0 })
})

test('another owner’s changes to the same page stay: other days, and other last orders', async () => {
  await openHours()
  // Written behind the page's back: Sunday and the bar's 15 minutes change after the page was
  // read.
  const { weekly } = await apiCall<OpeningHours>('/venue/hours')
  const sunday = { dayOfWeek: 6, opensAt: '12:00', closesAt: '18:00' }
  const theirs = [...weekly.filter(({ dayOfWeek }) => dayOfWeek !== 6), sunday]
  await apiCall('/venue/hours', { method: 'PUT', body: { weekly: theirs } })
  await apiCall('/venue', { method: 'PATCH', body: { lastOrderBarMin: 15 } })

  await type('Poniedziałek: Do', '1500')
  await save.click()
  await expect.poll(() => sent('PUT /venue/hours')).toHaveProperty('weekly.0.closesAt', '15:00')
  // With one interval a day, index 6 is Sunday.
  expect(await sent('PUT /venue/hours')).toHaveProperty('weekly.6', sunday)

  await page.getByRole('textbox', { name: 'Kuchnia' }).fill('30')
  await page.getByRole('heading', { name: 'Tydzień wzorcowy' }).click()
  await expect
    .poll(() => sent('PATCH /venue'))
    .toMatchObject({ lastOrderKitchenMin: 30, lastOrderBarMin: 15 })

  const bar = page.getByRole('textbox', { name: 'Bar' })
  await expect.element(bar).toHaveValue('15')
  // Only now that the page knows 15 does the 20 make a conflict: 15 known, 45 typed, 20 stored.
  await apiCall('/venue', { method: 'PATCH', body: { lastOrderBarMin: 20 } })
  await bar.fill('45')
  await page.getByRole('heading', { name: 'Tydzień wzorcowy' }).click()
  const question = page.getByRole('dialog')
  await expect.element(question).toHaveTextContent(/Bar.*4520/)
  await question.getByRole('button', { name: 'Anuluj' }).click()
  await expect.element(bar).toHaveValue('20')

  // Whoever hands the device on can't be asked any more.
  await apiCall('/venue', { method: 'PATCH', body: { lastOrderBarMin: 25 } })
  await bar.fill('50')
  ;(bar.element() as HTMLElement).blur()
  // The blur starts the saving, and handOver has to wait for it: the next line reads the server at
  // once and wants 50 there, not 25.
  await handOver(() => Promise.resolve())
  expect(await apiCall('/venue')).toMatchObject({ lastOrderBarMin: 50 })
})

test('nor does one put back what another has changed of the couriers’ week', async () => {
  await openHours('/owner/hours?tab=courier')
  const { weekly } = await apiCall<OpeningHours>('/venue/hours')
  const sunday = { dayOfWeek: 6, opensAt: '12:00', closesAt: '18:00' }
  const rest = weekly.filter(({ dayOfWeek }) => dayOfWeek > 0 && dayOfWeek < 6)
  const storeTheirs = (closesAt: string) => {
    const monday = { dayOfWeek: 0, opensAt: '10:00', closesAt }
    const body = { weekly: [monday, ...rest, sunday] }
    return apiCall('/venue/hours/courier', { method: 'PUT', body })
  }
  await storeTheirs('23:00')
  await type('Poniedziałek: Do', '1900')
  await save.click()
  await expect
    .poll(() => sent('PUT /venue/hours/courier'))
    .toHaveProperty('weekly.0.closesAt', '19:00')
  expect(await sent('PUT /venue/hours/courier')).toHaveProperty('weekly.6', sunday)

  // Until the first save is through, the page doesn't yet know Monday by its 19:00, from which
  // both sides now depart.
  await expect.element(save).toBeEnabled()
  await storeTheirs('22:00')
  await type('Poniedziałek: Do', '2100')
  await save.click()
  const question = page.getByRole('dialog')
  await expect.element(question).toHaveTextContent(/Poniedziałek.*10:00–21:00.*10:00–22:00/)
})

test('hours and last orders that lost their answer are saved, and can be turned back', async () => {
  await openHours()
  const kitchen = page.getByRole('textbox', { name: 'Kuchnia' })
  const heading = page.getByRole('heading', { name: 'Tydzień wzorcowy' })
  const stored = async () => (await apiCall<VenueSettings>('/venue')).lastOrderKitchenMin
  await simulate('/fault', { path: '/venue', method: 'PATCH', lose: true })
  await kitchen.fill('30')
  await heading.click()
  await expect.poll(stored).toBe(30)
  await simulate('/clear')
  // Going back must reach the server, too, though no answer ever confirmed the 30.
  await kitchen.fill('0')
  await heading.click()
  await expect.poll(stored).toBe(0)

  await type('Poniedziałek: Do', '1500')
  await simulate('/fault', { path: '/venue/hours', method: 'PUT', lose: true })
  // Takes away the notice left by the last orders, so that the one found below comes from saving
  // the hours.
  closeKind('venue-settings')
  await save.click()
  const told = () => notices.value.map(({ text }) => text)
  await expect.poll(told).toContain('Zapisano')
  expect(page.getByRole('alert').elements()).toHaveLength(0)
})

test('an impatient second tap takes away one interval, not the next one, too', async () => {
  holdSecondTaps()
  await page.viewport(360, 740)
  await openHours()
  const monday = weekday('Poniedziałek')
  await type('Poniedziałek: Do', '1500')
  await monday.getByRole('button', { name: 'Dodaj przedział' }).click()
  const bin = monday.getByRole('button', { name: 'Usuń' })
  // Measured before the first tap: once the interval is gone, the next one's button lies at the
  // same place.
  const { x, y } = bin.first().element().getBoundingClientRect()
  const place = { bubbles: true, detail: 1, clientX: x + 9, clientY: y + 9 }
  // Whoever holds a mouse sees what lies under it.
  dispatchEvent(new PointerEvent('pointerdown', { pointerType: 'touch' }))
  // Asks anew what lies under the finger, so the second tap lands on the interval that has moved
  // up.
  const tap = () =>
    document.elementFromPoint(x + 9, y + 9)?.dispatchEvent(new MouseEvent('click', place))
  // However long the page takes in between, the finger is quick.
  const clock = vi.spyOn(performance, 'now').mockReturnValue(performance.now())
  tap()
  await expect.poll(() => bin.elements()).toHaveLength(1)
  tap()
  clock.mockRestore()
  // Had the second tap counted, this interval would be gone as well.
  await expect.element(bin).toHaveAccessibleName('Usuń: 16:00–22:00')
})

test('whoever leaves changed hours unsaved is asked, and sees what a colleague adds', async () => {
  const { router } = await renderScreen(HoursPage, { as: 'owner' })
  await type('Wtorek: Do', '1900')
  const body = { startDate: '2027-12-24', type: 'closed' }
  await apiCall('/venue/hours/exceptions', { method: 'POST', body })
  // Stands for the server's message that hours have changed, which makes the page read them again.
  dispatchEvent(new CustomEvent('morenta:sse:hours.changed'))
  // The hyphens expected here are non-breaking ones, unlike those in the request.
  await expect.element(page.getByRole('listitem')).toHaveTextContent('2027‑12‑24')
  await expect.element(page.getByRole('textbox', { name: 'Wtorek: Do' })).toHaveValue('19:00')

  // Not awaited, as the navigation is held up until the question is answered.
  void router.push('/owner')
  const question = page.getByRole('dialog', { name: 'Godziny nie są zapisane' })
  await question.getByRole('button', { name: 'Anuluj' }).click()
  await save.click()
  await expect.poll(() => sent('PUT /venue/hours')).toHaveProperty('weekly.1.closesAt', '19:00')
  // Leaving before the save is through would bring up the question again.
  await expect.element(save).not.toHaveClass('v-btn--loading')
  await router.push('/owner')
  expect(router.currentRoute.value.path).toBe('/owner')
})
