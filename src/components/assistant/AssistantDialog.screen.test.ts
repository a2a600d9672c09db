/*
 * Runs AssistantDialog together with useAssistant on a small page whose requests stay open until
 * the test answers them. A click on the page's button calls run, whose state feeds the dialog's
 * busy and error props, and the reply becomes the proposal. Holding the answers lets the tests
 * look at the dialog in between and answer after it was reopened.
 */
import { expect, test } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { ApiError } from '@/core/api/errors'
import { renderScreen } from '../../../tests/screens/renderScreen'
import AssistantDialog from './AssistantDialog.vue'
import { useAssistant } from './useAssistant'

/** An assistant whose answers come when the test gives them. */
function assistantWithHeldAnswers() {
  const open = ref(true)
  const proposal = ref('')
  // One entry for each request, in the order they were sent: answers[1] belongs to the second
  // question.
  const answers: { give: (text: string) => void; refuse: (error: unknown) => void }[] = []
  const page = defineComponent(() => {
    const { error, run, busy } = useAssistant<'asking'>(open, () => (proposal.value = ''))
    async function ask() {
      const reply = await run(
        'asking',
        () => new Promise<string>((give, refuse) => answers.push({ give, refuse })),
      )
      // run gives undefined for a failed request and for one from an earlier opening, so neither
      // touches the proposal.
      if (reply) proposal.value = reply
    }
    return () =>
      h(
        AssistantDialog,
        {
          title: 'Opakowania',
          modelValue: open.value,
          'onUpdate:modelValue': (isOpen: boolean) => (open.value = isOpen),
          error: error.value,
          'onUpdate:error': (text: string) => (error.value = text),
          busy: busy.value,
          proposed: !!proposal.value,
        },
        () => [h('button', { onClick: ask }, 'Zaproponuj'), h('p', proposal.value)],
      )
  })
  return { page, open, answers }
}

test('an assistant at work keeps people with it, and says why it failed until it is asked again', async () => {
  const { page, answers } = assistantWithHeldAnswers()
  const screen = await renderScreen(page)
  const close = screen.getByRole('button', { name: 'Zamknij' }).first()
  const ask = screen.getByRole('button', { name: 'Zaproponuj' })
  await ask.click()
  await expect.element(close).toBeDisabled()
  await expect.element(screen.getByRole('button', { name: 'Anuluj' })).toBeDisabled()
  // The refusal sets the error text and ends the step, which frees the close button again.
  answers[0]?.refuse(new ApiError(404, 'NOT_FOUND'))
  await expect.element(screen.getByRole('alert')).toBeVisible()
  await expect.element(close).toBeEnabled()

  await ask.click()
  // run empties the error before it sends, so the alert is gone while the second answer is still
  // held.
  await expect.element(screen.getByRole('alert')).not.toBeInTheDocument()
  answers[1]?.give('Pudełko 30 cm')
  await expect.element(screen.getByText('Pudełko 30 cm')).toBeVisible()
  await expect.element(screen.getByText('TO ZROBIŁA SZTUCZNA INTELIGENCJA')).toBeVisible()
})

test('what was asked in an earlier opening counts no more', async () => {
  const { page, open, answers } = assistantWithHeldAnswers()
  const screen = await renderScreen(page)
  await screen.getByRole('button', { name: 'Zaproponuj' }).click()
  await expect.poll(() => answers.length).toBe(1)
  open.value = false
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument()
  open.value = true
  // The first request still hangs. Only because reopening empties the list of running steps does
  // run accept the same step again.
  await screen.getByRole('button', { name: 'Zaproponuj' }).click()
  await expect.poll(() => answers.length).toBe(2)
  // Comes from opening 1 while the counter stands at 2, so run drops it. The answer after it
  // carries the current number and is shown.
  answers[0]?.give('Pudełko 30 cm')
  answers[1]?.give('Karton na tort')
  await expect.element(screen.getByText('Karton na tort')).toBeVisible()
  await expect.element(screen.getByText('Pudełko 30 cm')).not.toBeInTheDocument()
})
