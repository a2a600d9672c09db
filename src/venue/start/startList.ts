import { groupBy } from '@/core/groupBy'
import type { VenueRole } from '@/core/session/roles'
import type { OnboardingState, OnboardingStep } from './records'

/** What the list shows to whom, and how much of it is done. */
export function startList<Step extends OnboardingStep>(
  steps: readonly Step[],
  { requiredLeft = 0, isActive }: Partial<OnboardingState>,
  onlyRole?: VenueRole,
) {
  if (onlyRole) return counted(steps.filter(({ roles }) => roles.includes(onlyRole)))
  // Until the opening, only what it waits for is in the way.
  if (isActive !== false) return counted(steps)
  const shown = steps.filter(({ required }) => required)
  const later = steps.filter(({ required }) => !required)
  return { shown, later, ...progress(shown.length - requiredLeft, shown.length) }
}

function counted<Step extends OnboardingStep>(shown: readonly Step[]) {
  return { shown, later: [], ...progress(doneOf(shown), shown.length) }
}

export function progress(done: number, total: number) {
  const percent = total ? Math.round((done / total) * 100) : 0
  return { done, total, percent, allDone: total > 0 && done === total }
}

export function doneOf(steps: readonly Pick<OnboardingStep, 'done'>[]): number {
  return steps.filter(({ done }) => done).length
}

/** The steps by phase, each phase where its first step stands. */
export function phasesOf<Step extends OnboardingStep>(steps: readonly Step[]) {
  return [...groupBy(steps, ({ phase = 0 }) => phase)].map(([phase, rows]) => ({
    phase,
    rows,
    ...progress(doneOf(rows), rows.length),
  }))
}
