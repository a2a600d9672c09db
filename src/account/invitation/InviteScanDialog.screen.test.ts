/*
 * Shows printed codes to the scan dialog through a replaced camera and checks where it leads. Only
 * an invitation of this very site may open a page; a foreign code or a refused camera ends in an
 * alert.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { printCode } from '../../../tests/screens/printCode'
import { renderScreen } from '../../../tests/screens/renderScreen'
import InviteScanDialog from './InviteScanDialog.vue'

const openCamera = vi.spyOn(navigator.mediaDevices, 'getUserMedia')

/**
 * Has to be called before the dialog opens, since that is when the camera is asked for.
 */
function holdUp(code: string) {
  openCamera.mockImplementation(async () => printCode(code).captureStream())
}

beforeEach(() => {
  // The decoder tells the console about every attempt.
  vi.spyOn(console, 'warn').mockReturnValue()
})

test('an invitation held before the camera opens its page', async () => {
  holdUp(`${location.origin}/invite?token=abc`)
  const { router } = await renderScreen(InviteScanDialog, { props: { modelValue: true } })
  await expect.poll(() => router.currentRoute.value.fullPath).toBe('/invite?token=abc')
})

test('any other code is refused, and so is a camera that may not be used', async () => {
  // Path and token are those of a good invitation, so the origin alone decides.
  holdUp('https://elsewhere.example/invite?token=abc')
  const { getByRole, rerender } = await renderScreen(InviteScanDialog, {
    props: { modelValue: true },
  })
  await expect.element(getByRole('alert')).toHaveTextContent('To nie jest kod zaproszenia')
  // Closing and opening again makes the dialog ask for the camera anew.
  await rerender({ modelValue: false })
  openCamera.mockRejectedValue(new DOMException('Permission denied', 'NotAllowedError'))
  await rerender({ modelValue: true })
  await expect.element(getByRole('alert')).toHaveTextContent('Kamera niedostępna')
})
