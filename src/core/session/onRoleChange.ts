import { watch } from 'vue'
import { useAuthStore } from './auth'
import type { VenueRole } from './roles'

/** Runs when somebody is given another role in the venue in which they are at work. */
export function onRoleChange(change: (role: VenueRole) => unknown) {
  const auth = useAuthStore()
  watch(
    () => ({ session: [auth.userId, auth.activeVenueId].join(), role: auth.venueRole }),
    (now, before) => {
      const isNew = now.role !== before.role && before.role !== null
      if (isNew && now.role && now.session === before.session) change(now.role)
    },
  )
}
