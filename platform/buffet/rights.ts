import { dutiesOf } from '../../src/buffet/day/duties.ts'
import { staffWho } from '../server/endpoint.ts'

/** Who says how many guests will come and how much is made for them. */
export const planners = staffWho(({ role }) => dutiesOf(role).plans)

/** Who writes down what became of a service's dishes. */
export const closers = staffWho(({ role }) => dutiesOf(role).closes)
