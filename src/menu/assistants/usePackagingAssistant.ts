/*
 * Walks a dialog from question to stored answer with one assistant for its three steps. Starting
 * clears the old proposal and reads the context; asking keeps the proposal and ticks all of it;
 * saving sends the proposal with the ticks as they then stand, and closes the dialog once the
 * write has been answered.
 */
import { computed, reactive, ref, shallowRef, type Ref } from 'vue'
import { useAssistant } from '@/components/assistant/useAssistant'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { linkedGroups, packagingInput } from './packagingReview'
import type { PackagingAiReply, PackagingAiResult } from './records'

/** Works out what the dishes of the card are packed in, and keeps what the owner says of it. */
export function usePackagingAssistant(
  open: Ref<boolean>,
  saved: (reply: PackagingAiReply) => unknown,
) {
  const takeout = ref<boolean>()
  const result = shallowRef<PackagingAiResult>()
  const ticks = reactive({ products: [] as boolean[], groups: [] as boolean[], bag: true })
  // An answer that was lost must not make the same boxes twice.
  const { write } = createRepeatableWrite()

  const { error, run, isRunning, isUnanswered, busy } = useAssistant<
    'context' | 'asking' | 'saving'
  >(open, () => {
    result.value = undefined
    takeout.value = undefined
    ticks.bag = true
    void readContext()
  })

  async function readContext() {
    const context = await run('context', () =>
      apiCall<{ takeout?: boolean }>('/menu/packaging/ai/context'),
    )
    // Takeout stays undefined until the context is there; a context without the field counts as
    // false.
    if (context) takeout.value = context.takeout === true
  }

  async function ask() {
    const reply = await run('asking', () =>
      apiCall<PackagingAiResult>('/menu/packaging/ai/generate', { method: 'POST', body: {} }),
    )
    if (!reply) return
    // Ticks belong to products and groups by position, so both lists are made anew with each
    // proposal.
    ticks.products = reply.products.map(() => true)
    ticks.groups = reply.groups.map(() => true)
    result.value = reply
  }

  async function save() {
    const proposal = result.value
    // A ticked group or bag isn't enough: without a ticked product nothing is sent.
    if (!proposal || !ticks.products.some(Boolean)) return
    const done = await run('saving', async () => {
      const body = packagingInput(proposal, ticks)
      saved(await write<PackagingAiReply>('/menu/packaging/ai/apply', { body }))
      // The reply itself goes to saved; the true below is what lets the dialog close.
      return true
    })
    if (done) open.value = false
  }

  return {
    takeout,
    result,
    ticks,
    linkedCount: computed(() => (result.value ? linkedGroups(result.value, ticks).length : 0)),
    error,
    busy,
    asking: computed(() => isRunning('asking')),
    saving: computed(() => isRunning('saving')),
    held: computed(() => isUnanswered('saving')),
    ask,
    save,
  }
}
