/*
 * Joins the endpoint lists of the courier area into one, which the platform's list takes in as a
 * whole.
 */
import { dutyEndpoints } from './duty.ts'
import { overviewEndpoints } from './overview.ts'
import { positionEndpoints } from './positions.ts'
import { queueEndpoints } from './queue.ts'
import { deliveryStepEndpoints } from './steps.ts'

export const courierEndpoints = [
  ...dutyEndpoints,
  ...overviewEndpoints,
  ...positionEndpoints,
  ...queueEndpoints,
  ...deliveryStepEndpoints,
]
