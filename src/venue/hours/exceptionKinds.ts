import type { LabelKey } from '@/core/i18n/labels'
import type { HoursException } from './records'

interface ExceptionKind {
  label: LabelKey
  color?: string
}

/** What can be different on some days, as people choose and see it. */
export const exceptionKinds: Record<HoursException['type'], ExceptionKind> = {
  closed: { label: 'HOURS_TYPE_CLOSED' },
  reserved: { label: 'HOURS_TYPE_RESERVED', color: 'warning' },
  custom: { label: 'HOURS_TYPE_CUSTOM', color: 'info' },
}

/** "2027-12-24 → 2027-12-26", with hyphens that hold each date together. */
export function exceptionDays({ startDate, endDate }: HoursException): string {
  const days = endDate && endDate !== startDate ? `${startDate} → ${endDate}` : startDate
  return days.replaceAll('-', '\u2011')
}
