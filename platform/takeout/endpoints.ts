import { takeoutBoardEndpoints } from './board.ts'
import { takeoutListEndpoints } from './orders.ts'

export const takeoutEndpoints = [...takeoutListEndpoints, ...takeoutBoardEndpoints]
