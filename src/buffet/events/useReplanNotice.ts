/*
 * Listens for changes to released plans and turns the latest into a notice with a name and short
 * marks for guests and hour. A newer change that matters replaces the one shown; closing clears it
 * until the next.
 */
import { computed, shallowRef } from 'vue'
import { useLabels } from '@/core/i18n/labels'
import { fillText } from '@/core/i18n/fillText'
import { formatPlural } from '@/core/i18n/plural'
import { onLive } from '@/core/live/onLive'

interface PlanChange {
  name?: string
  guestsFrom?: number | string | null
  guestsTo?: number | string | null
  timeChanged?: boolean
  time?: string | null
}

const isGiven = (count: PlanChange['guestsTo']) => count !== undefined && count !== null

/**
 * Counts may come as numbers or text, so "80" and 80 are no change, and a missing side never
 * counts as one.
 */
const guestsChanged = ({ guestsFrom, guestsTo }: PlanChange) =>
  isGiven(guestsFrom) && isGiven(guestsTo) && Number(guestsFrom) !== Number(guestsTo)

/** Tells that a plan which the kitchen has already is for other guests now, or another hour. */
export function useReplanNotice() {
  const labels = useLabels()
  const change = shallowRef<PlanChange>()

  onLive<PlanChange | null>('buffet.plan.changed', (latest) => {
    if (latest && (guestsChanged(latest) || latest.timeChanged)) change.value = latest
  })

  const notice = computed(() => {
    if (!change.value) return undefined
    const { name = '', guestsFrom, guestsTo, timeChanged, time } = change.value
    const marks = []
    if (guestsChanged(change.value)) {
      // The old number goes in first, then the new one picks the plural form.
      const from = fillText(labels.EVENT_REPLANNED_CNT, { '%a': String(guestsFrom) })
      marks.push(formatPlural(from, { n: Number(guestsTo) }))
    }
    // A changed hour that isn't told adds no mark, but the notice still shows with its name.
    if (timeChanged && time) marks.push(fillText(labels.EVENT_RETIMED_CHIP, { '%t': time }))
    return { name, marks }
  })

  return { notice, close: () => (change.value = undefined) }
}
