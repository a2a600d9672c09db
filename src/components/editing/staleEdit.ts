import { ApiError } from '@/core/api/errors'

/** Somebody else saved the record while it was being edited here. */
export interface StaleEdit<Stored = unknown> {
  /** The version under which the record can be saved now. */
  version: number
  /** The record as it is stored. */
  current: Stored
  /** Who saved it, and when; either may be empty. */
  editedBy?: string | null
  editedAt?: string | null
}

/** The details of a refused save, when it was refused for that reason; every other failure is null. */
export function staleEditOf<Stored>(error: unknown): StaleEdit<Stored> | null {
  if (!(error instanceof ApiError)) return null
  if (error.statusCode !== 409 || error.message !== 'STALE_EDIT') return null
  const details = error.data as Partial<StaleEdit<Stored>> | null
  const isUsable = typeof details?.version === 'number' && !!details.current
  return isUsable ? (details as StaleEdit<Stored>) : null
}
