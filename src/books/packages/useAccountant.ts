import { computed, reactive, ref, type Ref } from 'vue'
import { oneSaveAtATime } from '@/components/editing/oneSaveAtATime'
import { useSharedForm } from '@/components/editing/useSharedForm'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { useLabels } from '@/core/i18n/labels'
import type { DataExportSettings } from './records'

/** An address on its way to the server. */
interface Saving {
  text: string
  done: Promise<boolean>
}

interface Surroundings {
  settings: Ref<DataExportSettings | undefined>
  /** Shows the settings as a change has left them. */
  keep: (settings: DataExportSettings) => void
  /** Says that it is done, or why not; false then. */
  attempt: (work: () => Promise<unknown>, told?: 'EXPORT_SAVED') => Promise<boolean>
}

const path = '/venue/exports/settings'

/** Where the accountant's packages go, and whether they go by themselves. */
export function useAccountant({ settings, keep, attempt }: Surroundings) {
  const labels = useLabels()
  const refresh = async () => keep(await apiCall(path))
  const { form, conflict, agree } = useSharedForm({
    stored: () => settings.value,
    refresh,
    toForm: (stored) => ({ email: stored?.accountantEmail ?? '' }),
    labelOf: () => labels.EXPORT_ACCOUNTANT_EMAIL,
  })
  const email = computed({
    get: () => form.value.email,
    set: (text) => (form.value.email = text),
  })

  const change = (body: Partial<DataExportSettings>) =>
    attempt(async () => {
      const request = apiCall<DataExportSettings>(path, { method: 'PATCH', body })
      const wanted = Object.entries(body) as [keyof DataExportSettings, unknown][]
      // An emptied address is stored as none.
      const isMade = () =>
        wanted.every(([field, value]) => (settings.value?.[field] || null) === (value || null))
      const stored = await changeOrLook(request, refresh, isMade)
      if (stored) keep(stored)
    }, 'EXPORT_SAVED')

  let saving: Saving | undefined

  async function storeEmail(text: string, before: Promise<boolean> | undefined) {
    await before
    if (text === (settings.value?.accountantEmail ?? '')) return true
    let isAgreed = false
    await attempt(async () => (isAgreed = await agree()))
    return isAgreed && change({ accountantEmail: email.value.trim() })
  }

  /** Whether the address that stands there is the one that mails go to. */
  function saveEmail(): Promise<boolean> {
    const text = email.value.trim()
    if (saving?.text === text) return saving.done
    const own: Saving = {
      text,
      done: storeEmail(text, saving?.done).finally(() => {
        if (saving === own) saving = undefined
      }),
    }
    saving = own
    return own.done
  }

  const wanted = ref<boolean>()
  const { save: saveAuto } = oneSaveAtATime(async () => {
    const autoMonthly = wanted.value
    // It needs the address; to switch it off, any will do.
    const isPossible = (await saveEmail()) || !autoMonthly
    if (isPossible && autoMonthly !== undefined) {
      await change({ autoMonthly })
    }
    if (wanted.value === autoMonthly) wanted.value = undefined
  })
  const auto = computed({
    get: () => wanted.value ?? settings.value?.autoMonthly ?? false,
    set: (on) => {
      wanted.value = on
      void saveAuto()
    },
  })

  return reactive({ email, conflict, saveEmail, auto })
}
