import { computed, reactive } from 'vue'
import { useSharedForm } from '@/components/editing/useSharedForm'
import { showNotice } from '@/components/notices/notices'
import { useActs } from '@/components/useActs'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useLabels } from '@/core/i18n/labels'
import type { ReservationSettings } from '../records'
import { formOfRules, ruleLabels, rulesToSave } from './reservationRules'

const path = '/venue/reservation-settings'

/** The venue's booking rules in a form, which is saved as a whole. */
export function useReservationSettings() {
  const labels = useLabels()
  const failing = useBoardFailure()
  const read = () => apiCall<ReservationSettings>(path)
  const { answer: stored, loading, load, show, take } = useLiveAnswer(read, { failing })
  const { form, conflict, agree } = useSharedForm({
    stored: () => stored.value,
    toForm: formOfRules,
    labelOf: (rule) => labels[ruleLabels[rule]],
  })
  const { busy, act } = useActs(() => undefined, failing)

  const save = () =>
    act('save', async () => {
      // No event tells that another owner has changed them.
      show(await read())
      if (!(await agree())) return
      await take(
        apiCall<ReservationSettings>(path, { method: 'PATCH', body: rulesToSave(form.value) }),
      )
      showNotice({ text: labels.SAVED, color: 'success', timeout: 2500 })
    })

  return reactive({
    rules: form,
    conflict,
    /** Until the venue's own rules are here, the form holds others, and nobody may save those. */
    loaded: computed(() => stored.value !== undefined),
    loading,
    saving: computed(() => busy.has('save')),
    failure: failing.failure,
    load,
    save,
  })
}
