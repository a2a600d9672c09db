import { durationText } from '@/core/i18n/durationText'
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import type { FiscalReportCheck } from './records'

type Check = FiscalReportCheck | undefined

/** A shift report is only worth its paper on a longer day (minutes). */
const longDay = 8 * 60

/** Without an answer to the check, the printer itself decides. */
export function canPrintDaily(check: Check): boolean {
  return !check?.open && check?.sales !== false
}

export function canPrintShift(check: Check): boolean {
  return check?.sales !== false && (check?.openMinutesToday ?? Infinity) > longDay
}

/** That the doors are open, and until when. */
export function stillOpenText({ until }: FiscalReportCheck, labels: Labels): string {
  return until
    ? fillText(labels.FISCAL_DAILY_REPORT_OPEN_UNTIL, { '%s': until })
    : labels.FISCAL_DAILY_REPORT_OPEN
}

/** Why there is no daily report now; empty when there can be one. */
export function dailyHint(check: Check, labels: Labels): string {
  if (check?.open) return stillOpenText(check, labels)
  return check?.sales === false ? labels.FISCAL_REPORT_NOTHING_SOLD : ''
}

export function shiftHint(check: Check, labels: Labels): string {
  if (check?.sales === false) return labels.FISCAL_REPORT_NOTHING_SOLD
  if (canPrintShift(check) || check?.openMinutesToday == null) return ''
  const length = durationText(check.openMinutesToday, labels)
  return fillText(labels.PRINTER_REPORT_SHIFT_SHORT_DAY, { '%s': length })
}
