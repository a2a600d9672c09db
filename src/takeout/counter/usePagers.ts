import { computed, ref, shallowRef, type ShallowUnwrapRef } from 'vue'
import { fillText } from '@/core/i18n/fillText'
import { useLabels } from '@/core/i18n/labels'
import { venueChannels } from '@/core/session/channels'
import type { TakeoutOrder } from '../records'

/** The pagers that tell guests to come for their food: one for each sale, until it is handed out. */
export function usePagers(isRequired: () => boolean) {
  const labels = useLabels()
  const text = ref('')
  const out = shallowRef<ReadonlySet<number>>(new Set())

  const count = computed(() => Math.max(1, Math.min(99, venueChannels.value.pagerCount || 20)))
  const chosen = computed(() => {
    const typed = text.value.trim()
    const number = /^\d{1,2}$/.test(typed) ? Number(typed) : 0
    return number >= 1 && number <= count.value ? number : undefined
  })
  const isOut = (number: number) => out.value.has(number)
  const isTaken = computed(() => chosen.value !== undefined && isOut(chosen.value))

  const error = computed(() => {
    if (!isRequired() || !text.value.trim()) return ''
    if (isTaken.value) {
      return fillText(labels.COUNTER_PAGER_TAKEN, { '{n}': String(chosen.value) })
    }
    return chosen.value === undefined
      ? fillText(labels.COUNTER_PAGER_RANGE, { '{n}': String(count.value) })
      : ''
  })

  /** Counter orders with a number of one or two digits hold a pager until they are handed out. */
  function readOut(orders: readonly TakeoutOrder[]) {
    const numbers = orders
      .filter(({ channel, pickupCode }) => channel === 'counter' && /^\d{1,2}$/.test(pickupCode))
      .map(({ pickupCode }) => Number(pickupCode))
    out.value = new Set(numbers)
  }

  function handOut(number: number) {
    out.value = new Set([...out.value, number])
  }

  return {
    text,
    count,
    chosen,
    error,
    isOut,
    isMissing: computed(() => isRequired() && (chosen.value === undefined || isTaken.value)),
    readOut,
    handOut,
  }
}

export type Pagers = ShallowUnwrapRef<ReturnType<typeof usePagers>>
