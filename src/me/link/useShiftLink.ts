import { computed, reactive, ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { ApiError, isNoAnswer } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import type { ShiftLink } from '../records'

const isServerFault = (error: unknown) => error instanceof ApiError && error.statusCode >= 500

/** A question about a shift, answered from a message by somebody who needn't sign in for it. */
export function useShiftLink(code: string) {
  const labels = useLabels()
  const auth = useAuthStore()
  const path = `/public/shift-link/${encodeURIComponent(code)}`
  const { write } = createRepeatableWrite()

  const link = shallowRef<ShiftLink>()
  const loading = ref(true)
  /** Why there is nothing to show. */
  const failure = shallowRef<unknown>()
  const answering = ref<'take' | 'decline'>()
  const error = ref('')

  async function load() {
    try {
      link.value = await apiCall<ShiftLink>(path)
      speakTo(link.value)
    } catch (reason) {
      // What was shown last is still worth more than nothing.
      if (!link.value) failure.value = reason
    }
  }

  /** Whoever works on this device has chosen a language for it. */
  function speakTo({ lang }: ShiftLink) {
    if (!auth.isLoggedIn && lang && lang !== auth.language) auth.setLanguage(lang)
  }

  async function open() {
    loading.value = true
    // Whoever comes from a message has none of the texts yet.
    await Promise.all([load(), loadPolishLabels().catch(() => undefined)])
    loading.value = false
  }

  async function answer(word: 'take' | 'decline') {
    if (answering.value) return
    answering.value = word
    error.value = ''
    let refusal: unknown
    try {
      await write(`${path}/${word}`)
    } catch (reason) {
      refusal = reason
    }
    await load()
    // Otherwise the outcome speaks for itself.
    if (refusal && link.value?.state === 'open') error.value = errorText(labels, refusal)
    answering.value = undefined
  }

  void open()

  return reactive({
    link,
    loading,
    /** Nobody said that the link is good for nothing. */
    canRetry: computed(() => isNoAnswer(failure.value) || isServerFault(failure.value)),
    open,
    failureText: computed(() => errorText(labels, failure.value) || labels.SHIFT_LINK_NOT_FOUND),
    answering,
    error,
    answer,
  })
}
