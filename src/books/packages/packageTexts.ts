/*
 * Turns data about packages into what people read: months to offer, password hints, sizes, names
 * and status tags. The functions keep no state; wording comes from the labels that callers pass
 * in, and numbers and months go through the shared formatting.
 */
import { fillText } from '@/core/i18n/fillText'
import { formatMonth } from '@/core/i18n/dates'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import { addDays, deviceDay } from '@/core/time/days'
import type { DataExport, DataExportSettings } from './records'

/** What is offered for the accountant: this month and the eleven before it, as YYYY-MM. */
export function offeredMonths(today = deviceDay()): string[] {
  const months = [today.slice(0, 7)]
  // The day before the 1st lies in the previous month, whatever its length: 2027-01-01 gives
  // 2026-12-31, so 2026-12 follows 2027-01.
  while (months.length < 12) months.push(addDays(`${months.at(-1)}-01`, -1).slice(0, 7))
  return months
}

export function passwordText(
  labels: Labels,
  { passwordKind, passwordHint }: DataExportSettings,
): string {
  const withHint = (text: string) => fillText(text, { '%s': passwordHint ?? '' })
  if (passwordKind === 'nip') return withHint(labels.EXPORT_PASSWORD_NIP_IS)
  if (passwordKind !== 'code') return withHint(labels.EXPORT_PASSWORD_NAME)
  // Without a hint, the code gets a text of its own rather than one with a gap.
  return passwordHint ? withHint(labels.EXPORT_PASSWORD_CODE_IS) : labels.EXPORT_PASSWORD_CODE
}

const megabyte = 1_048_576

export function sizeText(bytes: number): string {
  // The unit is chosen before rounding, so 1,048,575 bytes stay 1 024 kB. Small files are raised
  // to 1 kB: 300 bytes would round to 0.
  return bytes >= megabyte
    ? `${formatNumber(bytes / megabyte, { max: 1 })} MB`
    : `${formatNumber(Math.max(1, Math.round(bytes / 1024)), { max: 0 })} kB`
}

/** What is in a package, and of which time. */
export function packageName(labels: Labels, { kind, period }: DataExport): string {
  const name = kind === 'monthly' ? labels.EXPORT_MONTHLY_TITLE : labels.EXPORT_KIND_ARCHIVE
  return `${name} · ${period ? monthText(period) : labels.EXPORT_PERIOD_ALL}`
}

export function monthText(period: string): string {
  // A period of another shape is shown as it stands.
  return /^\d{4}-\d{2}$/.test(period) ? formatMonth(period) : period
}

export const statusTags: Record<DataExport['status'], { label: LabelKey; look: string }> = {
  queued: { label: 'EXPORT_STATUS_QUEUED', look: 'tag--info' },
  running: { label: 'EXPORT_STATUS_RUNNING', look: 'tag--info' },
  ready: { label: 'EXPORT_STATUS_READY', look: 'tag--success' },
  failed: { label: 'EXPORT_STATUS_FAILED', look: 'tag--error' },
  expired: { label: 'EXPORT_STATUS_EXPIRED', look: '' },
}
