import { takeoutListEndpoints } from './orders.ts'

export const takeoutEndpoints = [...takeoutListEndpoints]
