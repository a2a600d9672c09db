import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import type { Labels } from '@/core/i18n/labels'
import type { MyRequest } from '../records'

/** Nobody has decided yet, so that it can still be taken back. */
export function isRunning({ status }: Pick<MyRequest, 'status'>): boolean {
  return status === 'open' || status === 'pending'
}

/** How far a wish to give a shift away or to swap it has come. */
export function requestStatus(
  labels: Labels,
  { status, askedNames, takenByName = '', decidedByName }: MyRequest,
): { text: string; tone: string } {
  switch (status) {
    case 'open':
      return { text: fillPlaceholders(labels.ME_REQ_OPEN, { n: askedNames.join(', ') }), tone: '' }
    case 'pending':
      return { text: fillPlaceholders(labels.ME_REQ_PENDING, { m: takenByName }), tone: '' }
    case 'taken':
      return {
        text: decidedByName
          ? fillPlaceholders(labels.ME_REQ_APPROVED, { n: decidedByName })
          : labels.ME_REQ_APPROVED_AUTO,
        tone: 'text-success',
      }
    default:
      return { text: labels.ME_REQ_REJECTED, tone: 'text-error' }
  }
}
