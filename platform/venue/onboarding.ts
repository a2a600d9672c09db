import type { OnboardingState } from '../../src/home/owner/records.ts'
import { allItems } from '../menu/menu.ts'
import { choiceOf } from '../server/inputs.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { changeChannels, channelsOf } from './channels.ts'
import { openingHoursOf } from './openingHours.ts'

/** What a new owner does before the first guest comes, in this order. */
const steps = ['channels', 'basics', 'hours', 'menu', 'structure', 'floor', 'staff', 'opener']

const doneStepsOf = stateOf((venue: Venue) => new Set(venue.isNew ? [] : steps))

/** The owner still has these steps to take. */
export function reopenSetup(venue: Venue, missing: readonly string[]) {
  const keys = missing.map((key) => choiceOf(key, steps))
  for (const key of keys) doneStepsOf(venue).delete(key)
  changeChannels(venue, { onboardingDone: false })
}

export const onboardingEndpoints: Endpoint[] = [
  staff('GET', '/venue/onboarding', ({ venue }): OnboardingState => {
    const done = new Set(doneStepsOf(venue))
    // Nobody has to say that there is a menu, or a week: they are there to be seen.
    if (venue.isNew && allItems(venue).length) done.add('menu')
    if (venue.isNew && openingHoursOf(venue).weekly.length) done.add('hours')
    return {
      onboardingDone: channelsOf(venue).onboardingDone,
      basicsDone: done.has('basics'),
      steps: steps.map((key) => ({ key, done: done.has(key) })),
    }
  }),
]
