/*
 * Gives the staff list its words: a name for each person, and fixed tables from status or act to
 * label key, with the tag class for a status.
 */
import type { LabelKey } from '@/core/i18n/labels'
import type { StaffMember, StaffStatus } from '../records'
import type { StaffAct } from './staffRights'

/** Whoever hasn't said their name yet goes by the one on the invitation, or by the address. */
export function staffName({ firstName, inviteName, email }: StaffMember): string {
  // An empty first or invitation name is passed over just as a null one is.
  return firstName || inviteName || email
}

export const statusWords: Record<StaffStatus, { label: LabelKey; tone: string }> = {
  active: { label: 'STATUS_ACTIVE', tone: 'tag--success' },
  pending: { label: 'STATUS_PENDING', tone: 'tag--warning' },
  blocked: { label: 'STATUS_BLOCKED', tone: 'tag--error' },
  training: { label: 'TRAIN_ONLY', tone: 'tag--info' },
}

export const actLabels: Record<StaffAct, LabelKey> = {
  card: 'EMP_CARD_TITLE',
  locate: 'LOCATE_BTN',
  logout: 'STAFF_LOGOUT_ALL',
  password: 'STAFF_SET_PASS',
  founder: 'FOUNDER_TRANSFER',
  block: 'BLOCK',
  unblock: 'UNBLOCK',
  remove: 'REMOVE',
}
