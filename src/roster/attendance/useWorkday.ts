import { computed, reactive, ref, watch } from 'vue'
import { useActs } from '@/components/useActs'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { repeatEvery } from '@/core/repeatEvery'
import { useAuthStore } from '@/core/session/auth'
import { addDays, deviceDay } from '@/core/time/days'
import { correctedMoment, type TimeField } from './attendanceActs'
import type { WorkdayRow, WorkdaySheet } from './records'

/** Who was at work on a day and when, and what a manager sets right in it. */
export function useWorkday() {
  const auth = useAuthStore()
  const now = ref(Date.now())
  repeatEvery(60_000, () => (now.value = Date.now()))

  /** Empty for today: past midnight, the evening before is still today, and only the server knows. */
  const day = ref('')
  const failing = useBoardFailure()
  const { answer, loading, failure, load, take } = useLiveAnswer<WorkdaySheet, string>(
    (asked) => apiCall('/worktime/day', { query: { day: asked } }),
    { chosen: day, follows: ['roster.changed'], failing },
  )
  const today = ref(deviceDay())
  watch(answer, (sheet) => {
    if (sheet && !day.value) today.value = sheet.businessDay
  })
  const shownDay = computed(() => day.value || today.value)

  function step(days: number) {
    const next = addDays(shownDay.value, days)
    day.value = next < today.value ? next : ''
  }

  const { busy, act } = useActs(() => undefined, failing)
  const { write, forget } = createRepeatableWrite()

  /** Every change is answered with the whole day, which also shows whether it is made. */
  async function change(
    path: string,
    body: object | undefined,
    isMade: (sheet: WorkdaySheet) => boolean,
  ) {
    await changeOrLook(
      take(write<WorkdaySheet>(`/worktime/${path}`, { body })),
      load,
      () => !!answer.value && isMade(answer.value),
    )
    // After it, the same words mean something new: somebody leaves again.
    forget()
  }

  /** A change of one person's day. */
  const changeRow = (
    { userId }: WorkdayRow,
    path: string,
    body: object | undefined,
    isMade: (row: WorkdayRow) => boolean,
  ) => change(path, body, ({ rows }) => rows.some((row) => row.userId === userId && isMade(row)))

  async function approve() {
    const before = answer.value?.approvedAt
    await change(
      'day/approve',
      { day: shownDay.value },
      ({ approvedAt }) => !!approvedAt && approvedAt !== before,
    )
  }

  return reactive({
    now,
    day: shownDay,
    isToday: computed(() => !day.value),
    /** Nothing while another day is read: nobody marks people on the wrong one. */
    sheet: answer,
    readOnly: computed(() => answer.value?.canEdit === false),
    isOwner: computed(() => auth.venueRole === 'owner'),
    loading,
    failure,
    load,
    step,
    showToday: () => (day.value = ''),
    /** Whoever is being marked, and "approve". */
    busy,
    arrived: (row: WorkdayRow) =>
      act(row.userId, () =>
        changeRow(row, `arrived/${row.userId}`, undefined, ({ open }) => !!open),
      ),
    left: (row: WorkdayRow, at: 'now' | 'plan') =>
      act(row.userId, () =>
        // Somebody whom nobody had marked gets a record by it.
        changeRow(
          row,
          `left/${row.userId}`,
          { at },
          ({ open, shiftId }) => !open && (!!row.open || !!shiftId),
        ),
      ),
    approve: () => act('approve', approve),
    /** Fails with what the server said. */
    async correct(row: WorkdayRow, field: TimeField, time: string) {
      const at = correctedMoment(row, field, time, Date.now()).toISOString()
      const adjusted = `${field}Adj` as const
      await changeRow(
        row,
        'adjust',
        { userId: row.userId, field, at, day: shownDay.value },
        (now) => now[`${field}At`] === at && now[adjusted]?.at !== row[adjusted]?.at,
      )
    },
  })
}

export type Workday = ReturnType<typeof useWorkday>
