import type { Ref } from 'vue'
import { useAssistant } from '@/components/assistant/useAssistant'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'

/** An assistant that proposes something for many dishes, and saves at once what still stands. */
export function useDishProposals<Body extends object>(
  open: Ref<boolean>,
  begin: () => unknown,
  saving: {
    path: string
    /** What is proposed, without the dishes that a colleague has changed meanwhile. */
    bodyNow: () => Promise<Body>
    /** Also told when the dialog was closed before the answer came. */
    onSaved: () => unknown
  },
) {
  const { write } = createRepeatableWrite()
  const assistant = useAssistant<'asking' | 'comparing' | 'saving'>(open, begin)
  const { run, isRunning, isUnanswered, busy } = assistant
  let body: Body | undefined

  async function save(): Promise<{ updated: number } | undefined> {
    if (busy.value) return undefined
    // Without an answer they go out again as they were: read back, they would count as a colleague's.
    if (!isUnanswered('saving')) body = await run('comparing', saving.bodyNow)
    if (!body) return undefined
    const sent = { body }
    return run('saving', async () => {
      const saved = await write<{ updated: number }>(saving.path, sent)
      saving.onSaved()
      return saved
    })
  }

  return { ...assistant, isSaving: () => isRunning('comparing') || isRunning('saving'), save }
}
