import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import HoursPage from './HoursPage.vue'

beforeEach(() => simulate('/reset'))

const day = (name: string) => page.getByRole('group', { name })
const save = page.getByRole('button', { name: 'Zapisz' })
const sent = async (call: string) => (await requestsTo(call)).at(-1)?.body

async function type(name: string, time: string) {
  await page.getByRole('textbox', { name }).fill(time)
  await page.getByRole('heading', { name: 'Tydzień wzorcowy' }).click()
}

test('a break and a night that ends at two are saved; couriers keep the hours of the venue', async () => {
  await renderScreen(HoursPage, { as: 'owner' })
  await type('Poniedziałek: Do', '1500')
  await day('Poniedziałek').getByRole('button', { name: 'Dodaj przedział' }).click()
  await type('Wtorek: Do', '0200')
  await save.click()
  await expect.element(page.getByText('Zapisano')).toBeVisible()
  const body = await sent('PUT /venue/hours')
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
  expect(await requestsTo('PUT /venue/hours/courier')).toEqual([])
})

test('hours that overlap are not sent', async () => {
  await renderScreen(HoursPage, { as: 'owner' })
  await day('Środa').getByRole('button', { name: 'Dodaj przedział' }).click()
  await page.getByRole('textbox', { name: 'Środa: Od' }).last().fill('2200')
  await page.getByRole('heading', { name: 'Tydzień wzorcowy' }).click()
  await expect.element(page.getByText('Przedziały nie mogą się nakładać.')).toBeVisible()
  await expect.element(save).toBeDisabled()
})

test('a courier week without any hours shows what it means: those of the venue', async () => {
  await renderScreen(HoursPage, { as: 'owner', path: '/owner/hours?tab=courier' })
  await day('Poniedziałek').getByRole('button', { name: 'Usuń' }).click()
  await expect.element(day('Poniedziałek')).toHaveTextContent('Lokal: 10:00–23:00')
  await save.click()
  await expect.poll(() => sent('PUT /venue/hours/courier')).toHaveProperty('weekly.length', 6)
  const rest = ['Wtorek', 'Środa', 'Czwartek', 'Piątek', 'Sobota', 'Niedziela']
  for (const name of rest) await day(name).getByRole('button', { name: 'Usuń' }).click()
  await save.click()
  await expect.element(page.getByText('Kurier jeździ w godzinach lokalu —')).toBeVisible()
  expect(await sent('PUT /venue/hours/courier')).toEqual({ weekly: [] })
  await expect.element(day('Niedziela')).not.toHaveTextContent('Zamknięte')
})

test.each(['/venue/hours', '/venue'])('without an answer to %s nothing can be saved', async (path) => {
  await simulate('/fault', { path, status: 500, times: 1 })
  await renderScreen(HoursPage, { as: 'owner' })
  await expect.element(page.getByRole('alert')).toBeVisible()
  await expect.element(save).not.toBeInTheDocument()
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(save).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test('a closed holiday closes the venue at once, until it is taken back', async () => {
  await renderScreen(HoursPage, { as: 'owner' })
  await page.getByRole('button', { name: 'Dodaj wyjątek' }).click()
  const dialog = page.getByRole('dialog')
  const today = new Date().toLocaleDateString('sv-SE', { timeZone: 'Europe/Warsaw' })
  await dialog.getByLabelText('Od dnia').fill(today)
  await expect.element(dialog.getByLabelText('Do dnia')).toHaveValue(today)
  await dialog.getByLabelText('Notatka').fill('  ')
  await dialog.getByRole('button', { name: 'Potwierdź' }).click()
  await expect.element(page.getByText('Aktualny status: Zamknięte')).toBeVisible()
  expect(await sent('POST /venue/hours/exceptions')).toEqual({
    startDate: today,
    endDate: today,
    type: 'closed',
  })
  await page.getByRole('listitem').getByRole('button').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Usuń' }).click()
  await expect.element(page.getByText('Brak wyjątków')).toBeVisible()
})

test('the last orders are saved once their field is left, and say when they were not', async () => {
  await renderScreen(HoursPage, { as: 'owner' })
  await simulate('/fault', { path: '/venue', method: 'PATCH', status: 500, times: 1 })
  const kitchen = page.getByRole('textbox', { name: 'Kuchnia' })
  await kitchen.fill('300')
  await page.getByRole('textbox', { name: 'Bar' }).click()
  await expect.element(page.getByRole('alert')).toBeVisible()
  await kitchen.click()
  await page.getByRole('textbox', { name: 'Bar' }).click()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  expect(await sent('PATCH /venue')).toMatchObject({ lastOrderKitchenMin: 240, lastOrderBarMin: 0 })
})
