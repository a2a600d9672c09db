/*
 * Runs the statistics page in a real browser against a simulated server and checks what owners,
 * managers and newly registered owners see. The tests prepare faults or delays through the
 * simulation, act by the Polish labels on the screen, and then compare the visible text, the
 * exported file or the requests that reached the server. A fault with times set to 1 hits one
 * request, so the same action can be tried again and succeed.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { printedWindow } from '../../tests/screens/printedWindow'
import { signInAsNewOwner } from '../../tests/screens/newOwner'
import { renderScreen } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import StatsPage from './StatsPage.vue'

beforeEach(async () => {
  await page.viewport(1024, 768)
  // The tests compare exact lists of requests and change stored settings, so none may begin with
  // what another left behind.
  await simulate('/reset')
})

const openAs = (as: 'owner' | 'manager', view = '') =>
  renderScreen(StatsPage, { as, path: `/stats?view=${view}` })

const tab = (name: string) => page.getByRole('tab', { name })
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
/**
 * Matches a whole text such as 1 234,50 zł, with no-break spaces between the digits and before the
 * currency. The page shows several amounts; the first one stands for the revenue.
 */
const revenue = () => page.getByText(/^[\d\u00a0]+,\d\d\u00a0zł$/).first()
const alert = page.getByRole('alert')
/**
 * The query strings of the requests for one report, in the order they were sent, such as days=7.
 */
const asked = async (report: string) =>
  (await requestsTo(`GET /stats/${report}`)).map(({ path }) => path.split('?')[1])

/** What the browser was told to keep, instead of keeping it. */
function keptFile() {
  // Call this before the export button is pressed: the click on the link is swallowed, while the
  // address for the file is really made, so its Blob can be read afterwards.
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  const made = vi.spyOn(URL, 'createObjectURL')
  return async () => {
    // The contexts hold what the click was called on: the link, whose download attribute carries
    // the file name.
    const [link] = click.mock.contexts as HTMLAnchorElement[]
    const [file] = made.mock.lastCall ?? []
    click.mockRestore()
    made.mockRestore()
    const bytes = file instanceof Blob ? await file.arrayBuffer() : undefined
    // The mark by which spreadsheets know the letters stays in the text.
    return [link?.download, new TextDecoder('utf-8', { ignoreBOM: true }).decode(bytes)] as const
  }
}

test('of quick taps only the last one counts, and the file names the days that are shown', async () => {
  await openAs('owner')
  await expect.element(revenue()).toBeVisible()
  const month = revenue().element().textContent
  const file = keptFile()

  // Only the first request, for 90 days, is held up, so its answer comes after the one for 7 days.
  await simulate('/fault', { path: '/stats/sales', delay: 1200, times: 1 })
  await button('90 dni').click()
  await button('7 dni').click()
  await expect.element(revenue()).toBeVisible()
  const week = revenue().element().textContent
  expect(week).not.toBe(month)
  // Longer than the delay of 1200 ms: by now the late answer has come, and it must not have
  // replaced the week.
  await new Promise((wait) => setTimeout(wait, 1500))
  expect(revenue().element().textContent).toBe(week)

  await simulate('/fault', { path: '/stats/sales', status: 500, error: 'BOOM', times: 1 })
  await button('90 dni').click()
  await expect.element(alert).toHaveTextContent('BOOM')
  // After a refused change of range, the pressed button and the figures still belong together.
  await expect.element(button('7 dni')).toHaveAttribute('aria-pressed', 'true')
  expect(revenue().element().textContent).toBe(week)

  await button('Eksport CSV').click()
  const [name, text] = await file()
  expect(name).toBe('morenta-sales-7d.csv')
  // A byte order mark, the header and exactly seven days, parted by semicolons, with decimal
  // commas and no line break at the end.
  expect(text).toMatch(/^\uFEFF"Dzień";"Przychód";"Rachunki"(\r\n"\d{4}-\d\d-\d\d";[\d,]+;\d+){7}$/)
})

test('amounts without VAT are printed as such; a basis that cannot be stored is taken back', async () => {
  await openAs('owner', 'menu')
  await expect.element(page.getByText('Kwoty brutto (z VAT)')).toBeVisible()
  // Hits only the first attempt to store the basis; the second click on the same button goes
  // through.
  await simulate('/fault', { path: '/auth/ui-prefs', status: 500, error: 'BOOM', times: 1 })
  await button('netto').click()
  await expect.element(alert).toHaveTextContent('BOOM')
  await expect.element(button('brutto')).toHaveAttribute('aria-pressed', 'true')
  await expect.element(page.getByText('Kwoty brutto (z VAT)')).toBeVisible()

  await button('netto').click()
  await expect.element(page.getByText('Kwoty netto (bez VAT)')).toBeVisible()
  await button('Eksport PDF').click()
  // Polled because the print window fills in its own time. The pattern wants the title, the range,
  // the basis and then the table, in this order; [^]* also runs across line breaks.
  await expect
    .poll(() => printedWindow().document.body.textContent)
    .toMatch(/Statystyki · Menu \/ marża[^]*30\sdni · Kwoty netto \(bez VAT\)[^]*Pozycja/)

  // What is given away goes by what is stored.
  await tab('Kontrola').click()
  await expect.element(page.getByText('Kwoty netto (bez VAT)')).toBeVisible()
  await expect.element(button('Eksport CSV')).not.toBeInTheDocument()
})

