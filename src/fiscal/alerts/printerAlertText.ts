/*
 * Picks a label by the alert's kind and fills its placeholders with the alert's figures. Memory
 * goes through memoryText first, which chooses between GB and MB, so the label itself needs no
 * unit.
 */
import { formatDay } from '@/core/i18n/dates'
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { formatQuantity } from '@/core/i18n/numbers'
import type { PrinterHealthAlert } from '../records'

/** What the printer needs, in a sentence; nothing for what this version doesn't know. */
export function printerAlertText(alert: PrinterHealthAlert, labels: Labels): string {
  switch (alert.kind) {
    case 'memory':
      return fillText(labels.PRINTER_ALERT_MEMORY, { '%s': memoryText(alert.freeKb) })
    case 'reports':
    case 'ram': {
      const text = alert.kind === 'ram' ? labels.PRINTER_ALERT_RAM : labels.PRINTER_ALERT_REPORTS
      return fillText(text, { '%n': String(alert.done), '%max': String(alert.limit) })
    }
    case 'inspection': {
      const { PRINTER_ALERT_INSPECTION: due, PRINTER_ALERT_INSPECTION_LATE: late } = labels
      // Only days below 0 count as late; on the day itself, at 0, the inspection is still due.
      return fillText(alert.days < 0 ? late : due, { '%s': formatDay(alert.date) })
    }
    default:
      return ''
  }
}

/**
 * Units are decimal: 1_500_000 is formatted as 1.5 GB, while 250_000 stays below the limit and
 * becomes 250 MB.
 */
export function memoryText(kilobytes: number): string {
  return kilobytes >= 1_000_000
    ? formatQuantity(kilobytes / 1_000_000, 'GB', { max: 1 })
    : formatQuantity(kilobytes / 1000, 'MB', { max: 1 })
}
