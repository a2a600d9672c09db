/*
 * Checks which setup page, if any, `nextSetupPage` picks for each state of a venue.
 */
import { expect, test } from 'vitest'
import { nextSetupPage } from './useSetupNudge'

const channels = (done: boolean) => [{ key: 'channels', done }]

test.each([
  ['is set up', { onboardingDone: true, basicsDone: false, steps: channels(false) }, undefined],
  ['lacks its channels', { basicsDone: true, steps: channels(false) }, '/owner/setup-channels'],
  ['lacks its basics', { basicsDone: false, steps: channels(true) }, '/owner/setup'],
  ['never had that step', { basicsDone: false, steps: [] }, '/owner/setup'],
  ['lacks only what can wait', { basicsDone: true, steps: channels(true) }, undefined],
])('a venue that %s', (_venue, state, page) => {
  // `state` is spread last, so the first row's `onboardingDone: true` replaces the default and
  // wins over its unfinished steps.
  expect(nextSetupPage({ onboardingDone: false, ...state })).toBe(page)
})
