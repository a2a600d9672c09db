/*
 * Plays questions to the staff assistant through a page that holds the dialog and the notices,
 * where an answer appears if the dialog is closed. Typed questions go in through the text box,
 * spoken ones by setting staffAskSpoken, and both end as requests that the tests read back. The
 * panel state, the dictation flag and the browser's resource timings are shared by all the tests,
 * so the hooks reset them.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { VDialog } from 'vuetify/components'
import { dictationActive } from '@/device/voice/dictation/dictationState'
import { staffAsk, staffAskSpoken } from '../components/staffPanels'
import { renderScreen } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import NoticeHost from '../components/notices/NoticeHost.vue'
import StaffAskDialog from './SharedStaffAskDialog.vue'

const AnyPage = defineComponent(() => () => [
  h(NoticeHost),
  h(StaffAskDialog, {
    modelValue: staffAsk.value,
    'onUpdate:modelValue': (open: boolean) => (staffAsk.value = open),
  }),
])

beforeEach(async () => {
  await simulate('/reset')
  // The timings belong to the page, not to a test; without clearing them, answersReceived would
  // count answers from earlier tests.
  performance.clearResourceTimings()
})
afterEach(() => {
  staffAsk.value = false
  dictationActive.value = false
})

const dialog = page.getByRole('dialog')
const bar = page.getByRole('status')
const question = dialog.getByRole('textbox')
const askButton = dialog.getByRole('button', { name: 'Zapytaj' })

async function sentTo(path: string) {
  return (await requestsTo(`POST ${path}`)).map(({ body }) => body)
}
const questions = () => sentTo('/assistant/ask')
const ratings = () => sentTo('/assistant/rate')

/** How many questions have had their answer, wanted or not. */
function answersReceived() {
  // An entry appears once a response has ended, even if the application then ignores it, which the
  // screen couldn't tell. Names must match in full, hence the whole address.
  return performance.getEntriesByName(`${location.origin}${askAddress()}`).length
}

const askAddress = () => `${window.runtimeConfig?.apiBase}/api/v1/assistant/ask`

test('a question is typed, dictated or chosen, and its answer rated', async () => {
  staffAsk.value = true
  await renderScreen(AnyPage, { as: 'supply' })
  await expect.element(askButton).toBeDisabled()
  await dialog.getByText('Jak poznać świeżą rybę przy odbiorze?').click()
  await expect.element(dialog).toHaveTextContent('• Najpierw sprawdź kartę.')

  await question.fill('Ile soli?')
  await askButton.click()
  // Dictation has to be on while the text changes for the question to count as 'voice'; it must be
  // off again before the button can be pressed.
  dictationActive.value = true
  await question.fill('Ile pieprzu?')
  await expect.element(askButton).toBeDisabled()
  dictationActive.value = false
  await askButton.click()
  // Matching a list also fixes its length, so the chosen example was sent by the click alone, and
  // nothing was sent twice.
  await expect.poll(questions).toMatchObject([
    { text: 'Jak poznać świeżą rybę przy odbiorze?', source: 'example', lang: 'pl' },
    { text: 'Ile soli?', source: 'typed' },
    { text: 'Ile pieprzu?', source: 'voice' },
  ])

  const good = dialog.getByRole('button', { name: 'Dobra odpowiedź' })
  await good.click()
  // The second click must find the button already pressed, as only then does it take the rating
  // back and send 0 after the 1.
  await expect.element(good).toHaveAttribute('aria-pressed', 'true')
  await good.click()
  await expect.poll(ratings).toMatchObject([{ rating: 1 }, { rating: 0 }])
})

test('of two questions asked aloud, the newer one is answered', async () => {
  await renderScreen(AnyPage, { as: 'waiter' })
  // The platform refuses this one, but takes its time.
  await simulate('/fault', { path: '/assistant/ask', delay: 600, times: 1 })
  staffAskSpoken.value = { text: 'LIMIT', n: 1 }
  // Once the first request is in, it has used up the single delay, so the second question is
  // answered at once and overtakes it.
  await expect.poll(questions).toHaveLength(1)
  staffAskSpoken.value = { text: 'jakie wino do ryby?', n: 2 }
  await expect.element(bar).toHaveTextContent(/Jakie wino do ryby\?.*To przykładowa odpowiedź/)
  // Both replies must have arrived before the bar is looked at again; checked earlier, it would
  // prove nothing about the late refusal of the first.
  await expect.poll(answersReceived).toBe(2)
  await expect.element(bar).toHaveTextContent(/Jakie wino do ryby\?.*To przykładowa odpowiedź/)
  await expect.element(dialog).not.toBeInTheDocument()
})

test('the same words said twice are asked twice, and answered in the dialog where it is open', async () => {
  await renderScreen(AnyPage, { as: 'waiter' })
  staffAskSpoken.value = { text: 'co z chlebem?', n: 1 }
  await expect.element(bar).toHaveTextContent('To przykładowa odpowiedź')
  staffAsk.value = true
  await expect.element(bar).not.toBeInTheDocument()
  // Only n differs from the question before, so a comparison of the words alone would miss this
  // one.
  staffAskSpoken.value = { text: 'co z chlebem?', n: 2 }
  await expect.element(dialog).toHaveTextContent('To przykładowa odpowiedź')
  expect(await questions()).toMatchObject([{ source: 'morenta' }, { source: 'morenta' }])
})

test('an answer makes way for a dialog that opens over it, and can be read afterwards', async () => {
  const hasMessage = ref(false)
  const BusyPage = defineComponent(() => () => [
    h(AnyPage),
    h(VDialog, { modelValue: hasMessage.value }, () => 'Dostawa czeka'),
  ])
  await renderScreen(BusyPage, { as: 'waiter' })
  staffAskSpoken.value = { text: 'co z chlebem?', n: 1 }
  await expect.element(bar).toHaveTextContent('To przykładowa odpowiedź')
  // The answer has to leave the bar while the other dialog is open and return after it closes,
  // without being asked for again.
  hasMessage.value = true
  await expect.element(bar).not.toBeInTheDocument()
  hasMessage.value = false
  await expect.element(bar).toHaveTextContent('To przykładowa odpowiedź')
})

test('a refused question says why and stays written', async () => {
  staffAsk.value = true
  await renderScreen(AnyPage, { as: 'waiter' })
  await question.fill('LIMIT')
  await askButton.click()
  await expect.element(dialog.getByRole('alert')).toHaveTextContent('Spróbuj jutro')
  await expect.element(question).toHaveValue('LIMIT')
})
