import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { serverStatus } from '@/core/live/serverMonitor'
import { playSignal } from '@/device/signals/player'
import { speechLangTag } from '@/device/voice/speechLangTag'
import { useReadAloud } from '@/device/voice/useReadAloud'
import { useStaffSpeaker } from '@/device/voice/useStaffSpeaker'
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
  const { read, stopReading } = useReadAloud()

  const question = ref('')
  const answer = shallowRef<HelpAnswer | null>(null)
  const error = ref('')
  const isBusy = ref(false)
  const canAsk = computed(
    () => query.value.trim().length >= 3 && !isBusy.value && serverStatus.value === 'ok',
  )

  /** Only the last question may still be answered. */
  let asked = 0

  function dismiss() {
    asked++
    question.value = ''
    answer.value = null
    error.value = ''
    isBusy.value = false
    stopReading()
  }

  /** Resolves to the place that answers the question best, if there is one. */
  async function ask(): Promise<HelpPlace | undefined> {
    const text = query.value.trim()
    const lang = language.value
    dismiss()
    const number = asked
    question.value = text
    isBusy.value = true
    try {
      const reply = await apiCall<HelpAnswer>('/assistant/help', {
        method: 'POST',
        body: { text, lang },
      })
      if (number !== asked) return undefined
      const places = reply.places.filter(({ slug }) => helpTopicBySlug(slug))
      const found = reply.found && places.length > 0
      answer.value = { ...reply, places, found }
      playSignal('help.answer')
      if (speakerOn.value) void read(spokenAnswer(answer.value), speechLangTag(lang))
      return found ? places[0] : undefined
    } catch (failure) {
      if (number === asked) error.value = errorText(labels, failure)
      return undefined
    } finally {
      if (number === asked) isBusy.value = false
    }
  }

  function spokenAnswer({ found, short }: HelpAnswer): string {
    return found && short ? `${labels.HELP_ASK_SHORT}: ${short}` : labels.HELP_ASK_NONE
  }

  // An emptied field is no new question: the answer to the last one is still being read.
  watch(query, () => {
    const text = query.value.trim()
    if (text && text !== question.value) dismiss()
  })

  return { question, answer, error, isBusy, canAsk, ask, dismiss }
}
