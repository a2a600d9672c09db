/*
 * Puts shifts, absence reports and offers into short texts in the user's language. The functions
 * keep no state: the record and, where words are needed, the labels are handed in, and a text or a
 * sorted copy comes back. Only freedText decides anything beyond wording, as it also gives a tone
 * and whether a search for a substitute still makes sense.
 */
import { formatIsoDay, formatLocally } from '@/core/i18n/dates'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { reasonLabels, shiftSpanText } from '../scheduleVocabulary'
import { isDeclinedByAll, type AbsenceReport, type Shift, type ShiftOffer } from '../records'

const dayAndMonth = { day: 'numeric', month: 'numeric' } as const

/** "pon., 4.01 08:00–16:00". */
export function shiftText(shift: Shift): string {
  return `${formatIsoDay(shift.day, { weekday: 'short', ...dayAndMonth })} ${shiftSpanText(shift)}`
}

/** What needs somebody first, the latest on top. */
export function sortedAbsences(absences: readonly AbsenceReport[]): AbsenceReport[] {
  // Sorting a copy leaves the readonly input as it was. Unseen minus seen is 0 − 1 = −1, so unseen
  // reports go first; only a 0, for two of the same kind, falls through to the time. Times are
  // parsed, so "Z" and "+00:00" compare as the same instant.
  return absences.toSorted(
    (one, other) =>
      Number(!!one.ackAt) - Number(!!other.ackAt) ||
      Date.parse(other.reportedAt) - Date.parse(one.reportedAt),
  )
}

/** For which days, and why. */
export function absenceText(labels: Labels, { fromDay, toDay, reason }: AbsenceReport): string {
  const days =
    fromDay === toDay
      ? formatIsoDay(fromDay, { weekday: 'short', ...dayAndMonth })
      : `${formatIsoDay(fromDay, dayAndMonth)} – ${formatIsoDay(toDay, dayAndMonth)}`
  return joined(days, labels[reasonLabels[reason]])
}

/** Since when it is known, and to whom. */
export function reportText(labels: Labels, { reportedAt, ackAt, ackByName }: AbsenceReport) {
  // Both later parts depend on ackAt, so a name without a moment adds nothing, and a moment
  // without a name shows "?".
  return joined(
    fillPlaceholders(labels.SCHED_ABS_REPORTED, { t: momentText(reportedAt) }),
    ackAt && fillPlaceholders(labels.SCHED_ABS_ACKED_BY, { n: ackByName ?? '?' }),
    ackAt && momentText(ackAt),
  )
}

function momentText(moment: string): string {
  const parts = { weekday: 'short', hour: '2-digit', minute: '2-digit' } as const
  return formatLocally(new Date(moment), parts) ?? ''
}

/** What has become of a shift that an absence freed. */
export function freedText(
  labels: Labels,
  shift: Shift,
  offer: ShiftOffer | undefined,
  nameOf: (userId: string) => string,
): { text: string; tone: 'success' | 'info' | 'error' | ''; canFind: boolean } {
  // The order of these checks matters: a shift that somebody has taken reads as solved even after
  // it began, and one that has begun can't be searched for even while an offer is open.
  if (shift.userId) {
    const text = fillPlaceholders(labels.ME_RELEASED_TAKEN, { n: nameOf(shift.userId) })
    return { text, tone: 'success', canFind: false }
  }
  if (shift.started) return { text: labels.SCHED_FREED_PAST, tone: '', canFind: false }
  if (!offer) return { text: labels.SCHED_FIND_SUB, tone: 'error', canFind: true }
  // An offer without an answer keeps canFind true as well; only the text and the tone tell it from
  // one that all have declined.
  return isDeclinedByAll(offer)
    ? { text: labels.SCHED_ALL_DECLINED_TITLE, tone: 'error', canFind: true }
    : { text: labels.SCHED_OFFER_PENDING, tone: 'info', canFind: true }
}
