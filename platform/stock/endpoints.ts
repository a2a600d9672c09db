import { availabilityEndpoints } from './availability.ts'
import { cardEndpoints } from './cardEditing.ts'
import { placeEndpoints } from './places.ts'
import { restockEndpoints } from './restock.ts'
import { supplierEndpoints } from './suppliers.ts'
import { writeOffEndpoints } from './writeOffs.ts'

export const stockEndpoints = [
  ...availabilityEndpoints,
  ...cardEndpoints,
  ...placeEndpoints,
  ...restockEndpoints,
  ...supplierEndpoints,
  ...writeOffEndpoints,
]
