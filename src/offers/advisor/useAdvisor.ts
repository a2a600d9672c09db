import { reactive, ref, shallowRef, watch, type Ref } from 'vue'
import { useAssistant } from '@/components/assistant/useAssistant'
import { apiCall } from '@/core/api/client'
import type { AdvisorAnswers, AdvisorReadingReply, AdvisorReply } from './records'

/** The questions to an owner, and what came of the answers. They are kept from opening to opening. */
export function useAdvisor(open: Ref<boolean>) {
  const answers = ref<AdvisorAnswers>({
    goal: 'dead_hours',
    channel: 'all',
    intensity: 'normal',
    horizon: 'month',
    itemIds: [],
  })
  /** Whether the server reads a wish in the owner's own words. */
  const reads = ref(false)
  const wish = ref('')
  /** How the wish was understood. */
  const summary = ref('')
  const reply = shallowRef<AdvisorReply>({ proposals: [], notes: [] })

  const { error, run, busy } = useAssistant<'ask'>(open, () => {
    wish.value = ''
    summary.value = ''
    reply.value = { proposals: [], notes: [] }
  })

  async function askWhetherItReads() {
    const asked = apiCall<{ available: boolean }>('/promotions/advisor/ai', {
      silentBackground: true,
    })
    // The questions do without it.
    reads.value = (await asked.catch(() => undefined))?.available ?? false
  }
  // Known before the first opening: its field would push away what people are about to tap.
  void askWhetherItReads()
  watch(open, (isOpen) => isOpen && askWhetherItReads())

  async function ask() {
    summary.value = ''
    const body = answers.value
    const answer = await run('ask', () =>
      apiCall<AdvisorReply>('/promotions/advisor', { method: 'POST', body }),
    )
    if (answer) reply.value = answer
  }

  async function askInWords() {
    const body = { text: wish.value.trim() }
    if (!body.text) return
    const answer = await run('ask', () =>
      apiCall<AdvisorReadingReply>('/promotions/advisor/ai', { method: 'POST', body }),
    )
    if (!answer) return
    const { summary: understood, ...read } = answer.interpretation
    answers.value = { ...answers.value, ...read }
    summary.value = understood
    reply.value = answer
  }

  return reactive({ answers, reads, wish, summary, reply, error, busy, ask, askInWords })
}
