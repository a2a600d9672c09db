import { computed, onScopeDispose, reactive } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { useActs } from '@/components/useActs'
import { changeAndRead } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { onReturn } from '@/core/boot/phoneShell'
import { useAuthStore } from '@/core/session/auth'
import { addDays, deviceDay } from '@/core/time/days'
import { isLockedMark, nextMark } from './days/ownMarks'
import type { MySchedule } from './records'

/** How many days ahead people see. */
const daysShown = 14

interface OwnWrite {
  method?: 'POST' | 'PUT'
  body?: object
  /** What is said once it is done. */
  told?: string
  /** Whether the schedule shows that it is done, for an answer that got lost. */
  isMade?: () => boolean
}

/** A person's own schedule, and the one way to change something in it. */
export function useMySchedule() {
  const auth = useAuthStore()
  const failing = useBoardFailure(errorText, Infinity)
  /** With which the two weeks begin. */
  let firstDay = deviceDay()

  async function read(): Promise<MySchedule> {
    const asked = firstDay
    const found = await readFrom(asked)
    firstDay = found.today
    // A new working day has begun since: the last one hasn't been asked for yet.
    return found.today > asked ? readFrom(found.today) : found
  }

  const { answer, loading, failure, load } = useLiveAnswer<
    MySchedule,
    undefined,
    { by?: string } | null
  >(read, {
    follows: ['schedule.changed'],
    ignores: (detail) => detail?.by === auth.userId,
    debounce: 600,
    failing,
  })
  onScopeDispose(onReturn(load))

  const today = computed(() => answer.value?.today ?? deviceDay())

  const { write: writeOnce, forget } = createRepeatableWrite()

  /** Fails with what the server said. */
  async function write(path: string, { method, body, told, isMade = () => false }: OwnWrite = {}) {
    // Also after a refusal: somebody else may have been quicker.
    await changeAndRead(writeOnce(path, { method, body }), load, isMade)
    // After it, the same words may ask for something new.
    forget()
    if (told) tellOwn(told)
  }

  const { busy, act } = useActs(() => undefined, failing)

  const markOf = (day: string) => answer.value?.marks.find((mark) => mark.day === day)

  /** Each tap on a free day says something else of it: wants to work, can't, nothing. */
  function cycleAvailabilityMark(day: string) {
    const mark = markOf(day)
    if (isLockedMark(mark)) return
    const kind = nextMark(mark?.kind)
    void act(dayAct(day), () =>
      write('/schedule/me/availability', {
        method: 'PUT',
        body: { day, kind },
        isMade: () => (markOf(day)?.kind ?? null) === kind,
      }),
    )
  }

  return reactive({
    record: answer,
    today,
    days: computed(() =>
      Array.from({ length: daysShown }, (_, later) => addDays(today.value, later)),
    ),
    loading,
    failure,
    load,
    busy,
    act,
    write,
    markOf,
    isMarking: (day: string) => busy.has(dayAct(day)),
    /** The one that was marked last and isn't answered yet. */
    busyDay: computed(() =>
      [...busy].findLast((id) => id.startsWith(dayAct('')))?.slice(dayAct('').length),
    ),
    cycleAvailabilityMark,
  })
}

export type OwnSchedule = ReturnType<typeof useMySchedule>

const dayAct = (day: string) => `day:${day}`

export function tellOwn(text: string) {
  confirmDone(text, 3500)
}

function readFrom(from: string) {
  const query = { from, to: addDays(from, daysShown - 1) }
  return apiCall<MySchedule>('/schedule/me', { query, recurring: true })
}
