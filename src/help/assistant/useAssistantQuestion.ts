/*
 * Holds the state of one question while the caller supplies the request itself as a function to
 * put. Both put and clear raise the counter asked, and whatever comes back under an older number
 * is dropped.
 */
import { ref, shallowRef } from 'vue'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { useReadAloud } from '@/device/voice/speaking/useReadAloud'

/** One question to the assistant and its answer. Only the last question may still be answered. */
export function useAssistantQuestion<Answer>() {
  const labels = useLabels()
  const { isReading, read, stopReading } = useReadAloud()

  const question = ref('')
  const answer = shallowRef<Answer | null>(null)
  const error = ref('')
  const isBusy = ref(false)
  let asked = 0

  function clear() {
    asked++
    question.value = ''
    answer.value = null
    error.value = ''
    isBusy.value = false
    stopReading()
  }

  /** Resolves to the answer while it is still wanted. */
  async function put(send: () => Promise<Answer>): Promise<Answer | undefined> {
    // If question 1 is still open when question 2 is put, asked becomes 2, and the late reply or
    // failure of 1 touches neither answer, error nor isBusy.
    const number = ++asked
    const isWanted = () => number === asked
    answer.value = null
    error.value = ''
    isBusy.value = true
    stopReading()
    try {
      const reply = await send()
      if (!isWanted()) return undefined
      answer.value = reply
      return reply
    } catch (failure) {
      if (isWanted()) error.value = errorText(labels, failure)
      return undefined
    } finally {
      if (isWanted()) isBusy.value = false
    }
  }

  return { question, answer, error, isBusy, clear, put, isReading, read, stopReading }
}
