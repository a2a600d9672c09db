/*
 * Joins the endpoints for listing, handling and entering takeout orders into one array.
 */
import { takeoutBoardEndpoints } from './board.ts'
import { counterEndpoints } from './counter.ts'
import { takeoutListEndpoints } from './orders.ts'

export const takeoutEndpoints = [
  ...takeoutListEndpoints,
  ...takeoutBoardEndpoints,
  ...counterEndpoints,
]
