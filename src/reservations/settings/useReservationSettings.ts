import { reactive, ref, shallowRef } from 'vue'
import { showNotice } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import type { ReservationSettings } from '../records'
import {
  defaultRules,
  numberRules,
  rulesToSave,
  type NumberRules,
  type SwitchRules,
} from './reservationRules'

/** The venue's booking rules in a form, which is saved as a whole. */
export function useReservationSettings() {
  const labels = useLabels()
  const numbers = reactive<NumberRules>({ ...defaultRules })
  const switches = reactive<SwitchRules>({
    reservationsAuthorizedOnly: true,
    reservationLastMinute: true,
    reservationAllowPreorder: true,
  })
  /** Until the venue's own rules are here, the form holds others, and nobody may save those. */
  const loaded = ref(false)
  const loading = ref(false)
  const saving = ref(false)
  const error = shallowRef('')

  async function load() {
    if (loading.value || loaded.value) return
    loading.value = true
    error.value = ''
    try {
      const settings = await apiCall<ReservationSettings>('/venue/reservation-settings')
      for (const rule of numberRules) numbers[rule] = settings[rule] ?? defaultRules[rule]
      switches.reservationsAuthorizedOnly = settings.reservationsAuthorizedOnly
      switches.reservationLastMinute = settings.reservationLastMinute
      switches.reservationAllowPreorder = settings.reservationAllowPreorder
      loaded.value = true
    } catch (failure) {
      error.value = errorText(labels, failure)
    } finally {
      loading.value = false
    }
  }
  void load()
  onLive('reconnected', load)

  async function saveReservationSettings() {
    if (saving.value || !loaded.value) return
    error.value = ''
    saving.value = true
    try {
      const body = rulesToSave(numbers, switches)
      await apiCall('/venue/reservation-settings', { method: 'PATCH', body })
      showNotice({ text: labels.SAVED, color: 'success', timeout: 2500 })
    } catch (failure) {
      error.value = errorText(labels, failure)
    } finally {
      saving.value = false
    }
  }

  return { numbers, switches, loaded, loading, saving, error, load, saveReservationSettings }
}
