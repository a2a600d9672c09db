/*
 * Hands the help two sets of callbacks: one decides by role which topics are readable, the other
 * whether a screen can be opened and how to get there.
 */
import { useRouter } from 'vue-router'
import { useAuthStore } from '@/core/session/auth'
import { settingsCatalogue } from './find/settingsCatalogue'
import { navEntriesForRole } from './find/screenCatalogue'
import { configureHelp } from '@/help/guide/helpTopics'
import { registerShowInApp } from '@/help/guide/showInApp'

/** Settles who reads what in the help, and how it leads to the screens it speaks of. */
export function useStaffHelp() {
  const auth = useAuthStore()
  const router = useRouter()

  configureHelp({
    app: 'qesh',
    apps: ['qesh'],
    // A topic without roles is left to platform admins and owners.
    canRead: ({ roles = [] }) =>
      auth.isPlatformAdmin ||
      auth.venueRole === 'owner' ||
      (auth.venueRole !== null && roles.includes(auth.venueRole)),
  })

  registerShowInApp({
    canOpen(screen, key) {
      // Entries may carry a query, so only their path is compared.
      const isOpen = navEntriesForRole(auth.venueRole).some(({ to }) => to.split('?')[0] === screen)
      const { roles } = settingOf(key) ?? {}
      return isOpen && (!roles || (auth.venueRole !== null && roles.includes(auth.venueRole)))
    },
    open(screen, key) {
      // A setting's own address goes before the screen. Its query is kept, and `find` names the
      // place to show.
      const { path, query } = router.resolve(settingOf(key)?.to ?? screen)
      void router.push({ path, query: key ? { ...query, find: key } : query })
    },
  })
}

function settingOf(key?: string) {
  return settingsCatalogue.find((entry) => entry.key === key)
}
