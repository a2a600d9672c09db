/*
 * Mounts the whole application and checks what it shows when something goes wrong or changes under
 * the user: a page error, files that can't be fetched, another role, a server that is down. The
 * tests set shared state such as pageError and serverStatus by hand, or add routes whose component
 * rejects. That state outlives a single test, so it is put back after each.
 */
import { afterEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { loadedOnOpening } from '@/components/loadedOnOpening'
import { catchPageErrors, pageError } from '@/core/boot/pageError'
import { serverStatus } from '@/core/live/serverMonitor'
import { useAuthStore } from '@/core/session/auth'
import { renderScreen } from '../tests/screens/renderScreen'
import App from './App.vue'

afterEach(() => {
  pageError.value = null
  serverStatus.value = 'ok'
  useAuthStore().clearSession()
})

test('after a page that could not be loaded, the menu is back', async () => {
  await renderScreen(App, { as: 'waiter', path: '/writeoffs' })
  const menu = page.getByRole('button', { name: 'Menu' })
  await expect.element(menu).toBeVisible()
  pageError.value = { statusCode: 500 }
  // The menu has to be seen to go; otherwise the last check would pass even if the button did
  // nothing.
  await expect.element(menu).not.toBeInTheDocument()
  await page.getByRole('button', { name: 'Wróć na stronę główną' }).click()
  await expect.element(menu).toBeVisible()
})

test('a page whose files can’t be fetched says so in words', async () => {
  const { router } = await renderScreen(App, { as: 'waiter', path: '/writeoffs' })
  catchPageErrors(router)
  // The message contains 'preload', which the last check looks for: the raw error must not reach
  // the page.
  const broken = () => Promise.reject(new Error('Unable to preload CSS for /assets/gone.css'))
  router.addRoute({ path: '/gone', component: broken })
  // The router rejects when a page's component can't be loaded. The test is about what is shown,
  // so the rejection is swallowed.
  await router.push('/gone').catch(() => undefined)
  await expect.element(page.getByText('Nie udało się otworzyć tej strony.')).toBeVisible()
  await expect.element(page.getByText('preload')).not.toBeInTheDocument()
})

test('whoever types on a page stays there when the next one can’t be fetched', async () => {
  const { router } = await renderScreen(App, { as: 'waiter' })
  catchPageErrors(router)
  const note = { render: () => h('input', { 'aria-label': 'Notatka' }) }
  router.addRoute({ path: '/notes', component: note, meta: { requiresAuth: true } })
  router.addRoute({ path: '/gone', component: () => Promise.reject(new Error('Failed to fetch')) })
  await router.push('/notes')
  await page.getByLabelText('Notatka').fill('bez cebuli')
  await router.push('/gone').catch(() => undefined)
  await expect.element(page.getByText('Nie udało się otworzyć tej strony.')).toBeVisible()
  // The text lives in the input alone, so finding it proves that the page was neither left nor
  // built anew.
  await expect.element(page.getByLabelText('Notatka')).toHaveValue('bez cebuli')
})

test('a dialog that can’t be fetched says so, and opens once it can', async () => {
  // Read at every attempt to load, so changing it decides how the next attempt ends.
  let isAway = true
  const Note = loadedOnOpening(() =>
    isAway
      ? Promise.reject(new Error('Failed to fetch'))
      : Promise.resolve({ render: () => h('p', 'Notatka') }),
  )
  const { router } = await renderScreen(App, { as: 'waiter', path: '/writeoffs' })
  await expect.element(page.getByRole('button', { name: 'Menu' })).toBeVisible()
  router.addRoute({ path: '/notes', component: { render: () => h('div', h(Note)) } })
  await router.push('/notes')
  await expect.element(page.getByText('Nie wszystko się wczytało.')).toBeVisible()
  // Nothing is pressed after this, so the dialog has to try again by itself.
  isAway = false
  await expect.element(page.getByText('Notatka')).toBeVisible()
})

test('whoever is given another role reads it', async () => {
  await renderScreen(App, { as: 'waiter', path: '/writeoffs' })
  await expect.element(page.getByRole('button', { name: 'Menu' })).toBeVisible()
  const auth = useAuthStore()
  // The page asks for the role as it opens, and a late answer would bring the old one back.
  await auth.hydrateActiveVenue()
  // Set straight in the store, as if the venue had changed the role while the page was open.
  auth.venueRole = 'kitchen'
  await expect.element(page.getByText('Twoja rola w lokalu to teraz: Kucharz.')).toBeVisible()
})

test('a server that is down shows before anybody signs in, and however far the page is scrolled', async () => {
  // Rendered without a role, so nobody is signed in.
  await renderScreen(App)
  serverStatus.value = 'down'
  const bar = page.getByRole('status')
  await expect.element(bar).toHaveTextContent('Serwer morenty nie odpowiada')

  document
    .querySelector('main')
    ?.append(Object.assign(document.createElement('p'), { style: 'height: 3000px' }))
  // The tall paragraph gives the page room to scroll. The next check makes sure that it did, since
  // a bar at the top of an unscrolled page would prove nothing.
  scrollTo(0, 2000)
  await expect.poll(() => scrollY).toBeGreaterThan(1000)
  // Measured against the window: a bar that moved with the page would have a negative top.
  await expect.poll(() => bar.element().getBoundingClientRect().top).toBe(0)
})
