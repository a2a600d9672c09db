import type { VenueRole } from '@/core/session/roles'
import type { StaffMember } from '../records'

/** Who looks at the list. */
export interface Viewer {
  userId: string | null
  role: VenueRole | null
  isFounder: boolean
}

/** What can be done about a person, beside what their row shows at once. */
const staffActs = [
  'card',
  'locate',
  'logout',
  'password',
  'founder',
  'block',
  'unblock',
  'remove',
] as const
export type StaffAct = (typeof staffActs)[number]

/** By the account's id, or by the membership's while there is no account. */
export function rowId({ userId, membershipId }: StaffMember): string {
  return userId ?? membershipId
}

export function isViewer({ userId }: StaffMember, viewer: Viewer): boolean {
  return !!userId && userId === viewer.userId
}

export function actsFor(person: StaffMember, viewer: Viewer): StaffAct[] {
  const { userId, role, status } = person
  const isOther = !isViewer(person, viewer)
  const isActive = status === 'active' && !!userId
  const isOwner = role === 'owner'
  const may: Record<StaffAct, boolean> = {
    card: !isOwner,
    locate: isActive,
    logout: isActive && isOther,
    password: isActive && isOther && (!isOwner || viewer.role === 'owner'),
    founder: isActive && isOther && isOwner && viewer.isFounder,
    block: isActive && isOther,
    unblock: status === 'blocked' && isOther,
    remove: isOther,
  }
  return staffActs.filter((act) => may[act])
}

interface Switch {
  on: boolean
  fixed: boolean
}

/** Some may by their role, whatever anybody has set. */
export function buysAnytime({ role, buysAnytime: isAllowed }: StaffMember): Switch {
  const always = role === 'owner' || role === 'supply'
  return { on: always || isAllowed, fixed: always || role === 'courier' }
}

export function opensVenue({ role, canOpenVenue }: StaffMember): Switch {
  return { on: canOpenVenue, fixed: role === 'owner' }
}

export function trainsOnly(person: StaffMember, viewer: Viewer): Switch {
  const { isPrimary, status, role, trainingOnly } = person
  const fixed = isPrimary || isViewer(person, viewer) || status === 'blocked' || role === 'courier'
  return { on: trainingOnly, fixed }
}
