/*
 * Finds a user by address, typed in any letter case, and refuses with 404 when there is none.
 */
import { Refusal } from '../server/endpoint.ts'
import type { User, World } from '../server/world.ts'

export function personAt(world: World, email: string): User {
  const user = world.users.find((one) => one.email === email.toLowerCase())
  if (!user) throw new Refusal(404, 'LOGIN_NO_ACCOUNT')
  return user
}
