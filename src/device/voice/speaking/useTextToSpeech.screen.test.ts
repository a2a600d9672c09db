/*
 * Checks on a simulated phone that the late end of an interrupted text leaves the newer one marked
 * as speaking.
 */
import { expect, test, vi } from 'vitest'
import { enterPhoneShell } from '../../../../tests/screens/phoneShell'

const ends: (() => void)[] = []
const speakNatively = vi.fn(() => new Promise<void>((resolve) => ends.push(resolve)))
enterPhoneShell({ TextToSpeech: { speak: speakNatively } })
/**
 * Imported only now because static imports would run before the phone shell is set up.
 */
const { useTextToSpeech } = await import('./useTextToSpeech')

test('a phone goes on speaking when the text before was interrupted', async () => {
  const { speak, speaking } = useTextToSpeech()
  const texts = [speak('Stolik 4'), speak('Stolik 5')]
  await vi.waitFor(() => expect(ends).toHaveLength(2))
  ends[0]?.()
  await texts[0]
  expect(speaking.value).toBe(true)
  ends[1]?.()
  await texts[1]
  expect(speaking.value).toBe(false)
})
