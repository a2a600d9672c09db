import { staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { channelsOf } from './channels.ts'

/** What a new owner does before the first guest comes, in this order. */
const steps = ['channels', 'basics', 'hours', 'menu', 'structure', 'floor', 'staff', 'opener']

const doneStepsOf = stateOf((venue: Venue) => new Set(venue.isNew ? [] : steps))

export const onboardingEndpoints: Endpoint[] = [
  staff('GET', '/venue/onboarding', ({ venue }) => {
    const done = doneStepsOf(venue)
    return {
      onboardingDone: channelsOf(venue).onboardingDone,
      basicsDone: done.has('basics'),
      steps: steps.map((key) => ({ key, done: done.has(key) })),
    }
  }),
]
