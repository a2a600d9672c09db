import { computed, reactive, ref } from 'vue'
import { addDays } from '@/core/time/days'

/** So late people still say why they weren't there, and so early they know of it (days). */
const bounds = { back: 2, ahead: 62 }
const longest = 30

/** From when to when somebody can't come. */
export function useAbsenceDays(today: string, day: string) {
  const min = addDays(today, -bounds.back)
  const max = addDays(today, bounds.ahead)
  const first = ref(day)
  const until = ref(day)
  const isOneDay = ref(true)
  const latest = computed(() => addDays(first.value, longest))

  const from = computed({
    get: () => first.value,
    set(chosen) {
      if (!chosen) return
      first.value = between(chosen, min, max)
      const isKept = first.value <= until.value && until.value <= latest.value
      if (!isKept) until.value = first.value
    },
  })

  return reactive({
    min,
    max,
    from,
    isOneDay,
    /** As it is typed; empty for the first day only. */
    until,
    latest,
    /** The last day that counts. */
    to: computed(() =>
      isOneDay.value ? first.value : between(until.value, first.value, latest.value),
    ),
  })
}

function between(day: string, min: string, max: string): string {
  if (day < min) return min
  return day > max ? max : day
}
