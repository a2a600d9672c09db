/*
 * Runs the whole shell frame against a simulated venue whose fiscal printer can fail, recover or
 * report its health. The tests follow a failed receipt from the notice, through the switch to the
 * backup till, to the queue where receipts are marked as punched by hand. Roles decide who is told
 * and who may act. Faults injected into single requests show what the screen makes of a refusal, a
 * failed read or an answer that never arrives.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { VApp } from 'vuetify/components'
import { liveChannel, liveConnected } from '@/core/live/channel'
import type { VenueRole } from '@/core/session/roles'
import { watchSessionResets } from '@/core/session/sessionReset'
import ShellFrame from '@/shell/ShellFrame.vue'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import { switchEmergencyMode } from './emergency/emergencyMode'

beforeAll(watchSessionResets)
// The channel is cut before the venue is reset, and storage is emptied so that nothing remembered
// on the device reaches the next test.
beforeEach(async () => {
  liveChannel.disconnect()
  localStorage.clear()
  await simulate('/reset')
})
afterAll(() => liveChannel.disconnect())

async function openFrame(as: VenueRole) {
  const frame = () => h(VApp, () => [h('div', { id: 'frame-bars' }), h(ShellFrame)])
  const screen = await renderScreen(frame, { as, path: '/desk' })
  liveChannel.connect()
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  // Waits for the live connection and the first load of signals, so that whatever a test simulates
  // next meets a frame that is already up to date.
  await expect.poll(() => requestsTo('GET /venue/signals')).not.toHaveLength(0)
  return screen
}

const button = (name: string) => page.getByRole('button', { name })
const failed = page.getByText('Paragon nr 1047 się nie wydrukował')
const allNotices = button('Rozwiń')
const waiting = (count: number) => page.getByText(`${count} do wydrukowania`)

test.each<[VenueRole, { told: boolean; opens: boolean; switches: boolean }]>([
  ['manager', { told: true, opens: true, switches: true }],
  ['waiter', { told: true, opens: true, switches: false }],
  ['kitchen', { told: true, opens: false, switches: false }],
  ['courier', { told: false, opens: false, switches: false }],
])('a receipt that doesn’t print: the %s %j', async (role, { told, opens, switches }) => {
  const { router } = await openFrame(role)
  await simulate('/printer/fail')
  // Number() turns the yes or no of the table into the count of elements expected, 1 or 0.
  await expect.poll(() => failed.elements()).toHaveLength(Number(told))
  await expect.poll(() => waiting(1).elements()).toHaveLength(Number(opens))
  // The action buttons are looked for in the unfolded notices; a courier has no notice, so there
  // is nothing to unfold.
  if (told) await allNotices.click()
  expect(button('Przejdź na kasę zapasową').elements()).toHaveLength(Number(switches))
  expect(button('Zobacz paragon').elements()).toHaveLength(Number(opens))

  if (opens) {
    await button('Zobacz paragon').click()
    expect(router.currentRoute.value.path).toBe('/receipts')
    // Opening the receipt settles the notice but not the receipt itself, which is still counted as
    // waiting.
    await expect.element(failed).not.toBeInTheDocument()
    await expect.element(waiting(1)).toBeVisible()
  }
  await simulate('/printer/recover')
  // This stands outside the condition, so the good news is expected for the courier too, who
  // wasn't told of the failure.
  await expect.element(page.getByText('Paragon nr 1047 jednak się wydrukował')).toBeVisible()
  await expect.element(failed).not.toBeInTheDocument()
  await expect.element(waiting(1)).not.toBeInTheDocument()
})

test('what waited while the connection was lost shows once it is back', async () => {
  await openFrame('waiter')
  // The stream ends before the receipt fails, so the count has to be caught up on after
  // reconnecting.
  await simulate('/streams/end')
  await simulate('/printer/fail')
  await expect.element(waiting(1)).toBeVisible()
})

test('with the printer given up, receipts are punched one by one', async () => {
  await openFrame('manager')
  // Three failures give the receipts 1047, 1048 and 1049, which the rest of the test works through
  // in that order.
  for (let sold = 0; sold < 3; sold++) await simulate('/printer/fail')
  await simulate('/fault', {
    path: '/venue/fiscal-emergency',
    status: 409,
    error: 'FISCAL_PRINTER_ALIVE',
  })
  await allNotices.click()
  await button('Przejdź na kasę zapasową').click()
  // The refused switch must be explained on the screen; once the fault is cleared, the same button
  // works.
  await expect.element(page.getByRole('alert').getByText(/Drukarka odpowiada/)).toBeVisible()
  await simulate('/clear')
  await button('Przejdź na kasę zapasową').click()
  await expect.element(page.getByText(/się nie wydrukował/)).not.toBeInTheDocument()

  const bar = page.getByRole('region', { name: /Kasa zapasowa/ })
  await expect.element(bar.getByText('(włączone przez: Marek)')).toBeVisible()
  await expect.element(bar).toHaveTextContent(/1 pozycja nie ma kodu PLU.*brak PLU.*32,00 zł/)
  await bar.getByRole('button', { name: 'Kolejka: 3' }).click()
  await expect.element(bar.getByText('Paragon 1049')).toBeVisible()

  // A colleague marks the receipt while this finger is on its way up.
  const punched = bar.getByRole('button', { name: 'Nabite na kasie' })
  // The element is kept so that press and click can be sent separately, with the queue changing in
  // between.
  const target = punched.element()
  target.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  const [first] = await simulate<{ id: string }[]>('/printer/receipts')
  await punchElsewhere(first?.id)
  await expect.element(bar.getByRole('button', { name: 'Kolejka: 2' })).toBeVisible()
  // The finger went down on the receipt that a colleague has since marked. The click must not fall
  // on the one that moved up: it brings an alert, and the queue stays at 2. A detail of 1 makes
  // this a pointer's click, as one from the keyboard carries 0.
  target.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }))
  await expect.element(bar.getByRole('alert')).toHaveTextContent(/nie ma go już w kolejce/)
  await expect.element(bar.getByRole('button', { name: 'Kolejka: 2' })).toBeVisible()

  // Marked, but nobody says so: the next receipt isn't to be marked for it.
  await simulate('/fault', { path: '/fiscal/receipts/', method: 'POST', lose: true })
  await punched.click()
  // Receipt 1048 counts as done although its answer was lost, so the bar moves on to 1049.
  await expect.element(bar).toHaveTextContent(/Paragon 1049 · Razem/)
  // Nor by an impatient second tap.
  target.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  target.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }))
  // Once the button can be used again, 1049 must still be shown and without an alert: the second
  // tap neither marked it nor counted as an error.
  await expect.element(punched).toBeEnabled()
  await expect.element(bar).toHaveTextContent(/Paragon 1049 · Razem/)
  await expect.element(bar.getByRole('alert')).not.toBeInTheDocument()
  await simulate('/clear')
  await punched.click()
  await expect.element(bar.getByText('Nie ma paragonów do nabicia.')).toBeVisible()
  const receipts = await simulate<{ status: string }[]>('/printer/receipts')
  // All three end up as punched by hand, whether marked elsewhere, with a lost answer or in the
  // ordinary way.
  expect(receipts.map(({ status }) => status)).toEqual(['emerg', 'emerg', 'emerg'])

  await signInAs('waiter')
  await expect.element(bar).toBeVisible()
  // A waiter sees the bar and its queue, but only the manager is offered the way back to the
  // printer.
  expect(button('Wróć do drukarki').elements()).toHaveLength(0)
  await signInAs('manager')
  await button('Wróć do drukarki').click()
  await expect.element(bar).not.toBeInTheDocument()
})

test('a queue that can’t be read isn’t taken for an empty one, nor a lost answer for a refusal', async () => {
  await openFrame('manager')
  await simulate('/printer/fail')
  await simulate('/fault', { path: '/fiscal/receipts/to-punch', status: 500, error: 'BOOM' })
  await allNotices.click()
  await button('Przejdź na kasę zapasową').click()
  const bar = page.getByRole('region', { name: /Kasa zapasowa/ })
  await expect.element(bar.getByRole('alert')).toHaveTextContent('BOOM')
  // No waiting is needed here, since the alert above shows that the read has already failed.
  expect(bar.getByText('Nie ma paragonów do nabicia.').elements()).toHaveLength(0)
  await simulate('/clear')
  await bar.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(bar).toHaveTextContent(/Paragon 1047 · Razem/)

  await simulate('/fault', { path: '/venue/fiscal-emergency', lose: true })
  // The answer to switching off is lost, yet the bar has to go, because the change itself went
  // through.
  await switchEmergencyMode(false)
  await expect.element(bar).not.toBeInTheDocument()
})

/**
 * Marks a receipt straight through the API, past the bar, as another device would.
 */
