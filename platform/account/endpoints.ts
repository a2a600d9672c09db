import { browserAccountEndpoints } from './browserAccounts.ts'
import { meEndpoints } from './me.ts'
import { passwordEndpoints } from './passwords.ts'
import { preferenceEndpoints } from './preferences.ts'
import { signInEndpoints } from './signIn.ts'

export const accountEndpoints = [
  ...signInEndpoints,
  ...meEndpoints,
  ...preferenceEndpoints,
  ...browserAccountEndpoints,
  ...passwordEndpoints,
]
