import { availabilityEndpoints } from './availability.ts'
import { cardEndpoints } from './cardEditing.ts'
import { placeEndpoints } from './places.ts'
import { restockEndpoints } from './restock.ts'
import { shoppingEndpoints } from './shopping.ts'
import { supplierEndpoints } from './suppliers.ts'
import { transferEndpoints } from './transfers.ts'
import { writeOffEndpoints } from './writeOffs.ts'

export const stockEndpoints = [
  ...availabilityEndpoints,
  ...cardEndpoints,
  ...placeEndpoints,
  ...restockEndpoints,
  ...shoppingEndpoints,
  ...supplierEndpoints,
  ...transferEndpoints,
  ...writeOffEndpoints,
]
