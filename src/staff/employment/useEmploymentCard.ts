/*
 * Loads one person's employment card and keeps an editable form beside it. The first answer that
 * arrives opens the form, and later ones go through the same watcher so that the form can follow
 * them. Saving runs from saveAll through the form's own save to send, which works out the changed
 * parts and adds the schedule choice from planning to the same body. The start day is kept in
 * validFrom, outside the form.
 */
import { computed, reactive, ref, watch } from 'vue'
import { staleEditOf } from '@/components/editing/staleEdit'
import { useRemoval } from '@/components/editing/useRemoval'
import { useVersionedForm } from '@/components/editing/useVersionedForm'
import { apiCall } from '@/core/api/client'
import { deleteRecord } from '@/core/api/deleteRecord'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import type { SchedulePerson } from '@/schedule/records'
import type { EmploymentCard, EmploymentTerms } from '../records'
import {
  agreedTerms,
  changedParts,
  employmentForm,
  employmentInput,
  type EmploymentForm,
} from './employmentForm'
import { partLabels, partText } from './partText'
import { useInSchedule } from './useInSchedule'
import { lacksHours } from './weeklyRules'

/**
 * One person's card, from its load until it is saved. Made anew for each person: what was typed, and
 * every answer, belongs to this one only.
 */
export function useEmploymentCard(personId: string, person: () => SchedulePerson | undefined) {
  const labels = useLabels()
  const path = `/venue/staff/${personId}`
  const {
    answer: card,
    loading,
    failure,
    load,
    take,
    show,
  } = useLiveAnswer(() => apiCall<EmploymentCard>(`${path}/card`))
  const planning = useInSchedule(person)
  const { running: saving, error, unanswered, run } = useTask()
  const { write } = createRepeatableWrite()
  const released = ref(0)
  const validFrom = ref('')

  const { form, conflict, open, follow, save } = useVersionedForm<EmploymentCard, EmploymentForm>({
    toForm: employmentForm,
    send,
    labelOf: (part) => labels[partLabels[part]],
    formatOf: (part, value) => partText(labels, part, value as EmploymentForm[typeof part]),
  })
  watch(card, (known) => {
    // A save without an answer is sent again as it was.
    if (!known || unanswered.value) return
    // Once a form is open, a newer card doesn't replace it, and validFrom keeps the day that was
    // picked.
    if (form.value) return follow(known)
    open(known)
    validFrom.value = known.today
  })

  async function send(filled: EmploymentForm, editVersion: number, base: EmploymentForm | null) {
    // Without a base there is nothing to compare with, so no part counts as changed.
    const parts = base ? changedParts(filled, base) : []
    const input = employmentInput(filled, parts, validFrom.value)
    // planning.input is empty while the schedule choice is as it was, so neither inSchedule nor
    // releaseShifts is sent then.
    const body = { ...input, ...planning.input, editVersion }
    try {
      const saved = await take(write<EmploymentCard>(`${path}/card`, { method: 'PUT', body }))
      released.value = saved.released ?? 0
      return saved
    } catch (error) {
      // A stale edit puts the newer card on show, which wakes the watcher above. The error is
      // thrown on all the same, so that the save doesn't pass for a success.
      const stale = staleEditOf<EmploymentCard>(error)
      if (stale) show(stale.current)
      throw error
    }
  }

  const changes = computed(() =>
    form.value && card.value ? changedParts(form.value, employmentForm(card.value)) : [],
  )
  // Days are compared as text, which orders them rightly while both are written like 2026-10-09.
  // An empty day sorts before any other and so is too early.
  const isTooEarly = computed(() => !!card.value && validFrom.value < card.value.today)
  // A day that is too early holds back only a save that changes the terms: with nothing but weekly
  // rules changed, it may be sent. An unanswered save can be repeated even if nothing differs.
  const canSave = computed(
    () =>
      (changes.value.length > 0 || planning.isChanged || unanswered.value) &&
      !(isTooEarly.value && changes.value.includes('terms')) &&
      !form.value?.weekly.some(lacksHours),
  )

  /** Whether it is saved: somebody who reads what another owner changed may rather go on. */
  async function saveAll(): Promise<boolean> {
    if (!form.value || removal.saving.value) return false
    form.value = { ...form.value, terms: agreedTerms(form.value.terms) }
    // Stays false unless save itself reports success.
    let isSaved = false
    await run(async () => (isSaved = await save()))
    return isSaved
  }

  function setPeriod(change: Partial<EmploymentForm['period']>) {
    if (form.value) form.value.period = { ...form.value.period, ...change }
  }

  const removal = useRemoval<EmploymentTerms>(async ({ validFrom: day }) => {
    await deleteRecord(`${path}/terms/${day}`)
    // The deletion gives no new card to show, so it is read again.
    await load()
  })

  return reactive({
    card,
    loading,
    /** Why the card couldn't be read. */
    failure,
    load,
    form,
    setPeriod,
    validFrom,
    isTooEarly,
    planning,
    canSave,
    conflict,
    saving,
    error,
    unanswered,
    save: saveAll,
    /** How many shifts the save has freed. */
    released,
    /** The question whether terms that were agreed for later are dropped. */
    removal,
  })
}
