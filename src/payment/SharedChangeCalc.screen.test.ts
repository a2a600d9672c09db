import { afterEach, expect, test, vi } from 'vitest'
import { renderScreen } from '../../tests/screens/renderScreen'
import ChangeCalc from './SharedChangeCalc.vue'

afterEach(() => {
  vi.unstubAllGlobals()
})

async function openCalculator() {
  const screen = await renderScreen(ChangeCalc, { props: { due: 47.5 } })
  await screen.getByRole('button', { name: 'Reszta' }).click()
  return { ...screen, received: screen.getByRole('textbox', { name: 'Gość dał' }) }
}

test.each([
  ['50', 'Do wydania: 2,50 zł'],
  ['50,5', 'Do wydania: 3,00 zł'],
  ['47.50', 'Do wydania: 0,00 zł'],
  ['40', 'Za mało — do zapłaty (47,50 zł)'],
  ['0', 'Za mało — do zapłaty (47,50 zł)'],
  ['?', ''],
])('for %j it says "%s"', async (given, answer) => {
  const { received, getByRole } = await openCalculator()
  await received.fill(given)
  await expect.element(getByRole('status')).toHaveTextContent(answer)
})

test('the cash can be said instead of typed', async () => {
  const recognizer = Object.assign(new EventTarget(), { start: vi.fn(), abort: vi.fn() })
  vi.stubGlobal(
    'SpeechRecognition',
    vi.fn(function () {
      return recognizer
    }),
  )
  const { received, getByRole } = await openCalculator()
  await getByRole('button', { name: 'Asystent głosowy' }).click()
  await expect.element(getByRole('status').first()).toHaveTextContent('Słucham…')
  const heard = Object.assign([{ transcript: 'sto złotych' }], { isFinal: true })
  const result = Object.assign(new Event('result'), { resultIndex: 0, results: [heard] })
  recognizer.dispatchEvent(result)
  recognizer.dispatchEvent(new Event('end'))
  await expect.element(received).toHaveValue('Sto złotych')
  await expect.element(getByRole('status')).toHaveTextContent('52,50 zł')
})
