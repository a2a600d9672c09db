/*
 * Drives the timesheet page in a browser: looking through a month, printing one person,
 * downloading the sheet, and what remains when either of its two sources fails. Each test starts
 * from a reset world and a fixed viewport, then steps back to the previous month.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { printedWindow } from '../../../tests/screens/printedWindow'
import { simulate } from '../../../tests/screens/world'
import TimesheetPage from './TimesheetPage.vue'

beforeEach(async () => {
  await page.viewport(1024, 768)
  await simulate('/reset')
})

const button = (name: string | RegExp) => page.getByRole('button', { name })
const months = () => page.getByRole('heading', { level: 2 })

/** In the night in which a month begins, nobody has worked in it yet. */
async function openLastMonth() {
  await renderScreen(TimesheetPage, { as: 'manager', path: '/workday/month' })
  await button('Poprzedni miesiąc').click()
}

test('a month is looked through, printed for a signature and handed on as a sheet', async () => {
  await openLastMonth()
  await button(/^Kasia/).click()
  await expect
    .element(
      page
        .getByRole('listitem')
        .getByText(/^\d\d:\d\d – /)
        .first(),
    )
    .toBeVisible()
  await button('Drukuj kartę tej osoby').click()
  // The pattern [^]* also crosses line breaks, so the name, total and both signature lines only
  // have to appear in this order.
  await expect
    .poll(() => printedWindow().document.body.textContent)
    .toMatch(/Kasia · Kelner[^]*Razem: [\d,]+ godz\.[^]*Podpis pracownika[^]*Podpis pracodawcy/)

  // Clicks on links are swallowed, so no file is saved, and the mock's contexts give the link that
  // was clicked. The prototype is shared by all links, hence the restore at the end.
  const download = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  await button('Pobierz arkusz').click()
  const [link] = download.mock.contexts
  const name = expect.stringMatching(/^karta-czasu-pracy-\d{4}-\d\d\.csv$/)
  expect(link).toHaveProperty('download', name)
  download.mockRestore()
})

test('without the figures of labour law the recorded hours stand; an unread month gives way', async () => {
  const broken = { method: 'GET', status: 500, error: 'INTERNAL' }
  // Only the schedule's half fails here, so the recorded hours must still be listed while the
  // summary in words is absent.
  await simulate('/fault', { path: '/schedule/timesheet', ...broken })
  await openLastMonth()
  await expect.element(button(/^Kasia/)).toBeVisible()
  await expect.element(page.getByText(/Przepracowane/)).not.toBeInTheDocument()
  await expect.element(page.getByText('Brakuje planu i nadgodzin')).toBeVisible()

  // The heading is kept for comparison: after a failed step back, the page must still show this
  // month and its people next to the alert.
  const month = months().element().textContent
  await simulate('/fault', { path: '/worktime/timesheet', ...broken })
  await button('Poprzedni miesiąc').click()
  await expect.element(page.getByRole('alert')).toBeVisible()
  await expect.element(months()).toHaveTextContent(month)
  await expect.element(button(/^Kasia/)).toBeVisible()
})
