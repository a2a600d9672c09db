import { pluCodeEndpoints } from './pluCodes.ts'
import { printerEndpoints } from './printer.ts'

export const fiscalEndpoints = [...pluCodeEndpoints, ...printerEndpoints]
