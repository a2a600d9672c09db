import type { StatsTargets } from '../../src/stats/records.ts'
import type { Endpoint } from '../server/endpoint.ts'
import { numberOf } from '../server/inputs.ts'
import { readFields } from '../server/readFields.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { owners } from '../venue/rights.ts'

/** The owner's limits. What comes in above the last one after a stocktake is told at once. */
export const targetsOf = stateOf((_venue: Venue): StatsTargets => ({
  foodCostTarget: null,
  laborTarget: null,
  primeCostTarget: null,
  varianceThreshold: null,
}))

/** Nobody wants a limit of nothing: 0 takes it away, too. */
function limitOf(value: unknown): number | null {
  return (value === null ? null : numberOf(value, 0, 100)) || null
}

export const targetEndpoints: Endpoint[] = [
  owners('GET', '/stats/targets', ({ venue }) => targetsOf(venue)),

  owners('PATCH', '/stats/targets', ({ venue, body }) =>
    Object.assign(
      targetsOf(venue),
      readFields<StatsTargets>(body, {
        foodCostTarget: limitOf,
        laborTarget: limitOf,
        primeCostTarget: limitOf,
        varianceThreshold: limitOf,
      }),
    ),
  ),
]
