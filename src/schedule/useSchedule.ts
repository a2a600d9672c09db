import { computed, reactive, ref, watch } from 'vue'
import { useActs } from '@/components/useActs'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { deviceDay } from '@/core/time/days'
import { useAuthStore } from '@/core/session/auth'
import { useSchedulePeriod } from './period/useSchedulePeriod'
import type { Period } from './period/schedulePeriod'
import type { ScheduleState } from './records'

interface ScheduleWrite {
  method?: 'POST' | 'PATCH' | 'PUT' | 'DELETE'
  body?: object
}

/** The week or month that is planned, and the one way to change something in it. */
export function useSchedule() {
  const auth = useAuthStore()
  const { length, period, goTo, settleOn, step } = useSchedulePeriod()
  const failing = useBoardFailure(errorText, Infinity)

  const read = (shown: Period) =>
    apiCall<ScheduleState>(withPeriod('/schedule', shown), { recurring: true })
  const { lastAnswer, loading, failure, load, take, show } = useLiveAnswer<
    ScheduleState,
    Period,
    { by?: string } | null
  >(read, {
    chosen: period,
    follows: ['schedule.changed', 'presence.changed'],
    ignores: (detail) => detail?.by === auth.userId,
    debounce: 600,
    failing,
  })

  watch(lastAnswer, (state) => state && settleOn(state.today))

  const { write: writeOnce, forget } = createRepeatableWrite()
  const writes = ref(0)

  /**
   * Every change is answered with the whole period, and with what it did besides. Fails with what the
   * server said.
   */
  async function write<Reply extends ScheduleState = ScheduleState>(
    path: string,
    { method = 'POST', body }: ScheduleWrite = {},
  ): Promise<Reply> {
    const address = withPeriod(path, period.value)
    writes.value++
    failure.value = ''
    try {
      // Only what creates or sends something may not happen twice. A shift that is moved again may
      // have been moved by somebody else meanwhile.
      const answering =
        method === 'POST'
          ? writeOnce<Reply>(address, { body })
          : apiCall<Reply>(address, { method, body })
      await take(answering)
      // After it, the same words may ask for something new.
      forget()
      return await answering
    } finally {
      writes.value--
    }
  }

  /** What no answer came to may be done all the same. Then the board shows it, and nothing failed. */
  const unlessDone = (work: () => Promise<unknown>, isDone: (now: ScheduleState) => boolean) =>
    changeOrLook(work(), load, () => !!lastAnswer.value && isDone(lastAnswer.value))

  const { busy, act } = useActs(() => undefined, failing)

  return reactive({
    length,
    period,
    goTo,
    step,
    /** While another period is read, that of before. */
    state: lastAnswer,
    today: computed(() => lastAnswer.value?.today ?? deviceDay()),
    readOnly: computed(() => lastAnswer.value?.canEdit === false),
    loading,
    /** Something is being changed. */
    writing: computed(() => writes.value > 0),
    failure,
    failing,
    busy,
    act,
    load,
    /** The same for a dialog that can't go on without it: fails with what the server said. */
    refresh: () => take(read(period.value)),
    write,
    unlessDone,
    /** Takes the state that a dialog was answered with. */
    show,
  })
}

export type Schedule = ReturnType<typeof useSchedule>

function withPeriod(path: string, { from, to }: Period): string {
  return `${path}?from=${from}&to=${to}`
}
