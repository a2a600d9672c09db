import { expect, test, vi } from 'vitest'
import { defineComponent, ref } from 'vue'
import { FakeRecognizer, installRecognizer, say } from '../../../tests/screens/recognizer'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo } from '../../../tests/screens/world'
import { dictationActive } from '@/device/voice/dictation/dictationState'
import VoiceField from './VoiceField.vue'

installRecognizer()

const microphone = { name: 'Asystent głosowy' }

// With two rows the words become sentences with a capital and a full stop, but after a colon they
// go on in lower case. A single row gets the capital and no stop.
test.each([
  [2, 'Bez cebuli', 'dużo sosu', 'Bez cebuli. Dużo sosu.'],
  [2, 'Dla gościa:', 'dużo sosu.', 'Dla gościa: dużo sosu.'],
  [1, 'stolik', 'przy oknie', 'Stolik przy oknie'],
])('in %i rows, "%s" and the words "%s" make "%s"', async (rows, modelValue, words, text) => {
  const screen = await renderScreen(VoiceField, { props: { rows, modelValue, label: 'Notatka' } })
  await screen.getByRole('button', microphone).click()
  await expect.element(screen.getByText('Słucham…')).toBeVisible()
  say(words)
  await expect.element(screen.getByRole('textbox')).toHaveValue(text)
})

test('a sentence stays with its field when somebody begins another one elsewhere', async () => {
  // Watched from the start, so that the last line can prove that the dictated word 'stolik' didn't
  // get into the log.
  const log = vi.spyOn(console, 'info')
  const note = ref('')
  const message = ref('')
  const Page = defineComponent({
    components: { VoiceField },
    setup: () => ({ note, message }),
    template: '<VoiceField v-model="note" /><VoiceField v-model="message" />',
  })
  const screen = await renderScreen(Page)
  await screen.getByRole('button', microphone).first().click()
  await expect.element(screen.getByText('Słucham…')).toBeVisible()
  // The sentence is still unfinished when the other microphone is pressed. That press has to
  // complete it as 'Bez.' in the first field and start listening for the second.
  say('bez', false)
  await screen.getByRole('button', microphone).last().click()
  await expect.poll(() => note.value).toBe('Bez.')
  await expect.element(screen.getByText('Słucham…')).toBeVisible()
  expect(dictationActive.value).toBe(true)
  say('stolik czeka')
  await expect.poll(() => message.value).toBe('Stolik czeka.')
  await expect.element(screen.getByText('Błąd')).not.toBeInTheDocument()
  screen.unmount()
  // The state is shared by the whole app, so a field that goes away must not leave it on.
  expect(dictationActive.value).toBe(false)
  expect(JSON.stringify(log.mock.calls)).not.toContain('stolik')
})

test('without permission the field says so, and people type', async () => {
  const screen = await renderScreen(VoiceField, { props: { label: 'Notatka' } })
  await screen.getByRole('button', microphone).click()
  await expect.element(screen.getByText('Słucham…')).toBeVisible()
  // Fails the recognizer that was started last, with the error a browser reports when the
  // microphone is denied.
  FakeRecognizer.started.at(-1)?.fail('not-allowed')
  await expect.element(screen.getByText('Brak dostępu do mikrofonu')).toBeVisible()
  await screen.getByRole('textbox').fill('Bez soli')
  await expect.element(screen.getByRole('textbox')).toHaveValue('Bez soli')
})

test('a long text is put right once nobody dictates or changes it any more', async () => {
  const screen = await renderScreen(VoiceField, { as: 'waiter', props: { label: 'Notatka' } })
  const field = screen.getByRole('textbox')
  await screen.getByRole('button', microphone).click()
  await expect.element(screen.getByText('Słucham…')).toBeVisible()
  say('dużo  sosu')
  say('i bez  cebuli')
  // The doubled spaces are still there at first; only afterwards does the tidied text take their
  // place. The two sentences together cost one request, not one each.
  await expect.element(field).toHaveValue('Dużo  sosu. I bez  cebuli.')
  await expect.element(field).toHaveValue('Dużo sosu. I bez cebuli.')
  expect(await requestsTo('POST /assistant/polish')).toHaveLength(1)
})
