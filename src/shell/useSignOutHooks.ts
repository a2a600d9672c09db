import { onScopeDispose } from 'vue'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { onLogout } from '@/core/session/logout'

/** What is put in order before a session ends. */
export function useSignOutHooks() {
  const auth = useAuthStore()
  onScopeDispose(
    onLogout(() => {
      // A courier who is gone must get no more deliveries.
      if (auth.venueRole === 'courier') return apiCall('/delivery/off', { method: 'POST' })
      return undefined
    }),
  )
}
