/*
 * Keeps one question and its answer, from sending it to reading the reply aloud. Each request
 * takes a number from a shared counter, and its outcome counts only while that number is the
 * latest. Asking again or clearing therefore drops a late reply without cancelling the request.
 */
import { ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { speechLangTag } from '@/device/voice/speechLangTag'
import { useReadAloud } from '@/device/voice/useReadAloud'
import { useStaffSpeaker } from '@/device/voice/useStaffSpeaker'
import { cleanAssistantAnswer } from './answerText'

/** How a question came; "morenta" is the word that wakes the application. */
export type AskSource = 'typed' | 'voice' | 'example' | 'morenta'

export interface AssistantAnswer {
  text: string
  /** Without it, the answer can't be rated. */
  id?: string
}

/** One question to the assistant and its answer. */
export function useAssistant(isShown: () => boolean) {
  const auth = useAuthStore()
  const labels = useLabels()
  const { speakerOn } = useStaffSpeaker()
  const { isReading, read, stopReading } = useReadAloud()

  const question = ref('')
  const answer = shallowRef<AssistantAnswer | null>(null)
  const error = ref('')
  const isBusy = ref(false)
  const language = () => auth.language.toLowerCase() || 'pl'

  /** Only the last question may still be answered. */
  let asked = 0

  function clear() {
    // Outdates a request still under way, so that its reply can't fill the emptied state.
    asked++
    question.value = ''
    answer.value = null
    error.value = ''
    isBusy.value = false
    stopReading()
  }

  async function ask(source: AskSource) {
    const text = question.value.trim()
    // A blank question leaves before the count goes up, so an earlier one can still be answered.
    if (!text) return
    const number = ++asked
    isBusy.value = true
    error.value = ''
    answer.value = null
    stopReading()
    try {
      const reply = await apiCall<{ answer: string; id?: string }>('/assistant/ask', {
        method: 'POST',
        body: { text, lang: language(), source },
      })
      // With question 2 sent while 1 is pending, reply 1 finds `asked` at 2 and is dropped.
      // `finally` runs even so, and its own check keeps question 2 busy.
      if (number !== asked) return
      answer.value = { text: cleanAssistantAnswer(reply.answer), id: reply.id }
      // The reply may come after the dialog was closed, so this is asked now and not at sending.
      if (speakerOn.value && isShown()) readAnswer()
    } catch (failure) {
      if (number === asked) error.value = errorText(labels, failure)
    } finally {
      if (number === asked) isBusy.value = false
    }
  }

  function readAnswer() {
    if (answer.value) void read(answer.value.text, speechLangTag(language()))
  }

  return { question, answer, error, isBusy, isReading, clear, ask, readAnswer, stopReading }
}
