import type { Endpoint } from '../server/endpoint.ts'
import { overheadEndpoints } from './overhead.ts'

export const bookEndpoints: Endpoint[] = [...overheadEndpoints]
