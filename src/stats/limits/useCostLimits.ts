import { computed, reactive } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useDialogAbout } from '@/components/useDialogAbout'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import type { StatsTargets } from '../records'
import {
  costColour,
  limitLine,
  noLimits,
  storedLimit,
  typicalLimits,
  varianceColour,
  type LimitKey,
} from './costLimits'

/** The owner's limits, by which the costs are coloured. Only owners see costs, and may change them. */
export function useCostLimits() {
  const labels = useLabels()
  const auth = useAuthStore()
  const isOwner = computed(() => auth.venueRole === 'owner')
  const { answer, load, take } = useLiveAnswer<StatsTargets | null>(async () =>
    isOwner.value ? apiCall('/stats/targets') : null,
  )
  /** Without an answer, what is typical in the trade holds. */
  const targets = computed(() => answer.value ?? noLimits)

  const dialog = useDialogAbout<{ key: LimitKey }>()

  function openLimitEditor(key: LimitKey) {
    if (isOwner.value) dialog.open({ key })
  }

  async function save(key: LimitKey, typed: number | null) {
    // Left empty where the limits couldn't be read, the field takes none away.
    if (!answer.value && storedLimit(typed) === null) return
    const body = { [key]: storedLimit(typed) }
    await take(apiCall('/stats/targets', { method: 'PATCH', body }))
  }

  return reactive({
    targets,
    isOwner,
    load,
    dialog,
    openLimitEditor,
    save,
    line: (key: LimitKey) => limitLine(labels, key, targets.value),
    colourOf: (key: LimitKey, percent: number) =>
      key === 'varianceThreshold'
        ? varianceColour(percent, targets.value[key])
        : costColour(percent, targets.value[key], typicalLimits[key]),
  })
}

export type CostLimits = ReturnType<typeof useCostLimits>