test('a manager sees a week of what everybody may see, and asks for nothing else', async () => {
  await openAs('manager', 'labor')
  await expect.element(revenue()).toBeVisible()
  // The address asks for the labour tab, which a manager doesn't have, so the page falls back to
  // sales.
  await expect.element(tab('Sprzedaż')).toHaveAttribute('aria-selected', 'true')
  await expect.element(tab('Praca')).not.toBeInTheDocument()
  await expect.element(button('30 dni')).not.toBeInTheDocument()

  await button('Dziś').click()
  await tab('Czasy').click()
  await expect.element(page.getByText('Najwolniejsze pozycje')).toBeVisible()
  expect(await asked('sales')).toEqual(['days=7', 'days=1'])
  // The single day was chosen on the sales tab; the times are still asked for a week.
  expect(await asked('kds')).toEqual(['days=7'])
  expect(await requestsTo('GET /stats/targets')).toEqual([])
})

test('an owner sets a limit on the tile that it colours', async () => {
  await openAs('owner', 'labor')
  const dialog = page.getByRole('dialog')
  await button(/^Koszt pracy: limit 30\s%/).click()
  // Above the highest share possible: 150 is cut to 100 before it is sent, as the request body
  // below shows.
  await dialog.getByRole('textbox', { name: 'Limit' }).fill('150')
  const boom = { method: 'PATCH', status: 500, error: 'BOOM', times: 1 }
  await simulate('/fault', { path: '/stats/targets', ...boom })
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(dialog.getByRole('alert')).toHaveTextContent('BOOM')
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(button(/^Koszt pracy: limit 100\s%$/)).toBeVisible()
  // The first request is the one that was refused with BOOM, so the second is looked at.
  const [, last] = await requestsTo('PATCH /stats/targets')
  expect(last?.body).toEqual({ laborTarget: 100 })

  // Another owner does the same meanwhile.
  await button(/^Koszt pracy: limit/).click()
  await dialog.getByRole('textbox', { name: 'Limit' }).fill('28')
  // Written past the page, which still believes in 100. Saving 28 then meets a stored 32, and the
  // dialog shows both values to choose from.
  await apiCall('/stats/targets', { method: 'PATCH', body: { laborTarget: 32 } })
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(dialog.last()).toHaveTextContent(/Limit28\s%32\s%/)
  await dialog.getByRole('button', { name: 'Weź zapisane' }).click()
  await expect.element(button(/^Koszt pracy: limit 32\s%$/)).toBeVisible()
})

test('before the first guest each tab is one card, which leads to where its figures begin', async () => {
  await signInAsNewOwner()
  await renderScreen(StatsPage, { path: '/stats' })
  const opening = 'Zanim otworzysz lokal'
  // Each entry is the name of a tab, followed by every link its card must offer.
  for (const [name, ...ways] of [
    ['Sprzedaż', opening],
    ['Menu / marża', opening],
    ['Sieć', opening],
    ['Straty / Wariancja', 'Remanent'],
    ['Kontrola', opening],
    ['Czasy', opening],
    ['Praca', 'Zarządzanie personelem', 'Uzupełnij koszty ogólne lokalu'],
    ['Rezerwacje', opening],
    ['Zużycie AI', opening],
  ] as const) {
    await tab(name).click()
    for (const way of ways)
      await expect.element(page.getByRole('link', { name: way })).toBeVisible()
    // A venue without guests must not be shown figures of zero.
    await expect.element(page.getByText(/^0/)).not.toBeInTheDocument()
    await expect.element(alert).not.toBeInTheDocument()
  }
})

test('whoever has no rate gets one from the table of people, which tells the cost at once', async () => {
  await openAs('owner', 'labor')
  // The locator is looked up anew at each use, so once the rate is stored it finds no row, which
  // the last line checks.
  const row = page.getByRole('row', { name: /bez stawki/ })
  await row.getByRole('button').click()
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('textbox', { name: /Stawka/ }).fill('40')
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  // The cost must appear in the row without the page being loaded again.
  await expect.element(page.getByRole('row', { name: /Adam/ })).toHaveTextContent(/\d,\d\d\szł/)
  await expect.element(row).not.toBeInTheDocument()
})