async function punchElsewhere(id = '') {
  const { apiCall } = await import('@/core/api/client')
  await apiCall(`/fiscal/receipts/${id}/punched`, { method: 'POST' })
}

test('the owner hears once a day what the printer needs', async () => {
  const alerts = [
    { kind: 'memory', freeKb: 512 },
    { kind: 'reports', done: 1800, limit: 1830 },
    { kind: 'inspection', date: '2020-03-14', days: -1 },
  ]
  // Health and printer are set before the frame opens, so the owner's first check already finds
  // them.
  await simulate('/printer/health', { alerts })
  await simulate('/channels', { drawerPrinter: 'posnet' })
  await openFrame('owner')
  const dialog = page.getByRole('dialog', { name: 'Drukarka fiskalna wymaga uwagi' })
  // The raw figures are put in readable form: 512 KB becomes 0,5 MB, and the inspection date, a
  // day past, is written as 14.03.2020.
  await expect.element(dialog).toHaveTextContent(/zostało 0,5 MB.*1800 z 1830.*minął 14\.03\.2020/)
  await dialog.getByRole('button', { name: 'Zamknij' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await signInAs('manager')
  await signInAs('owner')
  // The second request proves that the printer was checked again on the owner's return, so the
  // missing dialog means it was held back and not merely late.
  await expect.poll(() => requestsTo('GET /fiscal/posnet/health')).toHaveLength(2)
  expect(dialog.elements()).toHaveLength(0)
})
