/*
 * Puts agreed terms into words. The texts about contract, time and age are built as a list without
 * the pay, and the one-line summary adds the rate at its end. Label tables turn stored codes into
 * keys, and the day texts share one numeric format.
 */
import { formatIsoDay } from '@/core/i18n/dates'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import { joined } from '@/core/i18n/joined'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import { partOfFullTime } from '@/schedule/scheduleVocabulary'
import type { EmploymentTerms } from '../records'

export const contractLabels: Record<EmploymentTerms['contract'], LabelKey> = {
  uop: 'SCHED_CONTRACT_UOP',
  uz: 'SCHED_CONTRACT_UZ',
  b2b: 'SCHED_CONTRACT_B2B',
}

export const systemLabels: Record<EmploymentTerms['timeSystem'], LabelKey> = {
  equivalent: 'SCHED_SYS_EQUIV',
  basic: 'SCHED_SYS_BASIC',
}

type WorkingTerms = Pick<EmploymentTerms, 'contract' | 'minor' | 'under16'> &
  Partial<Pick<EmploymentTerms, 'fte' | 'timeSystem' | 'maxWeekHours'>>

/** What was agreed about the time, one thing after the other; what it pays isn't everybody's to know. */
export function workingTermsTexts(labels: Labels, terms: WorkingTerms): string[] {
  // The defaults step in for fields left out, so missing ones read as full time in the basic
  // system.
  const { contract, fte = 1, timeSystem = 'basic', maxWeekHours, minor, under16 } = terms
  // Part time and system are said only under "uop", a weekly limit only under the others. A limit
  // that is null, missing or 0 adds nothing.
  const time =
    contract === 'uop'
      ? [`${labels.SCHED_FTE} ${partOfFullTime(fte)}`, labels[systemLabels[timeSystem]]]
      : maxWeekHours
        ? [`${labels.SCHED_MAX_WEEK}: ${maxWeekHours}`]
        : []
  // The under16 mark counts only together with minor.
  const age = minor ? [under16 ? labels.SCHED_UNDER16 : labels.SCHED_MINOR] : []
  return [labels[contractLabels[contract]], ...time, ...age]
}

/** All that was agreed, in one line. */
export function termsSummary(labels: Labels, terms: Omit<EmploymentTerms, 'validFrom'>): string {
  const { hourlyRate } = terms
  // Compared with null, so a rate of 0 is still written as a rate.
  const rate =
    hourlyRate === null
      ? labels.EMP_NO_RATE
      : fillPlaceholders(labels.SCHED_RATE, { r: formatNumber(hourlyRate, { max: 2 }) })
  return joined(...workingTermsTexts(labels, terms), rate)
}

/** "5.10.2026". */
export function wholeDay(day: string): string {
  return formatIsoDay(day, { day: 'numeric', month: 'numeric', year: 'numeric' })
}

/** "od 5.10.2026". */
export function sinceText(labels: Labels, day: string): string {
  return fillPlaceholders(labels.EMP_SINCE, { d: wholeDay(day) })
}

export function untilText(labels: Labels, day: string): string {
  return fillPlaceholders(labels.EMP_UNTIL, { d: wholeDay(day) })
}
