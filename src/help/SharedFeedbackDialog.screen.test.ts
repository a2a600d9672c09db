/*
 * Drives the feedback dialog in a browser page as a waiter would, and checks both what it shows
 * and what reaches the simulated server. The tests share locators that are resolved at each use,
 * so they serve a dialog that has closed and opened again. Faults are set with simulate before the
 * step that should meet them, and sent bodies are read back through requestsTo.
 */
import { afterEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { dictationActive } from '@/device/voice/dictation/dictationState'
import { staffFeedbackDraft } from '../components/staffPanels'
import { renderScreen } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import FeedbackDialog from './SharedFeedbackDialog.vue'

// The flag is module state that outlasts a test: left at true by a failed one, it would keep the
// send button disabled in the next.
afterEach(() => (dictationActive.value = false))

const dialog = page.getByRole('dialog')
const comment = dialog.getByRole('textbox')
const send = dialog.getByRole('button', { name: 'Wyślij' })

function openFeedback() {
  return renderScreen(FeedbackDialog, {
    as: 'waiter',
    path: '/waiter?table=7',
    props: { modelValue: true, app: 'qesh' },
  })
}

test('a comment carries the screen, the device and the last failure', async () => {
  await simulate('/fault', { path: '/assistant', status: 409, error: 'ORDER_NOT_OPEN', times: 1 })
  // Rejection is expected here and swallowed; the failure only has to be remembered. Its query is
  // dropped on the way: '/assistant?full=1' comes back below as 'GET /assistant'.
  await apiCall('/assistant?full=1').catch(() => undefined)
  await openFeedback()
  await comment.fill('ok')
  await expect.element(send).toBeDisabled()
  await comment.fill(' Litery na rachunku są za małe. ')
  await send.click()
  await expect.element(dialog).toHaveTextContent('Dziękujemy!')

  const [request] = await requestsTo('POST /feedback')
  expect(request?.body).toEqual({
    text: 'Litery na rachunku są za małe.',
    app: 'qesh',
    screen: '/waiter?table=7',
    appVersion: '2126',
    device: `web · desktop · ${innerWidth}×${innerHeight}`,
    lang: 'pl',
    lastError: 'ORDER_NOT_OPEN · GET /assistant',
  })
})

test('a dictated comment is taken over once; a refused one stays written', async () => {
  staffFeedbackDraft.value = 'za mało światła. zróbcie jaśniej'
  await openFeedback()
  await expect.element(comment).toHaveValue('Za mało światła. Zróbcie jaśniej')
  expect(staffFeedbackDraft.value).toBe('')

  dictationActive.value = true
  await expect.element(send).toBeDisabled()
  dictationActive.value = false
  await simulate('/fault', { path: '/feedback', status: 429, error: 'FEEDBACK_LIMIT_REACHED' })
  await send.click()
  await expect.element(dialog.getByRole('alert')).toHaveTextContent('Spróbuj jutro')
  await expect.element(comment).toHaveValue('Za mało światła. Zróbcie jaśniej')
})

test('what is written while the last comment is still on its way stays', async () => {
  const open = ref(true)
  const props = { app: 'qesh', 'onUpdate:modelValue': (isOpen: boolean) => (open.value = isOpen) }
  await renderScreen(() => h(FeedbackDialog, { ...props, modelValue: open.value }), {
    as: 'waiter',
  })
  await simulate('/clear')
  // A minute's delay keeps 'Za ciemno' on its way while the dialog is closed, opened again and
  // given new text.
  await simulate('/fault', { path: '/feedback', delay: 60_000 })
  await comment.fill('Za ciemno')
  await send.click()
  await dialog.getByRole('button', { name: 'Zamknij' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  open.value = true
  await comment.fill('Za głośno')
  await simulate('/clear')
  // Waiting for the button first matters: the text is checked only once the dialog can send again.
  await expect.element(send).toBeEnabled()
  await expect.element(comment).toHaveValue('Za głośno')
})
