import { createRouter, createWebHistory, type RouterHistory } from 'vue-router'
import { routes } from 'vue-router/auto-routes'
import { loadPolishLabels } from './core/i18n/labels'
import { authGuard } from './core/session/guard'

export function createAppRouter(history: RouterHistory = createWebHistory()) {
  const router = createRouter({
    history,
    routes: [
      ...routes,
      // An address of old bookmarks.
      { path: '/dashboard', redirect: '/settings' },
      { path: '/:path(.*)*', redirect: '/' },
    ],
  })
  router.beforeEach(authGuard)
  // Without them a page still works, in the server's texts.
  router.beforeResolve(({ meta }) =>
    meta.requiresAuth && !meta.boardTexts ? loadPolishLabels().catch(() => undefined) : undefined,
  )
  return router
}
