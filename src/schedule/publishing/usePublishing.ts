/*
 * Publishes the shown period, has the server plan it, or clears that plan again. Counts, texts and
 * permissions are all computed from `schedule`, so they follow whenever its state or period
 * changes. Each action runs under its own name in `schedule.act`, sends the period through
 * `schedule.write` and then tells what came of it. Publishing and clearing are asked about first,
 * and lower their question before the work begins.
 */
import { computed, reactive, ref } from 'vue'
import { ApiError } from '@/core/api/errors'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import { unbroken } from '@/core/i18n/joined'
import { useLabels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { hoursWithUnit } from '../board/payTexts'
import { isOpen } from '../board/staffing'
import { daySpanText, periodText } from '../period/schedulePeriod'
import type { ScheduleReplies, ScheduleState } from '../records'
import { tellDone } from '../tellDone'
import type { Schedule } from '../useSchedule'
import { pastPart, publishedNotice } from './publication'

/** The whole period at once: planned by the server, cleared of that again, and shown to the crew. */
export function usePublishing(schedule: Schedule) {
  const labels = useLabels()
  const asksToPublish = ref(false)
  const asksToClear = ref(false)

  const shifts = computed(() => schedule.state?.shifts ?? [])
  // A period that ends today still runs; it is over from the next day on.
  const isOver = computed(() => schedule.period.to < schedule.today)
  const past = computed(() => pastPart(schedule.period, schedule.today))
  // The server's number counts even when it is 0. The shifts are counted here only if it sent
  // none.
  const changed = computed(
    () =>
      schedule.state?.changedSince ??
      shifts.value.filter(({ changedAfterPublish }) => changedAfterPublish).length,
  )
  const openCount = computed(() => shifts.value.filter(isOpen).length)

  /** Shifts of the automatic plan that nobody has published or touched. */
  const clearable = computed(() => schedule.state?.clearable ?? 0)

  // Closed without a state, while reading or writing is under way and when the schedule is
  // read-only. All three actions depend on it, so that none starts on top of another write.
  const canChange = computed(
    () => !!schedule.state && !schedule.readOnly && !schedule.loading && !schedule.writing,
  )
  // A change counts even if it lies on a past day. Otherwise there must be a shift today or later,
  // so an empty period has nothing to publish.
  const hasNews = computed(
    () => changed.value > 0 || shifts.value.some(({ day }) => day >= schedule.today),
  )

  // In a running period only the rest is named: on 2027-01-06, the week of 4 to 10 January reads
  // "6 sty – 10 sty 2027".
  const periodToPublish = computed(() =>
    past.value
      ? daySpanText({ from: schedule.today, to: schedule.period.to }, true)
      : periodText(schedule.period),
  )

  /** What somebody should know before the crew does. */
  const doubts = computed(() => {
    const { warnings = [], pay = [], people = [] } = schedule.state ?? {}
    // Both kinds are added up in minutes, so 90 and 30 appear as two hours. People without
    // overtime are left out.
    const overtime = pay
      .filter(({ ot50, ot100 }) => ot50 + ot100 > 0)
      .map(({ userId, ot50, ot100 }) => {
        const name = people.find((person) => person.userId === userId)?.name ?? '?'
        return unbroken(`${name} ${hoursWithUnit(labels, ot50 + ot100)}`)
      })
    // A count of 0 is falsy and its sentence drops out. With no doubts at all, the result is an
    // empty text.
    return [
      openCount.value && formatPlural(labels.SCHED_PUBLISH_RED_N, { n: openCount.value }),
      warnings.length && formatPlural(labels.SCHED_PUBLISH_WARN_N, { n: warnings.length }),
      overtime.length && `${labels.SCHED_OVERTIME}: ${overtime.join(', ')}.`,
    ]
      .filter(Boolean)
      .join(' ')
  })

  async function publish() {
    asksToPublish.value = false
    await schedule.act('publish', async () => {
      // The whole period is sent, past days included; the reply's `skippedPast` says how many
      // shifts were passed over. The copy keeps the days the same if the board moves on meanwhile.
      const body = { ...schedule.period }
      try {
        // The plain sentence stands until a reply brings a fuller one, so there is something to
        // tell even if none arrives.
        let told = labels.SCHED_PUBLISHED
        const send = async () => {
          const path = '/schedule/publish'
          const reply = await schedule.write<ScheduleReplies['publish']>(path, { body })
          told = publishedNotice(labels, reply)
        }
        await schedule.unlessDone(send, isAllPublished)
        tellDone(told)
      } catch (error) {
        // Only this error is translated: the state is loaded anew, without waiting for it, and a
        // text for the user takes its place with the first error as cause. All others pass on
        // unchanged.
        const isLate = error instanceof ApiError && error.message === 'SCHEDULE_PAST_LOCKED'
        if (!isLate) throw error
        void schedule.load()
        throw new Error('SCHED_PUBLISH_PAST_ALL', { cause: error })
      }
    })
  }

  /** Whoever hasn't said yet how many people the venue needs is asked for that instead. */
  const arrange = (askForPlan: () => void) =>
    schedule.act('auto', async () => {
      const body = { ...schedule.period }
      const reply = await schedule.write<ScheduleReplies['auto']>('/schedule/auto', { body })
      const { auto, demand } = reply
      // The order matters. With no demand and nothing planned there is nothing to report, so the
      // question comes first. A period that had begun is mentioned before open shifts, which are
      // counted only now, after the write.
      if (!demand.length && !reply.clearable) askForPlan()
      else if (auto?.past) tellDone(labels.SCHED_AUTO_PAST)
      else if (!openCount.value) tellDone(labels.SCHED_AUTO_DONE)
      else tellDone(formatPlural(labels.SCHED_AUTO_OPEN, { n: openCount.value }))
    })

  async function clear() {
    asksToClear.value = false
    await schedule.act('clear', async () => {
      const body = { ...schedule.period }
      // The count from before the write serves until a reply replaces it; a reply without a number
      // counts as 0.
      let cleared = clearable.value
      const send = async () => {
        const reply = await schedule.write<ScheduleReplies['clear']>('/schedule/clear', { body })
        cleared = reply.cleared ?? 0
      }
      // Nothing left to clear is the sign that the work is done, whether the number is 0 or
      // absent.
      await schedule.unlessDone(send, (now) => !now.clearable)
      tellDone(formatPlural(labels.SCHED_CLEARED_N, { n: cleared }))
    })
  }

  return reactive({
    asksToPublish,
    asksToClear,
    /** The whole period lies in the past. */
    isOver,
    changed,
    openCount,
    canPublish: computed(() => canChange.value && !isOver.value && hasNews.value),
    canArrange: canChange,
    clearable,
    canClear: computed(() => canChange.value && clearable.value > 0),
    publishText: computed(() =>
      fillPlaceholders(labels.SCHED_PUBLISH_CONFIRM, { p: periodToPublish.value }),
    ),
    pastNote: computed(
      () =>
        past.value &&
        fillPlaceholders(labels.SCHED_PUBLISH_PAST_NOTE, { p: daySpanText(past.value) }),
    ),
    doubts,
    publish,
    arrange,
    clear,
  })
}

export type Publishing = ReturnType<typeof usePublishing>

function isAllPublished({ shifts, today }: ScheduleState): boolean {
  // Past days are passed over because their drafts may stay drafts; counting them would keep such
  // a period unfinished for good. From today on, each shift must be published and unchanged since.
  // No shifts at all counts as published.
  return shifts.every(
    ({ day, published, changedAfterPublish }) => day < today || (published && !changedAfterPublish),
  )
}
