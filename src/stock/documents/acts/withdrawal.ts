/*
 * Decides who may take a purchase document back, and words the failure when that can't be done.
 * Document saving shows its failures with the same text, since booking a corrected form may first
 * have to withdraw an earlier copy.
 */
import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import type { Labels } from '@/core/i18n/labels'
import { runsVenue, type VenueRole } from '@/core/session/roles'
import { stockQuantityText } from '../../unitLabels'
import type { PurchaseDocument } from '../records'

interface ConsumedEntry {
  name: string
  used: number
  unit: string
}

/** Its author may take a document back, and whoever runs the venue. */
export function mayWithdraw(
  { withdrawnAt, createdByUserId }: PurchaseDocument,
  person: { userId: string | null; venueRole: VenueRole | null },
): boolean {
  // Once withdrawn, a document can't be withdrawn again, not even by whoever runs the venue.
  return !withdrawnAt && (runsVenue(person.venueRole) || createdByUserId === person.userId)
}

/** Names the goods that are used up already. */
export function withdrawalErrorText(labels: Labels, error: unknown): string {
  if (!(error instanceof ApiError) || error.message !== 'INTAKE_BATCH_USED') {
    return errorText(labels, error)
  }
  // Without data or a list only the label is left, and trim drops the space after it.
  const { consumed = [] } = (error.data ?? {}) as { consumed?: ConsumedEntry[] }
  const goods = consumed.map(
    ({ name, used, unit }) => `${name} (${stockQuantityText(labels, used, unit)})`,
  )
  return `${labels.INTAKE_BATCH_USED} ${goods.join(', ')}`.trim()
}
