/*
 * Dressing the page does nothing in a browser; within a simulated shell it adds the scrim and
 * calls the plug-ins. The style sheet is imported because the scrim's height is measured.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { enterPhoneShell } from '../../../tests/screens/phoneShell'
import '../../styles/index.css'
import { confirmUpdate, dressForPhone } from './phoneShell'

test('a browser has no status bar to make room for', () => {
  dressForPhone()
  expect(document.documentElement.className).not.toContain('is-native')
})

test('the phone shell hears that the bundle works, and its status bar stays readable', async () => {
  const setStyle = vi.fn(async (_options: { style: string }) => {})
  // It rejects on purpose: ignoringFailure has to swallow that, so confirmUpdate leaves no
  // unhandled rejection behind.
  const notifyAppReady = vi.fn(async () => {
    throw new Error('an older shell')
  })
  const plugIns = { StatusBar: { setStyle }, CapacitorUpdater: { notifyAppReady } }
  onTestFinished(enterPhoneShell(plugIns))

  dressForPhone()
  confirmUpdate()
  // Both plug-ins are imported on demand, so their calls come only after dressForPhone and
  // confirmUpdate have returned.
  await vi.waitFor(() => {
    expect(setStyle).toHaveBeenCalledWith({ style: 'LIGHT' })
    expect(notifyAppReady).toHaveBeenCalled()
  })
  const scrim = document.querySelector('.native-statusbar-scrim')
  expect(scrim?.getBoundingClientRect()).toMatchObject({ top: 0, height: 24 })
})
