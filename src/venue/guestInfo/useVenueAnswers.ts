import { computed, ref } from 'vue'
import { apiCall, apiCallNoData } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import type { VenueAnswer } from '../records'

/** The venue's own answers, which the virtual waiter gives word for word. */
export function useVenueAnswers(onError: (text: string) => void) {
  const labels = useLabels()
  const { write } = createRepeatableWrite()
  const answers = ref<VenueAnswer[]>([])
  const draft = ref({ question: '', answer: '' })
  const adding = ref(false)

  const canAdd = computed(
    () => draft.value.question.trim().length >= 3 && draft.value.answer.trim() !== '',
  )

  let last = Promise.resolve()

  /** One after the other: a change that is sent again after a lost answer must replace no newer one. */
  const attempt = (action: () => Promise<unknown>) => (last = attemptAfter(last, action))

  async function attemptAfter(before: Promise<void>, action: () => Promise<unknown>) {
    await before
    onError('')
    try {
      await action()
    } catch (error) {
      onError(errorText(labels, error))
    }
  }

  const load = () =>
    attempt(async () => {
      answers.value = await apiCall<VenueAnswer[]>('/venue/faq')
    })

  async function add() {
    if (!canAdd.value || adding.value) return
    adding.value = true
    const body = { question: draft.value.question.trim(), answer: draft.value.answer.trim() }
    await attempt(async () => {
      answers.value.push(await write<VenueAnswer>('/venue/faq', { body }))
      draft.value = { question: '', answer: '' }
    })
    adding.value = false
  }

  function save(entry: VenueAnswer) {
    return attempt(() => {
      const { id, question, answer, isActive } = entry
      return apiCall(`/venue/faq/${id}`, { method: 'PATCH', body: { question, answer, isActive } })
    })
  }

  function remove({ id }: VenueAnswer) {
    return attempt(async () => {
      await apiCallNoData(`/venue/faq/${id}`, { method: 'DELETE' })
      answers.value = answers.value.filter((one) => one.id !== id)
    })
  }

  void load()
  return { answers, draft, adding, canAdd, add, save, remove }
}
