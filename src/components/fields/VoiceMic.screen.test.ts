/*
 * Puts the floating microphone on pages with different fields and checks what it writes, when it
 * shows and where it stands. It serves the field that has the focus, so most tests click a field
 * first and only then look for the button. Positions are measured from the rendered rectangles and
 * polled, because the button moves after the page has changed. The tests of the soft keyboard
 * change input modes across the page and therefore have to release them at the end.
 */
import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { defineComponent, reactive, ref } from 'vue'
import { VDialog, VSelect } from 'vuetify/components'
import { FakeRecognizer, installRecognizer, say } from '../../../tests/screens/recognizer'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { releaseSoftKeyboard, suppressSoftKeyboard } from '@/device/voice/dictation/softKeyboard'
import FailureAlert from '../FailureAlert.vue'
import { notices } from '../notices/notices'
import VoiceField from './VoiceField.vue'
import VoiceMic from './VoiceMic.vue'

installRecognizer()

const microphone = { name: 'Asystent głosowy' }

/**
 * Takes the fields as template text and sets the microphone after them. They bind to `typed`, so a
 * test can read what arrived in the model, not only what the box shows.
 */
async function openPage(fields: string) {
  const typed = reactive({ first: '', second: '' })
  const Page = defineComponent({
    components: { FailureAlert, VoiceMic, VSelect },
    setup: () => ({ typed }),
    template: `${fields}<VoiceMic />`,
  })
  const screen = await renderScreen(Page)
  return { ...screen, typed, first: screen.getByRole('textbox').first() }
}

// The kind of field decides what becomes of the words. A decimal field takes a number or keeps its
// 3; a one-line field has its text replaced and loses the final stop; an e-mail field gets no
// capital; a textarea keeps 'Bez soli' and gains a sentence.
test.each([
  ['a quantity', '<input inputmode="decimal" v-model="typed.first">', '3', 'dwa i pół', '2.5'],
  ['no quantity', '<input inputmode="decimal" v-model="typed.first">', '3', 'nie wiem', '3'],
  ['a short text', '<input v-model="typed.first">', 'Bar', 'przy oknie.', 'Przy oknie'],
  ['an address', '<input type="email" v-model="typed.first">', '', 'ola', 'ola'],
  [
    'a note',
    '<textarea v-model="typed.first" />',
    'Bez soli',
    'dużo sosu.',
    'Bez soli. Dużo sosu.',
  ],
])('%s in %s: "%s" and "%s" make "%s"', async (_, field, before, words, after) => {
  const { first, typed, getByRole } = await openPage(field)
  suppressSoftKeyboard({ native: false })
  await first.fill(before)
  await getByRole('button', microphone).click()
  await expect.element(getByRole('button', { name: 'Słucham…' })).toBeVisible()
  say(words)
  await expect.poll(() => typed.first).toBe(after)
  releaseSoftKeyboard()
})

test('a sentence stays with the field it was begun for when the finger moves on', async () => {
  const { first, typed, getByRole } = await openPage(
    '<textarea v-model="typed.first" /><input v-model="typed.second">',
  )
  await first.click()
  await getByRole('button', microphone).click()
  await expect.element(getByRole('button', { name: 'Słucham…' })).toBeVisible()
  // Left unfinished on purpose: the focus moves on before the final words, and they still have to
  // land in the first field.
  say('goście czekają', false)
  await getByRole('textbox').last().click()
  // By now the button may still be listening or may have stopped, so either name will do.
  await getByRole('button', { name: /Słucham|Asystent/ }).click()
  await expect.poll(() => typed.first).toBe('Goście czekają.')
  await expect.element(getByRole('button', { name: 'Słucham…' })).toBeVisible()
  say('stolik pięć')
  await expect.poll(() => typed).toEqual({ first: 'Goście czekają.', second: 'Stolik pięć' })
})

test('a dialog that covers the field on the page hides its microphone, too', async () => {
  const covered = ref(false)
  const Page = defineComponent({
    components: { VoiceField, VoiceMic, VDialog },
    setup: () => ({ covered }),
    template: `<VoiceField dictation label="Zakupy" /><VoiceMic />
      <VDialog v-model="covered">Dowód wewnętrzny nr 2</VDialog>`,
  })
  const microphoneOf = (await renderScreen(Page)).getByRole('button', microphone)
  // No field has been clicked here: the one marked for dictation brings its microphone by itself.
  await expect.element(microphoneOf).toBeVisible()
  covered.value = true
  await expect.element(microphoneOf).not.toBeInTheDocument()
  covered.value = false
  await expect.element(microphoneOf).toBeVisible()
})

test('it gives way to the buttons that end the form, and to the field that it serves', async () => {
  const { typed, first, getByRole } = await openPage(
    `<input v-model="typed.first" style="position: fixed; bottom: 80px; width: 100%">
     <footer v-if="typed.first" data-foot style="position: fixed; bottom: 0; width: 100%; height: 72px" />`,
  )
  await first.click()
  // Compares the button with the field it serves; both flags are false while the two overlap in
  // height.
  const places = () => {
    const floating = getByRole('button', microphone).element().getBoundingClientRect()
    const { top, bottom } = first.element().getBoundingClientRect()
    return { isBelow: floating.top > bottom, isAbove: floating.bottom < top }
  }
  await expect.poll(places).toEqual({ isBelow: true, isAbove: false })
  // The bar with "Save" comes with the first change.
  typed.first = 'Bar'
  // The field ends 80 px above the bottom edge and the bar takes 72 of them. The remaining 8 px
  // can't hold the button, so it moves above the field.
  await expect.poll(places).toEqual({ isBelow: false, isAbove: true })
})

