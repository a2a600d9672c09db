import { Refusal } from './endpoint.ts'
import type { User } from './world.ts'

/** Who changed a record last: told to whoever comes too late. */
export interface Edit {
  by: string
  at: string
}

interface Versioned {
  editVersion: number
  edited?: Edit
}

/** The record's next version, with whose it is. */
export function nextEdit({ editVersion }: Versioned, { firstName }: User): Required<Versioned> {
  return {
    editVersion: editVersion + 1,
    edited: { by: firstName, at: new Date().toISOString() },
  }
}

/**
 * Refuses a change of what somebody else has changed since it was read. Changes of one field carry
 * no version and always pass.
 */
export function checkVersion(
  sent: unknown,
  { editVersion, edited }: Versioned,
  current: () => unknown,
) {
  if (sent === undefined || sent === editVersion) return
  throw new Refusal(409, 'STALE_EDIT', {
    version: editVersion,
    current: current(),
    editedBy: edited?.by,
    editedAt: edited?.at,
  })
}
