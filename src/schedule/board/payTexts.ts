import { formatIsoDay } from '@/core/i18n/dates'
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import type { Labels } from '@/core/i18n/labels'
import type { SchedulePay, SchedulePerson } from '../records'
import { hoursText, partOfFullTime } from '../scheduleVocabulary'

/** "38,5 h". */
export function hoursWithUnit(labels: Labels, minutes: number): string {
  return fillPlaceholders(labels.SCHED_H, { h: hoursText(minutes) })
}

/** "38,5 / 40 h", for whoever has hours to reach. */
export function hoursOfTarget(labels: Labels, { minutes, targetMinutes }: SchedulePay): string {
  if (targetMinutes == null) return hoursWithUnit(labels, minutes)
  return `${hoursText(minutes)} / ${hoursWithUnit(labels, targetMinutes)}`
}

/** What else there is to say of a person's hours, a line each. */
export function hoursNotes(labels: Labels, pay: SchedulePay): string[] {
  const hours = (label: string, minutes: number) =>
    minutes ? [fillPlaceholders(label, { h: hoursText(minutes) })] : []
  return [
    ...monthNotes(labels, pay),
    ...hours(labels.SCHED_OT50, pay.ot50),
    ...hours(labels.SCHED_OT100, pay.ot100),
    ...hours(labels.SCHED_EXTRA, pay.extra),
  ]
}

/** A week has no hours to reach where two months meet, or only the whole month has. */
function monthNotes(labels: Labels, { targetMinutes, months }: SchedulePay): string[] {
  if (targetMinutes != null) return []
  return (months ?? []).flatMap(({ from, minutes, targetMinutes: target }) =>
    target == null
      ? []
      : [
          fillPlaceholders(labels.SCHED_MONTH_BG, {
            m: formatIsoDay(from, { month: 'short' }),
            h: hoursText(minutes),
            t: hoursText(target),
          }),
        ],
  )
}

/** On what terms the person works: "etat 3/4", "Zlecenie"; owners only step in. */
export function personLine(labels: Labels, person: SchedulePerson): string {
  const { role, reserve, contract, fte = 1 } = person
  if (role === 'owner') return reserve ? labels.SCHED_RESERVE : labels.ROLE_OWNER
  if (contract === 'uz') return labels.SCHED_CONTRACT_UZ
  if (contract !== 'uop') return labels.SCHED_CONTRACT_B2B
  return `${labels.SCHED_CONTRACT_UOP_SHORT} ${partOfFullTime(fte)}`
}
