import type { NavigationGuardWithThis, RouteLocationNormalized, Router } from 'vue-router'
import { useAuthStore } from './auth'
import type { VenueRole } from './roles'

declare module 'vue-router' {
  interface RouteMeta {
    /** Only for people who are signed in. */
    requiresAuth?: boolean
    /** Only for people with one of these roles, as their main or an extra one. */
    roles?: readonly VenueRole[]
    /** One of the pages that people see first: it does with the texts of the boards. */
    boardTexts?: boolean
    /** Shown without any of the signed-in frame. */
    bare?: boolean
    /** The page draws its own header with the menu button. */
    inlineMenu?: boolean
  }
}

/** Whether the page is for whoever works here now. */
export function mayOpen({ meta }: Pick<RouteLocationNormalized, 'meta'>): boolean {
  if (!meta.requiresAuth) return true
  const auth = useAuthStore()
  return auth.isLoggedIn && (!meta.roles?.length || meta.roles.some((role) => auth.hasRole(role)))
}

/** Decides before every page whether this person may see it; if not, the start page takes over. */
export const authGuard: NavigationGuardWithThis<undefined> = (page) =>
  mayOpen(page) || { path: '/', replace: true }

/** For a page that is open already when somebody signs out or gets another role. */
export function leaveForbiddenPage(router: Router) {
  if (!mayOpen(router.currentRoute.value)) void router.replace('/')
}
