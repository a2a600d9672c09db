import { computed } from 'vue'
import { useRoute } from 'vue-router'
import { useAuthStore } from '@/core/session/auth'

/** Whether the frame's bar stands above the page. Nothing before the first page is known. */
export function useTopBar() {
  const auth = useAuthStore()
  const route = useRoute()
  return computed(
    () => auth.isLoggedIn && route.matched.length > 0 && !route.meta.inlineMenu && !route.meta.bare,
  )
}
