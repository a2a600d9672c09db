import { runsVenue, type VenueRole } from '../../core/session/roles.ts'
import type { BuffetPlanItem } from './records'

/** What somebody does at the buffet. */
export interface Duties {
  role: VenueRole | null
  /** Decides what is served. */
  manages: boolean
  /** Says how many guests will come and how much is made for them. */
  plans: boolean
  /** Writes down what became of it. */
  closes: boolean
  /** Brings what is laid out as it was bought. */
  carries: boolean
}

export function dutiesOf(role: VenueRole | null): Duties {
  const manages = runsVenue(role)
  return {
    role,
    manages,
    plans: manages || role === 'kitchen' || role === 'bar',
    closes: manages || role === 'kitchen',
    carries: manages || role === 'supply',
  }
}

/** Stations see what they make; whoever serves sees what can be served. */
export function concerns(
  { role, manages, plans }: Duties,
  { handledBy = 'kitchen', released, status }: BuffetPlanItem,
): boolean {
  if (manages) return true
  if (plans) return handledBy === role
  return released && (handledBy === 'buffet' || status === 'done')
}
