import { computed, reactive, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { formatMonth } from '@/core/i18n/dates'
import { venueDay } from '@/core/time/venueTime'
import type { ScheduleTimesheet, WorktimeTimesheet } from '../attendance/records'
import { timesheetPeople } from './timesheetPeople'

/** Wages are counted by the calendar of the country whose labour law applies. */
const wagesZone = 'Europe/Warsaw'
const currentMonth = () => venueDay(new Date(), wagesZone).slice(0, 7)

/** A correction is often followed by the next one (ms). */
const settleFor = 2000

/** Everybody's hours in a month. */
export function useTimesheet() {
  const month = ref(currentMonth())
  const { answer, loading, failure, load } = useLiveAnswer(
    async (asked: string) => {
      const query = { month: asked }
      const [worktime, schedule] = await Promise.all([
        apiCall<WorktimeTimesheet>('/worktime/timesheet', { query }),
        // Without it the recorded hours still stand.
        apiCall<ScheduleTimesheet>('/schedule/timesheet', { query }).catch(() => undefined),
      ])
      return { worktime, schedule }
    },
    { chosen: month, follows: ['roster.changed'], debounce: settleFor },
  )

  return reactive({
    month,
    monthText: computed(() => formatMonth(month.value)),
    people: computed(() =>
      answer.value ? timesheetPeople(answer.value.worktime, answer.value.schedule) : [],
    ),
    /** Labour law's figures couldn't be read: a sheet for the wages would lack them. */
    lacksFigures: computed(() => !!answer.value && !answer.value.schedule),
    totalHours: computed(() => answer.value?.worktime.totals.hours),
    loading,
    failure,
    load,
  })
}
