/*
 * Speaks Polish number words to a quantity field and follows both the box and the pressed state of
 * its microphone. The second round begins with 2.5 in the box, which shows that unusable words end
 * the listening without touching the number.
 */
import { expect, test } from 'vitest'
import { installRecognizer, say } from '../../../tests/screens/recognizer'
import { renderScreen } from '../../../tests/screens/renderScreen'
import SpokenQuantityField from './SpokenQuantityField.vue'

installRecognizer()

test('a count is said instead of typed, and a word that is no number changes nothing', async () => {
  const screen = await renderScreen(SpokenQuantityField, {
    props: { label: 'Policzono', suffix: 'kg' },
  })
  const box = screen.getByRole('textbox')
  const microphone = screen.getByRole('button', { name: 'Asystent głosowy' })
  await microphone.click()
  await expect.element(microphone).toHaveAttribute('aria-pressed', 'true')
  // Said with false, the words are provisional: 2 shows while the microphone goes on listening.
  // The full phrase then replaces it with 2.5.
  say('dwa', false)
  await expect.element(box).toHaveValue('2')
  say('dwa i pół')
  await expect.element(box).toHaveValue('2.5')
  await expect.element(microphone).toHaveAttribute('aria-pressed', 'false')

  await microphone.click()
  await expect.element(microphone).toHaveAttribute('aria-pressed', 'true')
  say('mąka')
  await expect.element(microphone).toHaveAttribute('aria-pressed', 'false')
  await expect.element(box).toHaveValue('2.5')
})
