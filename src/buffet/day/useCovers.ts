import { computed, reactive, ref, shallowReactive } from 'vue'
import { oneSaveForEach } from '@/components/editing/oneSaveAtATime'
import { useLabels } from '@/core/i18n/labels'
import type { BuffetDayPlan } from './records'
import { coversAhead, originOf, originText, type KnownCovers } from './covers'
import type { BuffetDayState, DayView } from './useBuffetDay'

const keyOf = (service: BuffetDayPlan, day: string) => `${service.id}|${day}`

/** How many guests are expected, today and in the days to come. */
export function useCovers(board: BuffetDayState, saved: () => unknown) {
  const labels = useLabels()
  /** What is typed and not stored yet, by service and day. */
  const typed = shallowReactive(new Map<string, number | null>())
  /** For days of which the board doesn't tell. */
  const stored = shallowReactive(new Map<string, number | null>())
  /** Days after tomorrow that somebody chose, by service. */
  const picked = shallowReactive(new Map<string, string>())
  /** The service whose plan can't be sent before somebody says how many will come. */
  const needed = ref('')

  const shownDay = computed(() =>
    board.isToday ? (board.today?.businessDay ?? '') : (board.tomorrow ?? ''),
  )

  /** The day that the field is about. */
  function dayOf({ id }: BuffetDayPlan): string {
    const later = picked.get(id)
    return later && later > (board.tomorrow ?? '') ? later : shownDay.value
  }

  function known(service: BuffetDayPlan, day: string): KnownCovers {
    const { forecast } = service.covers
    if (day === board.today?.businessDay) return { stored: forecast }
    if (day === shownDay.value && forecast !== null) return { stored: forecast }
    const upcoming = board.today?.services.find(({ id }) => id === service.id)?.covers.upcoming
    if (upcoming?.some((one) => one.day === day)) return coversAhead(upcoming, day)
    return { stored: stored.get(keyOf(service, day)) ?? null }
  }

  function valueOf(service: BuffetDayPlan, day: string): number | null {
    const value = typed.get(keyOf(service, day))
    return value === undefined ? known(service, day).stored : value
  }

  async function send(key: string) {
    const [id = '', day = ''] = key.split('|')
    const forecast = typed.get(key)
    const service = board.services.find((one) => one.id === id)
    if (forecast === undefined) return
    if (service && forecast === known(service, day).stored) {
      typed.delete(key)
      return
    }
    await board.act(`covers ${key}`, async () => {
      const isToday = day === board.today?.businessDay
      const body = isToday ? { forecast } : { forecast, day }
      const isStored = () =>
        board.services.some((now) => now.id === id && known(now, day).stored === forecast)
      await board.change(`/buffet/services/${id}/covers`, { method: 'PATCH', body }, isStored)
      stored.set(key, forecast)
      if (!board.isToday && day === board.tomorrow) await board.load()
      if (forecast && needed.value === id) needed.value = ''
      saved()
    })
    // Somebody may have typed on meanwhile.
    if (typed.get(key) === forecast) typed.delete(key)
  }
  const sendFor = oneSaveForEach(send)

  return reactive({
    needed,
    /** The plan for the shown day can't be sent without them. */
    ask({ id }: BuffetDayPlan) {
      picked.delete(id)
      needed.value = id
    },
    shownDay,
    dayOf,
    known,
    valueOf,
    type: (service: BuffetDayPlan, day: string, value: number | null) =>
      typed.set(keyOf(service, day), value),
    commit: (service: BuffetDayPlan, day: string) => sendFor(keyOf(service, day)),
    /** Stores what is typed for the shown day. False where it was refused. */
    async settle(service: BuffetDayPlan): Promise<boolean> {
      const key = keyOf(service, shownDay.value)
      if (!typed.has(key)) return true
      board.failure = ''
      await sendFor(key)
      return !board.failure
    },
    pickedDay: (service: BuffetDayPlan) => {
      const day = dayOf(service)
      return day === shownDay.value ? undefined : day
    },
    pick(service: BuffetDayPlan, day: string) {
      board.view = 'today'
      picked.set(service.id, day)
    },
    /** Today or tomorrow, for every service. */
    showDay(view: DayView) {
      picked.clear()
      needed.value = ''
      board.view = view
    },
    /** Where the number comes from that the plan is for. */
    originText(service: BuffetDayPlan): string {
      const value = typed.get(keyOf(service, shownDay.value))
      if (value !== undefined) return originText(labels, value ? 'typed' : undefined, null)
      const { plan, covers } = service
      const ahead = covers.upcoming.find(({ day }) => day === shownDay.value)
      return originText(labels, originOf(service), plan.coversFrom ?? ahead?.from)
    },
  })
}

export type CoversState = ReturnType<typeof useCovers>
