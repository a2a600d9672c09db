import { availabilityEndpoints } from './availability.ts'
import { restockEndpoints } from './restock.ts'
import { writeOffEndpoints } from './writeOffs.ts'

export const stockEndpoints = [...availabilityEndpoints, ...restockEndpoints, ...writeOffEndpoints]
