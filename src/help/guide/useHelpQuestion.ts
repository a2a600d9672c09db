import { computed, watch, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLabels } from '@/core/i18n/labels'
import { serverStatus } from '@/core/live/serverMonitor'
import { playSignal } from '@/device/signals/player'
import { speechLangTag } from '@/device/voice/speechLangTag'
import { useStaffSpeaker } from '@/device/voice/speaking/useStaffSpeaker'
import { useAssistantQuestion } from '../assistant/useAssistantQuestion'
import { helpTopicBySlug } from './helpTopics'
import type { HelpPlace } from './records'

export interface HelpAnswer {
  found: boolean
  short: string
  /** Where the help says more, best first. */
  places: HelpPlace[]
  /** Without it, the answer can't be rated. */
  id?: string
}

/** A question about the help in people's own words, typed where they search, and its answer. */
export function useHelpQuestion(query: Ref<string>, language: Ref<string>) {
  const labels = useLabels()
  const { speakerOn } = useStaffSpeaker()
  const { question, answer, error, isBusy, clear, put, read } = useAssistantQuestion<HelpAnswer>()
  const canAsk = computed(
    () => query.value.trim().length >= 3 && !isBusy.value && serverStatus.value === 'ok',
  )

  /** Resolves to the place that answers the question best, if there is one. */
  async function ask(): Promise<HelpPlace | undefined> {
    const text = query.value.trim()
    const lang = language.value
    question.value = text
    const answered = await put(async () => {
      const request = { method: 'POST', body: { text, lang } }
      const reply = await apiCall<HelpAnswer>('/assistant/help', request)
      const places = reply.places.filter(({ slug }) => helpTopicBySlug(slug))
      return { ...reply, places, found: reply.found && places.length > 0 }
    })
    if (!answered) return undefined
    playSignal('help.answer')
    if (speakerOn.value) void read(spokenAnswer(answered), speechLangTag(lang))
    return answered.found ? answered.places[0] : undefined
  }

  function spokenAnswer({ found, short }: HelpAnswer): string {
    return found && short ? `${labels.HELP_ASK_SHORT}: ${short}` : labels.HELP_ASK_NONE
  }

  // An emptied field is no new question: the answer to the last one is still being read.
  watch(query, () => {
    const text = query.value.trim()
    if (text && text !== question.value) clear()
  })

  return { question, answer, error, isBusy, canAsk, ask, dismiss: clear }
}
