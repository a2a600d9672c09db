import type { VenueRole } from '../../core/session/roles.ts'

/** How far a venue has come on its way to the first guest. The platform decides all of it. */
export interface OnboardingState {
  /** In the order in which they are shown. */
  steps: OnboardingStep[]
  nextKey: string | null
  /** Steps that the opening still waits for. */
  requiredLeft: number
  /** Nothing stands against opening any more; the rest can be done while guests come. */
  minimumDone: boolean
  canOpen: boolean
  /** Guests see the venue. */
  isActive: boolean
  /** The crew has something to practise with. */
  trainingReady: boolean
  /** Nothing is left at all, for good. */
  onboardingDone: boolean
  basicsDone: boolean
}

export interface OnboardingStep {
  key: string
  /** Names a step that the application doesn't know yet. */
  labelKey?: string
  done: boolean
  required: boolean
  /** Whose part it is. */
  roles: VenueRole[]
  /** Steps that have to come first and aren't done yet. */
  blockedBy: string[]
  /** Steps that had better come first and aren't done yet. */
  bestAfter: string[]
  phase?: number
  /** Dishes without a recipe, people invited, tables: what the step counts. */
  count?: number
}

/** What only the owner can say is done; everything else is there to be seen. */
export const markedSteps = ['basics', 'rules', 'channels', 'openers', 'staff'] as const
