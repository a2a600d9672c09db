import { computed, onMounted } from 'vue'
import { useRoute } from 'vue-router'
import { afterFirstScreen } from '@/core/boot/firstScreen'
import { useAuthStore } from '@/core/session/auth'
import { openHelp } from './helpPanel'
import './helpButton.css'

/** Nobody's first ticket or table waits for it. */
const screenHelp = () => import('./screenHelp')

/** What every button for help does, however it looks. */
export function useHelpButton() {
  const auth = useAuthStore()
  const route = useRoute()
  onMounted(() =>
    afterFirstScreen(async () => (await screenHelp()).loadHelpContent()).catch(() => undefined),
  )
  return {
    /** Those who are trying the application out look for the help first. */
    loud: computed(() => auth.isTrain || auth.isDemo),
    open: () =>
      screenHelp().then(
        ({ openHelpForRoute }) => openHelpForRoute(route.path),
        () => openHelp(''),
      ),
  }
}
