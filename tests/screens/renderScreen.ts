import { createPinia, setActivePinia } from 'pinia'
import { beforeEach } from 'vitest'
import type { Component } from 'vue'
import { render } from 'vitest-browser-vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { replaceOnTap } from '@/core/boot/replaceOnTap'
import { bump } from '@/core/motion/bump'
import { returnFromDialogs } from '@/core/motion/dialogOpeners'
import { silenceLeavingOverlays } from '@/core/motion/leavingOverlays'
import { dimStackedDialogs } from '@/core/motion/stackedDialogs'
import ownerLabels from '@/core/i18n/polish/owner.json'
import { requestsSince } from '@/core/api/requestTracking'
import { useTranslationsStore } from '@/core/i18n/translations'
import { uiKit } from '@/core/look/uiKit'
import { useAuthStore } from '@/core/session/auth'
import { login } from '@/core/session/calls'
import type { VenueRole } from '@/core/session/roles'

interface ScreenOptions {
  /** Who is signed in; nobody without it. */
  as?: VenueRole
  props?: Record<string, unknown>
  /** Where the screen stands. Any address is accepted. */
  path?: string
}

const pinia = createPinia()
setActivePinia(pinia)
// Counted texts take their forms from the session's language.
useAuthStore().language = 'pl'
dimStackedDialogs()
silenceLeavingOverlays()
returnFromDialogs()
replaceOnTap()

// What the screen before is still asking for would take the trouble that is meant for the next one.
beforeEach(async () => {
  const latest = performance.now() + 5000
  do await new Promise((resolve) => setTimeout(resolve))
  while (requestsSince(0) && performance.now() < latest)
})

export async function signInAs(role: VenueRole) {
  const auth = useAuthStore()
  const { user, activeVenueId, venueRole } = await login(`${role}@demo.pl`, 'morenta1')
  auth.setLoggedIn(user.id)
  auth.setActiveVenue(activeVenueId, venueRole)
  await auth.hydrateActiveVenue()
  // Around the screen, the frame would fetch them.
  if (role === 'owner') useTranslationsStore().registerOwnerFallback(ownerLabels)
}

/** Shows a component as it stands in the application: control kit, stores, router, a session. */
export async function renderScreen(
  component: Component,
  { as, props = {}, path = '/' }: ScreenOptions = {},
) {
  if (as) await signInAs(as)
  const anyPage = { path: '/:path(.*)*', component: { render: () => null } }
  const router = createRouter({ history: createMemoryHistory(), routes: [anyPage] })
  await router.push(path)
  // Stand-ins for transitions put an element around every dialog, and its styles miss it.
  const stubs = { transition: false, 'transition-group': false }
  const plugins = [pinia, uiKit, router]
  const screen = await render(component, {
    props,
    global: { plugins, stubs, directives: { bump } },
  })
  return Object.assign(screen, { router })
}
