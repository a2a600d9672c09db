/*
 * Mounts a number field in a real browser under a small owner that hands every emitted value
 * straight back, then types, taps and leaves the box as people do. Two outputs are watched apart
 * from each other: the value, which follows at once, and the commit, which comes later or on
 * Enter. The tests share no state, since the owner and its refs are made anew for each.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { renderScreen } from '../../../tests/screens/renderScreen'
import NumberField from './NumberField.vue'

/** A field whose owner takes every value, as screens do. */
async function showField(start: number | null, props: Record<string, unknown> = {}) {
  const value = ref(start)
  // Turned false, it takes the field off the page while a commit may still be waiting.
  const shown = ref(true)
  const commits = vi.fn<() => void>()
  const owner = defineComponent(() => () => [
    shown.value &&
      h(NumberField, {
        label: 'Osoby',
        ...props,
        modelValue: value.value,
        'onUpdate:modelValue': (next: number | null) => (value.value = next),
        onCommit: commits,
      }),
  ])
  const screen = await renderScreen(owner)
  return {
    value,
    shown,
    commits,
    box: screen.getByRole('textbox', { name: 'Osoby' }),
    minus: screen.getByRole('button', { name: 'Osoby −' }),
    plus: screen.getByRole('button', { name: 'Osoby +' }),
  }
}

// Each row starts from a filled box that is cleared first. Where nothing usable is typed, the
// field falls back to its min, so 'x' with min 1 gives 1; only the nullable row ends in null and
// an empty box.
test.each([
  { from: 20, min: 1, max: 99, keys: '5', value: 5, box: '5' },
  { from: 30, min: 10, keys: '25', value: 25, box: '25' },
  { from: 3, keys: '-4', value: -4, box: '-4' },
  { from: 3, min: 0, decimals: 2, keys: ',5', value: 0.5, box: '0,50' },
  { from: 20, max: 100, keys: '150', value: 100, box: '100' },
  { from: 20, min: 10, keys: '4', value: 10, box: '10' },
  { from: 20, min: 1, keys: 'x', value: 1, box: '1' },
  { from: 20, nullable: true, keys: 'x', value: null, box: '' },
])('$keys typed into a cleared field gives $value', async ({ from, keys, ...expected }) => {
  // What is left of the row, such as min, max or decimals, goes to the field as props.
  const { value, box: text, ...props } = expected
  const field = await showField(from, props)
  await userEvent.clear(field.box)
  await userEvent.keyboard(keys)
  // The value is right before the box is left: '4' with min 10 already counts as 10. How it is
  // written is checked after Tab, when 0.5 reads '0,50'.
  expect(field.value.value).toBe(value)
  await userEvent.tab()
  await expect.element(field.box).toHaveValue(text)
  expect(field.value.value).toBe(value)
})

test('a number above the bound is brought back while it is typed', async () => {
  const { box } = await showField(20, { max: 100 })
  await userEvent.clear(box)
  await userEvent.keyboard('150')
  await expect.element(box).toHaveValue('100')
})

test('the owner may change the number while somebody is in the box', async () => {
  const { box, value } = await showField(20, { min: 1 })
  await userEvent.clear(box)
  value.value = 7
  await expect.element(box).toHaveValue('7')
})

test('a burst of taps is saved once, 700 ms after the last', async () => {
  // Only these two timers are faked, so everything else the browser and the test runner wait for
  // goes on.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { plus, value, commits } = await showField(1)
  const button = plus.element() as HTMLButtonElement
  for (let tap = 0; tap < 5; tap++) {
    button.click()
    await vi.advanceTimersByTimeAsync(600)
  }
  // The taps come 600 ms apart, each before the 700 ms are over, so each begins the wait anew.
  // Five of them lead from 1 to 6, and 600 ms have passed since the last; the next 100 complete
  // the wait.
  expect(value.value).toBe(6)
  expect(commits).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(100)
  expect(commits).toHaveBeenCalledOnce()
  vi.useRealTimers()
})

test('taps are saved at once when the field goes', async () => {
  const { plus, shown, commits } = await showField(1)
  await plus.click()
  shown.value = false
  await vi.waitFor(() => expect(commits).toHaveBeenCalledOnce())
})

test('a tap on plus leaves the cursor in the box, Enter saves', async () => {
  const { box, plus, value, commits } = await showField(2, { step: 0.5 })
  await box.click()
  await plus.click()
  await expect.element(box).toHaveFocus()
  expect(value.value).toBe(2.5)
  await userEvent.keyboard('{Enter}')
  expect(commits).toHaveBeenCalledOnce()
})

test('what is typed after the first tap replaces the number, the next tap sets the cursor', async () => {
  const { box, value } = await showField(1, { min: 1 })
  await box.click()
  await userEvent.keyboard('15')
  // The first tap into the box lets '15' replace the 1, not join it as 115. After the second tap
  // the text stays, and a 2 typed at its front makes 215.
  expect(value.value).toBe(15)
  await box.click({ position: { x: 1, y: 1 } })
  await userEvent.keyboard('{Home}2')
  expect(value.value).toBe(215)
})

test('the buttons end at the bounds and start from the placeholder', async () => {
  const { minus, plus, value } = await showField(null, {
    min: 0,
    max: 13,
    placeholder: '12',
    nullable: true,
  })
  // The box is empty, so plus counts from the placeholder: 12 becomes 13, which is also the max,
  // and plus is disabled in turn.
  await expect.element(minus).toBeDisabled()
  await plus.click()
  expect(value.value).toBe(13)
  await expect.element(plus).toBeDisabled()
  await expect.element(minus).toBeEnabled()
})
