import type { VenueRole } from '@/core/session/roles'
import type { OnboardingState } from '../records'
import { doneOf, progress } from '../startList'

const helpers: VenueRole[] = ['manager', 'kitchen', 'bar', 'supply']

/** Who prepares a venue: its owner all of it, others their own part. */
export function preparesVenue(role: VenueRole | null): role is VenueRole {
  return role === 'owner' || helpers.some((one) => one === role)
}

export interface OrbView {
  mode: 'todo' | 'ready' | 'hidden'
  done: number
  total: number
  percent: number
  /** The step to take next. */
  next?: string
}

const nothing: OrbView = { mode: 'hidden', done: 0, total: 0, percent: 0 }

/** How far the preparation is for this person, as it is told on every page. */
export function orbView(
  state: OnboardingState | undefined,
  role: VenueRole,
  path: string,
): OrbView {
  if (!state) return nothing
  const { steps, requiredLeft, nextKey, canOpen, minimumDone, onboardingDone } = state
  // Whoever answers a step's questions is on the way already.
  const isAway = onboardingDone || path.startsWith('/owner/setup')
  const modeOf = (mode: OrbView['mode']) => (isAway ? 'hidden' : mode)

  if (role === 'owner') {
    const { length } = steps.filter(({ required }) => required)
    const mode = minimumDone ? 'hidden' : 'todo'
    return {
      ...progress(length - requiredLeft, length),
      mode: modeOf(canOpen ? 'ready' : mode),
      next: nextKey ?? undefined,
    }
  }
  const own = steps.filter(({ roles }) => roles.includes(role))
  const left = own.filter(({ done }) => !done)
  const next = left.find(({ blockedBy }) => !blockedBy.length) ?? left[0]
  return {
    ...progress(doneOf(own), own.length),
    mode: modeOf(left.length ? 'todo' : 'hidden'),
    next: next?.key,
  }
}
