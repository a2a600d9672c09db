/*
 * Drives the owner's device panel in a browser page against a simulated server, whose failures are
 * ordered beforehand through simulate. A fault with a status makes a request fail, while one with
 * lose lets it be done and drops the answer. Each test starts from a reset server, and the steps
 * inside a test build on each other: the tablet paired first is the one renamed or removed later.
 * Buttons and texts are looked up in Polish, as the owner reads them.
 */
import { beforeEach, expect, test } from 'vitest'
import { apiCall, apiCallNoData } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import type { VenueDevice } from '../records'
import OwnerStaffDevicesPanel from './OwnerStaffDevicesPanel.vue'

beforeEach(() => simulate('/reset'))

test('the owner makes a tablet the venue’s own, and a lock that fails stays open', async () => {
  // Nobody is told that the lock is open before that is known.
  await simulate('/fault', { path: '/venue/devices', method: 'GET', status: 500, times: 1 })
  // The reading fails once only, so the retry button below leads to the list.
  const { getByRole, getByText } = await renderScreen(OwnerStaffDevicesPanel, { as: 'owner' })
  await getByRole('button', { name: 'Spróbuj ponownie' }).click()
  const pair = getByRole('button', { name: 'Sparuj', exact: true })
  await getByRole('textbox').fill(' 000000 ')
  await pair.click()
  await expect.element(getByRole('alert')).toBeVisible()

  await getByRole('button', { name: 'Sparuj to urządzenie' }).click()
  await expect.element(getByText('to urządzenie', { exact: true })).toBeVisible()
  await getByRole('button', { name: /^Więcej/ }).click()
  await getByText('Zmień nazwę').click()
  await getByRole('dialog').getByRole('textbox').fill('Tablet przy barze')
  await simulate('/fault', { path: '/venue/devices', method: 'PATCH', status: 500, times: 1 })
  // The fault is used up by this attempt; the dialog stays open with the typed name, so the second
  // click can send it again.
  await getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(getByRole('dialog').getByRole('alert')).toBeVisible()
  await getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(getByText('Tablet przy barze')).toBeVisible()

  await simulate('/fault', { path: '/venue/device-lock', status: 500, times: 1 })
  // lock() shows the new state only after the request has succeeded, so a refusal leaves the box
  // unticked.
  await getByRole('checkbox').click()
  await expect.element(getByRole('alert')).toBeVisible()
  await expect.element(getByRole('checkbox')).not.toBeChecked()
})

test('what is done without an answer shows as it is', async () => {
  const { getByRole, getByText } = await renderScreen(OwnerStaffDevicesPanel, { as: 'owner' })
  // Both /venue/device-lock and /venue/devices begin with this path, so one helper covers the
  // lock, the pairing and the removal.
  const lost = (method: string) => simulate('/fault', { path: '/venue/device', method, lose: true })
  await lost('PATCH')
  await getByRole('checkbox').click()
  await expect.element(getByRole('checkbox')).toBeChecked()
  await lost('POST')
  await getByRole('button', { name: 'Sparuj to urządzenie' }).click()
  await expect.element(getByText('Urządzenie lokalu')).toBeVisible()
  await lost('DELETE')
  await getByRole('button', { name: /^Więcej/ }).click()
  await getByText('Usuń', { exact: true }).click()
  await expect.element(getByRole('button', { name: /^Więcej/ })).not.toBeInTheDocument()
  expect(getByRole('alert').elements()).toHaveLength(0)
})

test('two owners name one tablet: the second is asked whose name stays', async () => {
  const { getByRole, getByText } = await renderScreen(OwnerStaffDevicesPanel, { as: 'owner' })
  await getByRole('button', { name: 'Sparuj to urządzenie' }).click()
  await getByRole('button', { name: /^Więcej/ }).click()
  await getByText('Zmień nazwę').click()
  const dialog = getByRole('dialog')
  await dialog.getByRole('textbox').fill('Tablet przy barze')
  // The other owner's rename goes straight to the server while the dialog is open, so what is
  // saved next was typed over an older name.
  const { devices } = await apiCall<{ devices: VenueDevice[] }>('/venue/devices')
  const rename = { method: 'PATCH', body: { label: 'Tablet na sali' } } as const
  await apiCallNoData(`/venue/devices/${devices[0]?.id}`, rename)
  await getByRole('button', { name: 'Zapisz' }).click()
  // Own name and stored name stand side by side, without a space in the text. The question opens
  // above the rename dialog, hence last().
  await expect.element(dialog.last()).toHaveTextContent('Tablet przy barzeTablet na sali')
  await getByRole('button', { name: 'Zostaw moje' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(getByText('Tablet przy barze')).toBeVisible()
})
