/*
 * Gives the words and icons for what a board cell tells of a day that went by, and the titles of
 * shifts. factWords holds label keys, and the functions look the texts up in the labels they are
 * given.
 */
import { mdiCheck, mdiClockAlertOutline, mdiHelp, mdiPlus } from '@mdi/js'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import type { ScheduleFact, Shift } from '../records'
import { shiftSkillsText, shiftSpanText } from '../scheduleVocabulary'

interface FactWord {
  label: LabelKey
  icon: string
  tone: string
}

/** How a past day went. Who wasn't there has a mark of that. */
export const factWords: Record<Exclude<ScheduleFact['status'], 'absent'>, FactWord> = {
  ok: { label: 'WD_SUM_OK', icon: mdiCheck, tone: 'success' },
  diff: { label: 'SCHED_FACT_DIFF', icon: mdiClockAlertOutline, tone: 'warning' },
  assumed: { label: 'SCHED_FACT_ASSUMED', icon: mdiHelp, tone: 'muted' },
  extra: { label: 'WD_OFF_SCHEDULE', icon: mdiPlus, tone: 'info' },
}

/** "Inne godziny niż w planie · naprawdę: 16:20–23:10". */
export function factText(labels: Labels, { status, start, end }: ScheduleFact): string {
  // Has to come first: factWords has no entry for 'absent', and the types allow the lookup only
  // once it is ruled out.
  if (status === 'absent') return ''
  const text = labels[factWords[status].label]
  // Compared with null, since a start or end of 0 is midnight and a real time.
  if (start == null || end == null) return text
  return `${text} · ${fillPlaceholders(labels.SCHED_FACT_WAS, { h: shiftSpanText({ start, end }) })}`
}

/** "Kuchnia + Bar 08:00–16:00 · wcześniej: Kasia". */
export function shiftTitle(labels: Labels, shift: Shift): string {
  const text = `${shiftSkillsText(shift, labels)} ${shiftSpanText(shift)}`
  return shift.formerName ? `${text} · ${formerText(labels, shift)}` : text
}

/**
 * Expects a shift with a former name; shiftTitle checks that before it calls.
 */
export function formerText(labels: Labels, { formerName }: Shift): string {
  return fillPlaceholders(labels.SCHED_FORMER, { n: formerName })
}
