import type { Simulation } from './server/simulation.ts'
import { troubles } from './server/troubles.ts'

export const simulations: Simulation[] = [...troubles]
