/*
 * Runs the locate dialog in a browser, first with no device answering, then with the test itself
 * playing the tablet. The test finds the dialog's request in the recorded traffic and posts a
 * reply to it, which the dialog has to show as a distance with its accuracy.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected, liveStreamUrl } from '@/core/live/channel'
import { useAuthStore } from '@/core/session/auth'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo } from '../../../tests/screens/world'
import StaffDeviceLocateDialog from './StaffDeviceLocateDialog.vue'

afterAll(() => liveChannel.disconnect())

test('a lost tablet tells where it is; without one, the dialog says so', async () => {
  await signInAs('manager')
  liveChannel.connect()
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  const person = { userId: useAuthStore().userId, name: 'Marek' }
  await renderScreen(StaffDeviceLocateDialog, { props: { modelValue: true, people: [person] } })
  await page.getByText('Marek').click()
  await expect.element(page.getByText('Żadne urządzenie nie odpowiedziało')).toBeVisible()

  // The stream is open before the question is asked again, so there is a listening device by then.
  const tablet = new EventSource(liveStreamUrl(), { withCredentials: true })
  await vi.waitFor(() => expect(tablet.readyState).toBe(EventSource.OPEN))
  const asked = async () => (await requestsTo('GET /venue/staff/locate/')).map(({ path }) => path)
  // Remembers the paths of the first question, so that the second question's request can be told
  // apart and the reply goes to that one.
  const before = new Set(await asked())
  await page.getByRole('button', { name: 'Zapytaj jeszcze raz' }).click()
  const fresh = async () => (await asked()).find((path) => !before.has(path))
  await expect.poll(fresh).toBeTruthy()
  const body = { native: true, lat: 52.2297, lng: 21.0122, accuracy: 12 }
  await apiCall(`${await fresh()}/reply`, { method: 'POST', body })
  await expect.element(page.getByText(/od lokalu · dokładność ± 12 m/)).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Otwórz mapę' })).toBeVisible()
  tablet.close()
})
