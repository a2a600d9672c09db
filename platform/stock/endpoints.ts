import { pendingCardEndpoints } from './pendingCards.ts'
import { restockEndpoints } from './restock.ts'

export const stockEndpoints = [...restockEndpoints, ...pendingCardEndpoints]
