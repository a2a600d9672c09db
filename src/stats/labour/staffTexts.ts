import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import type { LaborReportPerson } from '../records'

const none = '—'

/** "1 h 35 min" */
export function overtimeText(minutes: number | undefined): string {
  // Rounded first: 119.6 minutes are two hours, and not one hour and sixty minutes.
  const whole = Math.round(minutes ?? 0)
  const hours = Math.floor(whole / 60)
  const parts = [hours && `${hours} h`, whole % 60 && `${whole % 60} min`].filter(Boolean)
  return parts.join(' ') || none
}

/** "3× · 25 min" */
export function latenessText({ late }: LaborReportPerson): string {
  return late?.count > 0 ? joined(`${late.count}×`, `${late.minutes} min`) : none
}

/** "L4 2 dni · Urlop 1 dzień" */
export function absenceText(labels: Labels, { absences }: LaborReportPerson): string {
  const kinds = [
    [labels.SCHED_MARK_SICK, absences?.sick],
    [labels.SCHED_MARK_LEAVE, absences?.leave],
    [labels.SCHED_MARK_ABSENT, absences?.absent],
  ] as const
  const texts = kinds.flatMap(([name, days]) =>
    days > 0 ? [`${name} ${formatPlural(labels.DAYS_CNT, { n: days })}`] : [],
  )
  return joined(...texts) || none
}

/** Why somebody's work has no cost; nothing where it has one. */
export function costlessText(labels: Labels, { role, noRate }: LaborReportPerson): string {
  if (role === 'owner') return none
  return noRate ? labels.EMP_NO_RATE : ''
}
