/*
 * Checks the signals screen against the simulated server: who sees which signals as their own, how
 * the owner's recording is refused, taken and removed, and what is shown when a read fails or an
 * answer is lost. Each step goes through the buttons and is judged by the row of the signal, the
 * alert and, for a refused file, the requests that went out.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { useVenueSignals } from '@/device/signals/player'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import SignalsPage from './SignalsPage.vue'

/**
 * The same limit as in `useOwnRecordings`: 307200 bytes still pass, 307201 do not.
 */
const largest = 300 * 1024
const row = (name: string) => page.getByRole('listitem').filter({ hasText: name })

test('people see which signals are theirs, and only the owner changes them', async () => {
  const screen = await renderScreen(SignalsPage, { as: 'waiter' })
  // A waiter is among the roles of the guest's call, and a message from the crew may be for
  // anyone. An overdue dish concerns the kitchen and the bar, so its row must not promise a sound.
  await expect.element(row('Gość woła kelnera').getByText('Usłyszysz')).toBeVisible()
  await expect.element(row('Wiadomość od załogi').getByText('Usłyszysz')).toBeVisible()
  await expect.element(row('Czas dania minął').getByText('Usłyszysz')).not.toBeInTheDocument()
  await expect.element(screen.getByRole('button', { name: 'Zaimportuj' })).not.toBeInTheDocument()
})

test('the owner puts a sound of the venue in and takes it out again', async () => {
  await signInAs('owner')
  const screen = await renderScreen(SignalsPage)
  const restore = screen.getByRole('button', { name: 'Przywróć domyślne' })
  // With no recording in place there is nothing to restore. The same check at the end shows that
  // the removal was noticed.
  await expect.element(restore).toBeDisabled()
  const input = page.elementLocator(
    screen.container.querySelector('[data-signal-file]') ?? document.body,
  )
  // The bytes are all zero, since the size and the type decide here, not the content.
  const sound = (size: number, type = 'audio/mpeg') =>
    new File([new Uint8Array(size)], 'gong.mp3', { type })

  const bell = row('Danie do odbioru')
  await bell.getByRole('button', { name: 'Zaimportuj' }).click()
  await userEvent.upload(input, sound(largest + 1))
  await expect.element(screen.getByText(/Plik za duży/)).toBeVisible()
  // The size is checked before anything is sent, so the refused file must leave no request behind.
  expect(await requestsTo('PUT /venue/signals')).toHaveLength(0)

  await bell.getByRole('button', { name: 'Zaimportuj' }).click()
  // Nine bytes are far below the limit, so it is the type that gets this file refused.
  await userEvent.upload(input, sound(9, 'text/plain'))
  await expect.element(screen.getByText(/Nieobsługiwany format/)).toBeVisible()

  await bell.getByRole('button', { name: 'Zaimportuj' }).click()
  await userEvent.upload(input, sound(largest))
  await expect.element(bell.getByText('gong.mp3')).toBeVisible()

  await restore.click()
  await page.getByRole('dialog').getByRole('button', { name: 'Potwierdź' }).click()
  await expect.element(bell.getByText('gong.mp3')).not.toBeInTheDocument()
  await expect.element(restore).toBeDisabled()
})

test('what got no answer is done all the same, and unread sounds are not called built-in', async () => {
  await signInAs('owner')
  const body = { dataUrl: 'data:audio/mpeg;base64,AAAA', fileName: 'gong.mp3' }
  // Put in directly, so that the server has a recording before the screen first reads.
  await apiCall('/venue/signals/food.ready', { method: 'PUT', body })
  await simulate('/fault', { path: '/venue/signals', method: 'GET', status: 500 })
  // Empties the shared list. Recordings read earlier would otherwise hide that this read fails.
  useVenueSignals().value = undefined
  const screen = await renderScreen(SignalsPage)
  await expect.element(screen.getByRole('alert')).toBeVisible()
  // A list that couldn't be read is not an empty one, so the screen may not claim that all sounds
  // are built-in.
  await expect.element(screen.getByText(/Wszystkie dźwięki są fabryczne/)).not.toBeInTheDocument()
  await simulate('/clear')
  // The fault is cleared first, so the read that follows the reconnection can succeed.
  dispatchEvent(new CustomEvent('morenta:sse:reconnected'))
  const bell = row('Danie do odbioru')
  await expect.element(bell.getByText('gong.mp3')).toBeVisible()
  await expect.element(screen.getByRole('alert')).not.toBeInTheDocument()

  // The removal takes place but its answer is lost. The list is read again, no longer holds the
  // recording, and so no alert may appear.
  await simulate('/fault', { path: '/venue/signals', method: 'DELETE', lose: true })
  await bell.getByRole('button', { name: 'Wróć do dźwięku domyślnego' }).click()
  await expect.element(bell.getByText('gong.mp3')).not.toBeInTheDocument()
  await expect.element(screen.getByText(/Wszystkie dźwięki są fabryczne/)).toBeVisible()
  await expect.element(screen.getByRole('alert')).not.toBeInTheDocument()
})
