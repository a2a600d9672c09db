import { createRouter, createWebHistory } from 'vue-router'
import { routes } from 'vue-router/auto-routes'
import { demoRouterHistory } from './core/session/demoHistory'
import { isFramedByParent } from './core/session/demoSession'
import { authGuard } from './core/session/guard'

export function createAppRouter() {
  const history = isFramedByParent() ? demoRouterHistory() : createWebHistory()
  const router = createRouter({ history, routes })
  router.beforeEach(authGuard)
  return router
}
