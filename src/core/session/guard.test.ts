/*
 * Sends a visitor through a real router with the guard in place and looks at where they end up.
 * Each row of the table pairs a visitor with a page's demands; the store and the page are new for
 * every row.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter, type RouteMeta } from 'vue-router'
import { fakePage } from '../../../tests/rules/fakePage'
import { useAuthStore } from './auth'
import { authGuard } from './guard'

beforeEach(() => {
  fakePage()
  setActivePinia(createPinia())
})
afterEach(() => vi.unstubAllGlobals())

// An empty list of roles asks only for a signed-in person. The last row passes through the extra
// role of manager, as the venue role is waiter.
test.each<{ who: string; meta: RouteMeta; allowed: boolean }>([
  { who: 'nobody', meta: {}, allowed: true },
  { who: 'nobody', meta: { requiresAuth: true }, allowed: false },
  { who: 'waiter', meta: { requiresAuth: true }, allowed: true },
  { who: 'waiter', meta: { requiresAuth: true, roles: [] }, allowed: true },
  { who: 'waiter', meta: { requiresAuth: true, roles: ['owner', 'bar'] }, allowed: false },
  { who: 'waiter', meta: { requiresAuth: true, roles: ['owner', 'waiter'] }, allowed: true },
  { who: 'waiter', meta: { requiresAuth: true, roles: ['manager'] }, allowed: true },
])('$who opens a page for $meta: $allowed', async ({ who, meta, allowed }) => {
  if (who === 'waiter') {
    useAuthStore().setLoggedIn('ola')
    useAuthStore().setActiveVenue('venue', 'waiter')
    useAuthStore().setExtraRoles(['manager'])
  }
  const page = { component: { render: () => null } }
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { ...page, path: '/' },
      { ...page, path: '/page', meta },
    ],
  })
  router.beforeEach(authGuard)
  await router.push('/page')
  // A router also stands at "/" before its first navigation, so this shows that the page stayed
  // closed, not how the guard turned the visitor away.
  expect(router.currentRoute.value.path).toBe(allowed ? '/page' : '/')
})
