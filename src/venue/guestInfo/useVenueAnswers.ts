import { computed, ref } from 'vue'
import { useEditConflict } from '@/components/editing/useEditConflict'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { deleteRecord } from '@/core/api/deleteRecord'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { isAlike } from '@/core/keepUnchanged'
import { onLive } from '@/core/live/onLive'
import type { VenueAnswer } from '../records'

/** The venue's own answers, which the virtual waiter gives word for word. */
export function useVenueAnswers(onError: (text: string) => void) {
  const labels = useLabels()
  const { write } = createRepeatableWrite()
  const answers = ref<VenueAnswer[]>([])
  const reading = ref(false)
  /** Until then nobody knows what is answered already. */
  const loaded = ref(false)
  const draft = ref({ question: '', answer: '' })
  const adding = ref(false)
  /** It may be stored already: corrected before it is sent again, it would stand there twice. */
  const held = ref(false)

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

  /** By id, as the server has them: a field that is only looked at saves nothing. */
  const stored = new Map<string, ReturnType<typeof bodyOf>>()
  const bodyOf = ({ question, answer, isActive }: VenueAnswer) => ({ question, answer, isActive })
  const note = (entry: VenueAnswer) => stored.set(entry.id, bodyOf(entry))

  async function load() {
    reading.value = true
    await attempt(async () => {
      answers.value = await apiCall<VenueAnswer[]>('/venue/faq')
      answers.value.forEach(note)
      loaded.value = true
    })
    reading.value = false
  }

  async function add() {
    if (!canAdd.value || adding.value) return
    adding.value = true
    const body = { question: draft.value.question.trim(), answer: draft.value.answer.trim() }
    await attempt(async () => {
      const added = await write<VenueAnswer>('/venue/faq', { body }).catch((error: unknown) => {
        held.value = outcomeUnknown(error)
        throw error
      })
      held.value = false
      answers.value.push(added)
      note(added)
      draft.value = { question: '', answer: '' }
    })
    adding.value = false
  }

  /** Without an answer, only what the list doesn't show afterwards has failed. */
  async function change(
    id: string,
    request: Promise<unknown>,
    isMade: (now?: VenueAnswer) => boolean,
  ) {
    let now: VenueAnswer | undefined
    const look = async () => {
      const list = await apiCall<VenueAnswer[]>('/venue/faq')
      now = list.find((one) => one.id === id)
    }
    await changeOrLook(request, look, () => isMade(now))
  }

  const conflict = useEditConflict()
  /** Two people who both turn the switch have turned it the same way. */
  const labelOf = (field: string) => (field === 'question' ? labels.GI_FAQ_Q : labels.GI_FAQ_A)

  /** Typed, but not stored as far as anybody knows. */
  const unsaved = new Set<VenueAnswer>()
  /** By id, what was sent without an answer: found in the list, it is no colleague's change. */
  const sent = new Map<string, ReturnType<typeof bodyOf>>()

  function save(entry: VenueAnswer) {
    return attempt(async () => {
      const { id } = entry
      const typed = bodyOf(entry)
      const known = stored.get(id)
      unsaved.delete(entry)
      if (!sent.has(id) && isAlike(typed, known)) return
      unsaved.add(entry)
      // It goes out whole, and somebody else may have changed what nobody touched here.
      const list = await apiCall<VenueAnswer[]>('/venue/faq')
      const found = list.find((one) => one.id === id)
      const newest = found && bodyOf(found)
      const before = newest && isAlike(sent.get(id), newest) ? newest : known
      const isKnown = newest && before
      const body = isKnown ? await conflict.resolve({}, before, typed, newest, labelOf) : typed
      if (!body) return
      sent.set(id, body)
      const request = apiCall(`/venue/faq/${id}`, { method: 'PATCH', body })
      await change(id, request, (now) => !!now && isAlike(bodyOf(now), body))
      sent.delete(id)
      unsaved.delete(entry)
      stored.set(id, body)
      if (isAlike(bodyOf(entry), typed)) Object.assign(entry, body)
    })
  }

  function remove({ id }: VenueAnswer) {
    return attempt(async () => {
      await change(id, deleteRecord(`/venue/faq/${id}`), (now) => !now)
      answers.value = answers.value.filter((one) => one.id !== id)
      for (const one of unsaved) if (one.id === id) unsaved.delete(one)
    })
  }

  // What was typed without a network goes out as soon as there is one.
  onLive('reconnected', () => unsaved.forEach(save))

  void load()
  return {
    answers,
    reading,
    loaded,
    load,
    draft,
    adding,
    held,
    canAdd,
    add,
    save,
    remove,
    conflict,
  }
}