test('it gives way to a dialog’s buttons that take two lines of a phone', async () => {
  const { first, getByRole } = await openPage(
    `<input v-model="typed.first">
     <footer data-foot style="position: fixed; bottom: 0; width: 100%; height: 150px" />`,
  )
  await first.click()
  const floating = () => getByRole('button', microphone).element().getBoundingClientRect().bottom
  // The bar is 150 px high, so the button's lower edge may come no nearer to the bottom of the
  // window than that.
  await expect.poll(floating).toBeLessThanOrEqual(innerHeight - 150)
})

test('a list to choose from takes no words', async () => {
  const { first, getByRole, getByLabelText } = await openPage(
    `<input><VSelect label="Jednostka" :items="['kg', 'l']" />`,
  )
  await first.click()
  // Seen first at the plain input, so that its absence at the list means something.
  await expect.element(getByRole('button', microphone)).toBeVisible()
  await userEvent.tab()
  await expect.element(getByLabelText('Jednostka')).toHaveFocus()
  await expect.element(getByRole('button', microphone)).not.toBeInTheDocument()
})

test('it stands beside the figures at the end of the rows', async () => {
  const row = `<p style="display: flex; justify-content: space-between; height: 50px; margin: 0">
    <span>Cytryna</span><span class="left">12 kg</span></p>`
  const { first, getByRole, container } = await openPage(
    `<input v-model="typed.first">${row.repeat(20)}`,
  )
  await first.click()
  await expect.element(getByRole('button', microphone)).toBeVisible()
  // A figure counts as covered when it shares some height with the button and starts left of the
  // button's right edge. The button must therefore end before the figures at its height begin.
  const covered = () => {
    const strip = getByRole('button', microphone).element().getBoundingClientRect()
    const figures = [...container.querySelectorAll('.left')].map((one) =>
      one.getBoundingClientRect(),
    )
    return figures.some(
      ({ top, bottom, left }) => top < strip.bottom && bottom > strip.top && left < strip.right,
    )
  }
  await expect.poll(covered).toBe(false)
})

test('it leaves legible why a form wasn’t saved', async () => {
  const { typed, first, getByRole } = await openPage(
    `<input v-model="typed.first">
     <FailureAlert v-model="typed.second" style="position: fixed; bottom: 8px; width: 100%" />`,
  )
  await first.click()
  await expect.element(getByRole('button', microphone)).toBeVisible()
  // The alert appears while the button is already in place, so the button has to make room
  // afterwards.
  typed.second = 'Serwer nie odpowiada'
  const isAbove = () => {
    const words = getByRole('alert').element().getBoundingClientRect()
    return getByRole('button', microphone).element().getBoundingClientRect().bottom <= words.top
  }
  await expect.poll(isAbove).toBe(true)
})

test('the keyboard stays away until somebody asks for it, and for that field alone', async () => {
  const { first, getByRole, container } = await openPage(
    '<input inputmode="decimal"><input id="b"><input type="password">',
  )
  // Reads the property, which is an empty string where a field sets no mode of its own.
  const modes = () => [...container.querySelectorAll('input')].map((field) => field.inputMode)
  suppressSoftKeyboard({ native: true })
  // 'none' keeps the soft keyboard down; the password field is left as it is.
  expect(modes()).toEqual(['none', 'none', ''])
  await first.click()
  await getByRole('button', { name: 'Wpisz z klawiatury' }).click()
  expect(modes()).toEqual(['decimal', 'none', ''])
  await userEvent.keyboard('12')
  await expect.element(first).toHaveValue('12')
  // A password field has no textbox role, so the last textbox is the second input. Going there and
  // back ends the exception for the first one, which returns to 'none'.
  await getByRole('textbox').last().click()
  await first.click()
  expect(modes()).toEqual(['none', 'none', ''])
  container.append(document.createElement('input'))
  // A field that joins the page later is held back too, though not in the same instant, hence the
  // poll.
  await expect.poll(modes).toEqual(['none', 'none', '', 'none'])
  releaseSoftKeyboard()
  // Each field gets back the mode it had before, 'decimal' for the first, and none is left
  // read-only.
  expect(modes()).toEqual(['decimal', '', '', ''])
  expect(container.querySelector('input[readonly]')).toBe(null)
})

test('without permission the microphone says so', async () => {
  const { first, getByRole } = await openPage('<input v-model="typed.first">')
  await first.click()
  await getByRole('button', microphone).click()
  await expect.element(getByRole('button', { name: 'Słucham…' })).toBeVisible()
  FakeRecognizer.started.at(-1)?.fail('not-allowed')
  // The message arrives among the app's notices here, not beside the field, and it has to be the
  // only one.
  await expect
    .poll(() => notices.value.map(({ text }) => text))
    .toEqual([expect.stringContaining('Brak dostępu do mikrofonu')])
})
