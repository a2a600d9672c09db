/*
 * Joins the plan with what the day says of its tasks and derives the lists, sections and raw
 * totals shown for today. Times go through one momentOf, which feeds the tasks, their order and
 * the sections, so all of them are measured against the same day. The values are computed from
 * prep and the clock, so they follow a new plan or day by themselves.
 */
import { computed, reactive, ref } from 'vue'
import { useLabels } from '@/core/i18n/labels'
import { repeatEvery } from '@/core/repeatEvery'
import { useAuthStore } from '@/core/session/auth'
import { parseVenueTime, workingDay } from '@/core/time/parseVenueTime'
import { venueTimeZone } from '@/core/time/venueTime'
import { keepUnchanged } from '@/core/keepUnchanged'
import { venueClockText } from '@/station/stationTexts'
import type { PrepState } from '../usePrep'
import { daySections } from './daySections'
import { dayTask, taskOrder, type DayTask, type MomentOf } from './dayWork'
import { rawTotals } from './rawTotals'

/** Today's plan among all advance work of the day, in the order in which it has to begin. */
export function useToday(prep: PrepState) {
  const labels = useLabels()
  const auth = useAuthStore()
  const zone = computed(() => venueTimeZone(auth.venueTimezone))
  const now = ref(Date.now())
  // What compares a start with now notices that it has passed at the next tick, so up to about a
  // minute later.
  repeatEvery(60_000, () => (now.value = Date.now()))

  // The same few times stand in many rows; only the next day makes other moments of them.
  const day = computed(() => prep.plan?.businessDay || workingDay(now.value, zone.value))
  const momentOf = computed((): MomentOf => {
    const today = day.value
    const known = new Map<string, number | null>()
    return (time) => {
      if (!time) return null
      let moment = known.get(time)
      // Undefined means not yet read, while null is a remembered answer: a text that is no time is
      // parsed once as well.
      if (moment === undefined) {
        moment = parseVenueTime(time, zone.value, today)
        known.set(time, moment)
      }
      return moment
    }
  })

  // Without a day this is an empty map, and tasks keep what the plan says. Ids are made strings
  // here and in the lookup, so 7 and "7" meet.
  const told = computed(
    () => new Map(prep.day?.sections.prep.map((info) => [String(info.id), info])),
  )
  const withDay = (tasks: PrepState['openTasks']) =>
    tasks.map((task) => dayTask(task, told.value.get(String(task.id)), momentOf.value))

  function inOrder(tasks: DayTask[]) {
    // Until the day is known the plan's own order stands.
    if (!prep.day) return tasks
    // Each task's place is worked out once before sorting. An asap task gets -1 and one without
    // times a huge but finite number, so subtracting them works.
    const order = new Map(tasks.map((task) => [task, taskOrder(task, momentOf.value)]))
    return tasks.sort((a, b) => (order.get(a) ?? 0) - (order.get(b) ?? 0))
  }

  // Vue hands a computed its previous value, which keepUnchanged compares with the new list.
  const openTasks = computed((before?: readonly DayTask[]) =>
    keepUnchanged(before, inOrder(withDay(prep.openTasks))),
  )
  const doneTasks = computed((before?: readonly DayTask[]) =>
    keepUnchanged(before, withDay(prep.doneTasks)),
  )

  // Takes the same lists that are returned below, so the counts of the preparations agree with
  // them.
  const sections = computed(() =>
    daySections({ openTasks: openTasks.value, doneTasks: doneTasks.value }, prep.day, {
      labels,
      momentOf: momentOf.value,
      clockOf: (time) => venueClockText(time, zone.value),
    }),
  )

  // Being reactive, it unwraps the refs: today.now and today.zone can be handed to workTexts as
  // plain values.
  return reactive({
    zone,
    /** The screen's clock (ms). */
    now,
    openTasks,
    doneTasks,
    sections,
    rawTotals: computed(() => rawTotals(prep.day?.rawTotals)),
  })
}

export type Today = ReturnType<typeof useToday>
