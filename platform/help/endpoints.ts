/*
 * Joins the assistant's and the support line's endpoints in one list.
 */
import { assistantEndpoints } from './assistant.ts'
import { supportLineEndpoints } from './supportLine.ts'

export const supportEndpoints = [...assistantEndpoints, ...supportLineEndpoints]
