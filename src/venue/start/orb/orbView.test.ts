/*
 * Checks what the orb shows for a role on a path, with each outcome put into one line of mode,
 * count and next step. The rows change a venue that has begun: one of two required steps is done,
 * and two more belong to the kitchen.
 */
import { expect, test } from 'vitest'
import type { VenueRole } from '@/core/session/roles'
import type { OnboardingState } from '../records'
import { orbView } from './orbView'

const own = { roles: ['kitchen' as VenueRole], required: false, bestAfter: [] }
const required = { ...own, roles: ['owner' as VenueRole], required: true, blockedBy: [] }
const begun: OnboardingState = {
  steps: [
    { ...required, key: 'basics', done: true },
    { ...required, key: 'menu', done: false },
    { ...own, key: 'stock', done: false, blockedBy: ['menu'] },
    { ...own, key: 'routing', done: false, blockedBy: [] },
  ],
  nextKey: 'menu',
  requiredLeft: 1,
  minimumDone: false,
  canOpen: false,
  isActive: false,
  trainingReady: false,
  onboardingDone: false,
  basicsDone: true,
}
/**
 * The owner's count comes from requiredLeft and not from the done marks, so 0 left gives 2/2
 * although menu is still marked undone; nextKey stays menu as well.
 */
const minimum = { minimumDone: true, requiredLeft: 0 }

// The cook's first undone step, stock, waits for menu, so routing is next. A manager has no step
// here, which gives 0/0 and no next key, printed as undefined.
test.each<[string, VenueRole, Partial<OnboardingState>, string, string]>([
  ['an owner with a step left', 'owner', {}, '/owner', 'todo 1/2 menu'],
  ['an owner who may open', 'owner', { ...minimum, canOpen: true }, '/owner', 'ready 2/2 menu'],
  ['an owner who has opened', 'owner', { ...minimum, isActive: true }, '/owner', 'hidden 2/2 menu'],
  ['an owner within a step', 'owner', {}, '/owner/setup-hours', 'hidden 1/2 menu'],
  ['a cook, past what is held up', 'kitchen', {}, '/kitchen', 'todo 0/2 routing'],
  ['a cook of a finished venue', 'kitchen', { onboardingDone: true }, '/', 'hidden 0/2 routing'],
  ['a manager without a part', 'manager', {}, '/', 'hidden 0/0 undefined'],
])('%s', (_who, role, change, path, shown) => {
  const { mode, done, total, next } = orbView({ ...begun, ...change }, role, path)
  expect(`${mode} ${done}/${total} ${next}`).toBe(shown)
})
