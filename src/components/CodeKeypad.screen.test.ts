/*
 * Drives the keypad through a small owner component that keeps the code in a ref, so a press
 * travels through the update event and back into the keypad's modelValue. The cases cover typing
 * and deleting, a refused code, the keyboard, and pasting from a mocked clipboard.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { renderScreen } from '../../tests/screens/renderScreen'
import CodeKeypad from './CodeKeypad.vue'

async function showKeypad(start: string, props: Record<string, unknown> = {}) {
  const code = ref(start)
  const owner = defineComponent(
    () => () =>
      h(CodeKeypad, {
        ...props,
        modelValue: code.value,
        'onUpdate:modelValue': (next: string) => (code.value = next),
      }),
  )
  const screen = await renderScreen(owner)
  // An exact name keeps a digit from also matching a longer button name that contains it.
  const key = (name: string) => screen.getByRole('button', { name, exact: true })
  return { code, key, slots: screen.getByRole('status') }
}

test('digits fill the slots until the code is full, backspace and clear take them back', async () => {
  const { code, key, slots } = await showKeypad('12-3', { length: 4 })
  // The start 12-3 counts as three digits, so 0 fills the fourth place and 9 changes nothing.
  await key('0').click()
  await key('9').click()
  expect(code.value).toBe('1230')
  await expect.element(slots).toHaveTextContent('1230')
  await key('Powrót').click()
  expect(code.value).toBe('123')
  await key('Wyczyść').click()
  expect(code.value).toBe('')
  await expect.element(key('Powrót')).toBeDisabled()
})

test('after a refused code the next digit begins another, unless somebody corrects the old one', async () => {
  const { code, key } = await showKeypad('1234', { length: 4, refused: true })
  await key('4').click()
  expect(code.value).toBe('4')
  // The full code is put back from outside. Backspace makes it 123 and 5 is appended to that,
  // although the keypad is still told that the code was refused.
  code.value = '1234'
  await key('Powrót').click()
  await key('5').click()
  expect(code.value).toBe('1235')
})

test('the keypad works from the keyboard', async () => {
  const { code, key } = await showKeypad('')
  await userEvent.tab()
  await expect.element(key('1')).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  // Moves the focus from key 1 to key 2, which the space bar then presses.
  await userEvent.tab()
  await userEvent.keyboard(' ')
  expect(code.value).toBe('12')
})

// The first text has eight digits, of which six are kept when no length is given. The second has
// none and leaves the starting 9 alone.
test.each([
  { copied: 'BLIK: 123-456 78', code: '123456' },
  { copied: 'bez cyfr', code: '9' },
])('pasting "$copied" gives $code', async ({ copied, code: expected }) => {
  const read = vi.spyOn(navigator.clipboard, 'readText').mockResolvedValue(copied)
  const { code, key } = await showKeypad('9', { paste: true })
  await key('Wklej kod').click()
  await vi.waitFor(() => expect(read).toHaveResolved())
  expect(code.value).toBe(expected)
  read.mockRestore()
})

test('a refused clipboard changes nothing', async () => {
  const read = vi.spyOn(navigator.clipboard, 'readText').mockRejectedValue(new Error('refused'))
  const { code, key } = await showKeypad('9', { paste: true })
  await key('Wklej kod').click()
  await expect.element(key('Wklej kod')).toBeEnabled()
  expect(code.value).toBe('9')
  read.mockRestore()
})
