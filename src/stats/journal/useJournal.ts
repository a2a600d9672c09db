import { computed, reactive, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { keepUnchanged } from '@/core/keepUnchanged'
import type { DayJournal } from './records'

/** One order brings several events at once (ms). */
const settleFor = 100

/** One day of the venue, visit by visit; today's grows while the page is open. */
export function useJournal() {
  /** Empty for the day that was today when the page opened: after midnight its last guests count. */
  const chosen = ref('')
  const firstDay = ref('')
  const isPast = () => chosen.value !== ''

  const failing = useBoardFailure()
  /** Today's visits stay in sight when they can't be read anew; the next try is near. */
  function failToLoad(error: unknown, question?: unknown) {
    if (!journal.value) failing.failToLoad(error, question)
  }

  const {
    answer: journal,
    loading,
    load,
  } = useLiveAnswer(
    async (day: string) => {
      const date = day || firstDay.value || null
      const answer = await apiCall<DayJournal>('/stats/journal', {
        query: { date },
        recurring: true,
      })
      if (!date) firstDay.value = answer.day
      return answer
    },
    {
      chosen,
      follows: ['order.changed', 'session.changed'],
      debounce: settleFor,
      every: 60_000,
      settled: isPast,
      failing: { ...failing, failToLoad },
    },
  )

  const day = computed({
    get: () => chosen.value || firstDay.value,
    set: (picked) => (chosen.value = picked === firstDay.value ? '' : picked),
  })

  const onlyProblems = ref(false)
  const pickedWaiter = ref<string | null>(null)
  const waiters = computed<string[]>((before) => {
    const names = journal.value?.rows.flatMap(({ staffName }) => staffName || []) ?? []
    return keepUnchanged(before, [...new Set(names)].sort())
  })
  /** Whoever didn't work on the day that is shown would hide all of it. */
  const waiter = computed({
    get: () => waiters.value.find((name) => name === pickedWaiter.value) ?? null,
    set: (name) => (pickedWaiter.value = name),
  })
  const visits = computed(() =>
    (journal.value?.rows ?? [])
      .filter(({ problem }) => problem || !onlyProblems.value)
      .filter(({ staffName }) => !waiter.value || staffName === waiter.value),
  )

  return reactive({
    journal,
    loading,
    load,
    failure: failing.failure,
    day,
    onlyProblems,
    waiters,
    waiter,
    visits,
  })
}
