import { authEndpoints } from './account/auth.ts'
import type { Endpoint } from './server/endpoint.ts'

export const endpoints: Endpoint[] = [...authEndpoints]
