/*
 * Reads and saves a person's phone and emergency contact. The phone stands on the user itself, the
 * emergency contact in state kept beside it, blank until saved.
 */
import type { StaffContact } from '../../src/schedule/records.ts'
import { account, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type User } from '../server/world.ts'

const emergencyOf = stateOf((_user: User) => ({ emergencyName: '', emergencyPhone: '' }))

/** How to reach somebody, and whom to call when something has happened to them. */
export function contactOf(user: User): StaffContact {
  return { phone: user.phone ?? '', ...emergencyOf(user) }
}

const trimmed = (text: unknown) => (typeof text === 'string' ? text.trim() : '')

export const contactEndpoints: Endpoint[] = [
  account<Partial<StaffContact>>('POST', '/auth/contact', ({ user, body }) => {
    // The three fields are saved as a whole: one that is left out is cleared. An empty phone is
    // stored as null, which contactOf turns back into an empty text.
    const { phone, emergencyName, emergencyPhone } = body
    user.phone = trimmed(phone) || null
    Object.assign(emergencyOf(user), {
      emergencyName: trimmed(emergencyName),
      emergencyPhone: trimmed(emergencyPhone),
    })
  }),
]
