import { onScopeDispose } from 'vue'
import { apiCall } from '@/core/api/client'
import { isNative } from '@/core/api/device'
import { afterFirstScreen } from '@/core/boot/firstScreen'
import { useAuthStore } from '@/core/session/auth'
import { onLogout } from '@/core/session/logout'

/** What is put in order before a session ends. */
export function useSignOutHooks() {
  const auth = useAuthStore()
  const webPush = afterFirstScreen(() => import('@/device/push/useWebPush')).catch(() => undefined)
  onScopeDispose(
    onLogout(() =>
      Promise.all([
        // A courier who is gone must get no more deliveries.
        auth.venueRole === 'courier' && apiCall('/delivery/off', { method: 'POST' }),
        isNative() || webPush.then((push) => push?.useWebPush().unsubscribe(tellServer)),
      ]),
    ),
  )
}

function tellServer(endpoint: string) {
  return apiCall('/schedule/me/push/remove', { method: 'POST', body: { endpoint } })
}
