/*
 * Finds an entry by strict id equality and refuses with 404 otherwise.
 */
import { Refusal } from './endpoint.ts'

export function findById<Entry extends { id: string }>(
  entries: readonly Entry[],
  id: unknown,
): Entry {
  const entry = entries.find((one) => one.id === id)
  if (!entry) throw new Refusal(404, 'NOT_FOUND')
  return entry
}
