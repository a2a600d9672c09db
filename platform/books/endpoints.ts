/*
 * Joins the overhead and package endpoints into one list, overhead first.
 */
import type { Endpoint } from '../server/endpoint.ts'
import { overheadEndpoints } from './overhead.ts'
import { packageEndpoints } from './packages.ts'

export const bookEndpoints: Endpoint[] = [...overheadEndpoints, ...packageEndpoints]
