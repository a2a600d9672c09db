/*
 * Each case gives renewOutdatedPage another answer to its fetch, while the open page runs
 * index-old.js. Only an answer that holds the application's root and names another script makes it
 * reload.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { renewOutdatedPage } from './outdatedPage'

afterEach(() => vi.unstubAllGlobals())

const page = (file: string) => `<script src="/assets/${file}"></script><div id="app"></div>`

test.for([
  { served: page('index-new.js'), renews: true },
  { served: page('index-old.js'), renews: false },
  { served: 'Zaloguj się do sieci kawiarni', renews: false },
  { served: undefined, renews: false },
])('a page of index-old.js, served "$served": begins anew: $renews', async ({ served, renews }) => {
  const reload = vi.fn()
  vi.stubGlobal('location', { reload })
  vi.stubGlobal('document', {
    // Only the path, /assets/index-old.js, is looked for in what is served.
    querySelector: () => ({ src: 'https://demo.example/assets/index-old.js' }),
  })
  // An undefined answer stands for a fetch that fails, which ends like an empty text.
  vi.stubGlobal('fetch', () =>
    served === undefined ? Promise.reject(new TypeError()) : Promise.resolve(new Response(served)),
  )
  expect(await renewOutdatedPage()).toBe(renews)
  expect(reload).toHaveBeenCalledTimes(renews ? 1 : 0)
})
