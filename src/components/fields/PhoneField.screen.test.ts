/*
 * Types and pastes phone numbers into the field and reads back three things: the digits left in
 * the box, the country on its button, and the joined international number that the owner receives.
 * The owner returns each value to the field, so a test also covers how the field reads its own
 * output. Validity is reported beside the value and needn't show as an error.
 */
import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { useLabels } from '@/core/i18n/labels'
import { renderScreen } from '../../../tests/screens/renderScreen'
import PhoneField from './PhoneField.vue'

async function showPhone(start = '') {
  const value = ref(start)
  // Undefined until the field reports for the first time, so a missing report isn't taken for
  // false.
  const valid = ref<boolean>()
  const owner = defineComponent(
    () => () =>
      h(PhoneField, {
        modelValue: value.value,
        'onUpdate:modelValue': (next: string) => (value.value = next),
        onValid: (next: boolean) => (valid.value = next),
      }),
  )
  const screen = await renderScreen(owner)
  const box = screen.getByRole('textbox', { name: 'Numer telefonu' })
  const country = screen.getByRole('button', { name: useLabels().COUNTRY })
  // Waits for a calling code on the button, so that no test types before a country is set.
  await expect.element(country).toHaveTextContent('+')
  return { screen, value, valid, box, country }
}

// Without a prefix the number belongs to +48, and a leading 0 is dropped. 00 counts as +. Of '+1
// 268 464 1234' only the +1 leaves the box: 268 stays as part of the national number.
test.each([
  { keys: '600 100 200', box: '600100200', value: '+48600100200' },
  { keys: '0600100200', box: '600100200', value: '+48600100200' },
  { keys: '+44 2079460958', box: '2079460958', value: '+442079460958' },
  { keys: '0044 2079460958', box: '2079460958', value: '+442079460958' },
  { keys: '+1 268 464 1234', box: '2684641234', value: '+12684641234' },
  { keys: '+48600100200', box: '600100200', value: '+48600100200' },
])('typed key by key, $keys is $value', async ({ keys, ...expected }) => {
  const { box, value, valid } = await showPhone()
  await box.click()
  await userEvent.keyboard(keys)
  await expect.element(box).toHaveValue(expected.box)
  expect(value.value).toBe(expected.value)
  expect(valid.value).toBe(true)
})

test('a pasted international number leaves its national part and switches the country', async () => {
  const { box, country, value } = await showPhone('+48600100200')
  // Sets the whole text in one step, as pasting does, in place of the digits that were there.
  await box.fill('+49 1512 345')
  await expect.element(box).toHaveValue('1512345')
  await expect.element(country).toHaveTextContent('+49')
  expect(value.value).toBe('+491512345')
})

test('an international number left half-way keeps its country', async () => {
  const { box, country } = await showPhone()
  await box.click()
  await userEvent.keyboard('+4420')
  // While somebody is typing, the unfinished number stays whole in the box; leaving it splits off
  // +44 and keeps the 20.
  await expect.element(box).toHaveValue('+4420')
  await userEvent.tab()
  await expect.element(box).toHaveValue('20')
  await expect.element(country).toHaveTextContent('+44')
})

test('too few digits are only invalid, too many are an error', async () => {
  const { screen, box, valid } = await showPhone('+4860010020')
  // Eight digits are one short of nine, which somebody may still be typing, so the box isn't
  // marked. With '01' added there are ten, and no further typing could put that right.
  expect(valid.value).toBe(false)
  await expect.element(box).toBeValid()
  await box.click()
  await userEvent.keyboard('{End}01')
  await expect.element(screen.getByRole('alert')).toHaveTextContent('Liczba cyfr: 9')
  expect(valid.value).toBe(false)
})

test('the 0 of an Italian number survives a correction', async () => {
  const { box, value } = await showPhone('+390612345678')
  // Here the 0 belongs to the number, unlike in the row above where it is dropped for +48, and it
  // has to outlast each round through the owner.
  await expect.element(box).toHaveValue('0612345678')
  await box.click()
  await userEvent.keyboard('{End}{Backspace}9')
  expect(value.value).toBe('+390612345679')
})

test('a country is found by its code and keeps the digits', async () => {
  const { screen, country, value } = await showPhone('+48600100200')
  await country.click()
  const search = screen.getByRole('textbox', { name: 'Szukaj kraju lub kodu' })
  await expect.element(search).toHaveFocus()
  await userEvent.keyboard('+420')
  await screen.getByText('Česko').click()
  await expect.element(search).not.toBeInTheDocument()
  // Only the prefix changes, from +48 to +420; the nine digits stay, and the list has closed by
  // itself.
  expect(value.value).toBe('+420600100200')
})
