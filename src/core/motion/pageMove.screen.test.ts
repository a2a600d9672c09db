/*
 * Drives real navigations through a router with hash history and the page transition, then
 * compares direction, style and scroll position with what is expected. The tests share one router,
 * one mounted app and one history, so each starts on the page where the one before it ended, and
 * their order matters.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { createApp, defineComponent, h, Transition, type VNode } from 'vue'
import { createRouter, createWebHashHistory, RouterView } from 'vue-router'
import { useBackNav } from '../boot/backNav'
import { markFadeNavigation } from './navigationMarks'
import { pageMotion } from './pageMotion'
import { installPageTransitions } from './pageMove'

const names = ['tables', 'bill', 'menu', 'home']

function page(name: string) {
  return defineComponent({
    setup: () => () => h('section', { 'aria-label': name, style: 'height: 3000px' }, name),
  })
}

const router = createRouter({
  history: createWebHashHistory(),
  routes: names.map((name) => ({ path: `/${name}`, component: page(name) })),
})

/**
 * Set in the host's setup, so it can be called only after the app is mounted.
 */
let goBack: ReturnType<typeof useBackNav>['goBack']

const host = defineComponent({
  setup() {
    goBack = useBackNav().goBack
    return () =>
      h(RouterView, null, {
        default: ({ Component }: { Component?: VNode }) =>
          Component && h(Transition, { css: false, ...pageMotion }, () => h(Component)),
      })
  },
})

/** Settles when the page stands still and alone. */
async function shown(name: string) {
  // Two conditions in one: the old section is out of the document, and the `data-page` mark is
  // gone from the new one, which happens when its entry is settled.
  await vi.waitFor(() => {
    const pages = [...document.querySelectorAll<HTMLElement>('section')]
    expect(pages.map((one) => [one.ariaLabel, one.dataset['page']])).toEqual([[name, undefined]])
  })
  const { pageDir, pageStyle } = document.documentElement.dataset
  return [pageDir, pageStyle, Math.round(window.scrollY)]
}

async function open(name: string) {
  await router.push(`/${name}`)
  return shown(name)
}

beforeAll(async () => {
  installPageTransitions(router)
  // Has to come before mounting and counts as the first navigation: it has no page to leave, so no
  // direction or style is written.
  await router.replace('/tables')
  createApp(host)
    .use(router)
    .mount(document.body.appendChild(document.createElement('div')))
})

test('pages come and go the way people move through them, and keep their place', async () => {
  // The first one simply appears.
  expect(await shown('tables')).toEqual([undefined, undefined, 0])

  window.scrollTo(0, 700)
  expect(await open('bill')).toEqual(['fwd', 'slide', 0])

  window.scrollTo(0, 400)
  markFadeNavigation()
  expect(await open('home')).toEqual(['fwd', 'fade', 0])

  // The way back is that of the way there.
  goBack()
  // The fade was stored under the number of the home entry and is read again on leaving it; 400
  // was noted for the bill when home was opened.
  expect(await shown('bill')).toEqual(['back', 'fade', 400])
})

test('a jump home that never started leaves the next page its slide', async () => {
  const now = performance.now()
  markFadeNavigation()
  // A fade mark lasts 1200 ms, so at 1300 ms it no longer counts.
  vi.spyOn(performance, 'now').mockReturnValue(now + 1300)
  await router.push('/menu')
  vi.restoreAllMocks()
  expect(await shown('menu')).toEqual(['fwd', 'slide', 0])
})

test('without a history, back leads to the page above', async () => {
  vi.spyOn(router.options.history, 'state', 'get').mockReturnValue({ position: 7 })
  goBack('/tables')
  vi.restoreAllMocks()
  // The direction comes from the mark here, since the history number doesn't fall. The page opens
  // as a new entry, at 0 and not at the 700 noted for the earlier one.
  expect(await shown('tables')).toEqual(['back', 'slide', 0])
})
