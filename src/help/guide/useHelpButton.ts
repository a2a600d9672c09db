import { computed, onMounted } from 'vue'
import { useRoute } from 'vue-router'
import { afterFirstScreen } from '@/core/boot/firstScreen'
import { useAuthStore } from '@/core/session/auth'
import { loadHelpContent } from './helpContent'
import { openHelpForRoute } from './helpPanel'
import './helpButton.css'

/** What every button for help does, however it looks. */
export function useHelpButton() {
  const auth = useAuthStore()
  const route = useRoute()
  onMounted(() => afterFirstScreen(() => loadHelpContent()))
  return {
    /** Those who are trying the application out look for the help first. */
    loud: computed(() => auth.isTrain || auth.isDemo),
    open: () => openHelpForRoute(route.path),
  }
}
