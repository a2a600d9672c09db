/*
 * Works out two kinds of message about a day's plan: reminders that it is unsent or has no guest
 * count, and notes that guests or hour have changed. Calls with optional fields are first brought
 * into a fixed shape by calledReminder and calledNote. openReminders and openNotes then put what
 * the services themselves show in front and drop calls that this already covers. The remaining
 * functions turn the results into text.
 */
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { timeOfDayText } from '@/core/time/venueTime'
import type { BuffetDayPlan } from '../records'

/** A plan that can't go to the stations, or hasn't, while its service draws near. */
export interface PlanReminder {
  key: string
  serviceId: string
  name: string
  startTime: string
  reason: 'not_released' | 'no_covers'
}

/** What the server calls after whoever plans. */
export interface ReminderCall {
  serviceId?: string
  name?: string
  startTime?: string
  reason?: string
}

/** Other guests or another hour, after the plan was sent. */
export interface ReplanNote {
  key: string
  serviceId: string
  name: string
  from: number | null
  to: number | null
  time: string
  timeChanged: boolean
}

export interface ReplanCall {
  serviceId?: string
  name?: string
  guestsFrom?: number | string | null
  guestsTo?: number | string | null
  timeChanged?: boolean
  time?: string | null
}

type Names = ReadonlyMap<string, string>

export function calledReminder(call: ReminderCall): PlanReminder {
  const { serviceId = '', name = '', startTime = '' } = call
  // Any other reason, or none at all, is treated as missing covers. A call without a service and
  // reason gets the key '-|no_covers'.
  const reason = call.reason === 'not_released' ? 'not_released' : 'no_covers'
  return { key: `${serviceId || '-'}|${reason}`, serviceId, name, startTime, reason }
}

/** What the day itself shows to be missing, then what was called out and still holds. */
export function openReminders(
  services: readonly BuffetDayPlan[],
  called: readonly PlanReminder[],
  names: Names,
): PlanReminder[] {
  // Drafts alone aren't enough: the service must be on and its plan already marked as reminded.
  const unsent = services
    .filter(({ state, plan }) => state === 'on' && plan.remindedAt && plan.drafts > 0)
    .map(({ id: serviceId, startTime }) => {
      const name = names.get(serviceId) ?? ''
      // Going through calledReminder gives these the same key format as the calls, and the
      // comparison in `holds` depends on it.
      return calledReminder({ serviceId, name, startTime, reason: 'not_released' })
    })
  const holds = ({ key, serviceId, reason }: PlanReminder) => {
    if (unsent.some((one) => one.key === key)) return false
    const service = services.find(({ id }) => id === serviceId)
    // A call about a service that isn't in the list can't be checked against anything, so it
    // stays.
    if (!service) return true
    // The call lapses as soon as its cause is gone: no drafts left, or covers above 0.
    return reason === 'not_released' ? service.plan.drafts > 0 : !(service.covers.effective > 0)
  }
  return [...unsent, ...called.filter(holds)]
}

export function reminderText(
  labels: Labels,
  { serviceId, name: calledName, startTime, reason }: PlanReminder,
  services: readonly BuffetDayPlan[],
  names: Names,
): string {
  const name = names.get(serviceId) || calledName
  if (reason === 'no_covers') {
    return name
      ? fillText(labels.BUFFET_PLAN_REMINDER, { '%s': name })
      : labels.BUFFET_PLAN_REMINDER_ANY
  }
  if (!name) return labels.BUFFET_PLAN_REMINDER_UNSENT_ANY
  // The hour from the reminder goes first; the service's own fills in where that is empty.
  const time = startTime || services.find(({ id }) => id === serviceId)?.startTime
  return fillText(labels.BUFFET_PLAN_REMINDER_UNSENT, { '%s': name, '%t': timeOfDayText(time) })
}

/**
 * Null is kept apart because Number(null) would be 0 and pass for a real count. Text is converted,
 * so '80' and 80 compare as equal.
 */
const countOf = (guests: number | string | null | undefined) =>
  guests === null || guests === undefined ? null : Number(guests)

/** Nothing where neither the guests nor the hour are others. */
export function calledNote(call: ReplanCall | null): ReplanNote | undefined {
  const { serviceId = '', name = '', time, timeChanged = false } = call ?? {}
  const from = countOf(call?.guestsFrom)
  const to = countOf(call?.guestsTo)
  const note = { serviceId, name, from, to, time: time ?? '', timeChanged }
  // The key depends on the service, or else the name, and not on the figures, so a later call
  // about the same service gets the same key.
  return guestsChanged(note) || timeChanged
    ? { ...note, key: `${serviceId || name || '-'}|live` }
    : undefined
}

const guestsChanged = ({ from, to }: Pick<ReplanNote, 'from' | 'to'>) =>
  from !== null && to !== null && from !== to

/** Those that the day itself bears, then those called out about anything else. */
export function openNotes(
  services: readonly BuffetDayPlan[],
  called: readonly ReplanNote[],
  names: Names,
  zone: string,
): ReplanNote[] {
  const borne = services.flatMap(({ id: serviceId, plan: { changeNote } }): ReplanNote[] => {
    if (!changeNote) return []
    const { guestsFrom, guestsTo, timeFrom, timeTo, at } = changeNote
    const note = {
      key: `${serviceId}|${at || 'note'}`,
      serviceId,
      name: names.get(serviceId) ?? '',
      from: countOf(guestsFrom),
      to: countOf(guestsTo),
      time: timeOfDayText(timeTo, zone),
      timeChanged: !!timeTo && timeTo !== timeFrom,
    }
    // A change note that alters neither the guests nor the hour is dropped. A count that is
    // missing on one side is no change.
    return guestsChanged(note) || note.timeChanged ? [note] : []
  })
  // A call that names no service stays; one whose service already bears a note gives way to it.
  // Where no note is borne, `every` is true for the empty list and all calls stay.
  const isNews = ({ serviceId }: ReplanNote) =>
    !serviceId || borne.every((note) => note.serviceId !== serviceId)
  return [...borne, ...called.filter(isNews)]
}

/** "Przeliczono: 60 → 80 gości", "nowa godzina: 19:00" */
export function noteMarks(labels: Labels, note: ReplanNote): string[] {
  const { from, to, time, timeChanged } = note
  const marks = []
  if (guestsChanged(note)) {
    // The old count goes in first as plain text, then the new one picks the plural form: for 60 →
    // 80 that is the form for 80.
    const text = fillText(labels.EVENT_REPLANNED_CNT, { '%a': String(from) })
    marks.push(formatPlural(text, { n: to ?? 0 }))
  }
  // A changed hour without a time leaves no mark, so the list can be empty even for a note.
  if (timeChanged && time) {
    marks.push(fillText(labels.EVENT_RETIMED_CHIP, { '%t': timeOfDayText(time) }))
  }
  return marks
}
