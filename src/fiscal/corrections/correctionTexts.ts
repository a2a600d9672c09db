/*
 * Translates the codes of a receipt correction, its kind and its way of refund, into labels;
 * whatever isn't matched by name gets the last label.
 */
import type { Labels } from '@/core/i18n/labels'
import type { CorrectionEntry } from './records'

export function kindText(kind: CorrectionEntry['kind'], labels: Labels): string {
  if (kind === 'return') return labels.CORRECTION_KIND_RETURN
  if (kind === 'complaint') return labels.CORRECTION_KIND_COMPLAINT
  return labels.CORRECTION_KIND_MISTAKE
}

/** How the guest got the money back. */
export function refundText(method: CorrectionEntry['refundMethod'], labels: Labels): string {
  // "none" has no check of its own and falls through to the last line.
  if (method === 'cash') return labels.CORRECTION_REFUND_CASH
  if (method === 'card') return labels.PAY_CARD
  if (method === 'transfer') return labels.CORRECTION_REFUND_TRANSFER
  return labels.CORRECTION_REFUND_NONE
}
