import type { Endpoint } from '../../server/endpoint.ts'
import { accessEndpoints } from './access.ts'
import { purchaseEndpoints } from './purchases.ts'
import { salesEndpoints } from './sales.ts'

/** Invoices from suppliers and for guests, by way of the state's system. */
export const invoiceEndpoints: Endpoint[] = [
  ...accessEndpoints,
  ...purchaseEndpoints,
  ...salesEndpoints,
]
