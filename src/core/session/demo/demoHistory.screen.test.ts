/*
 * Drives the in-memory router history through pushes, jumps and replacements, and compares its
 * entries, the moves its listeners hear and the browser's address.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { demoRouterHistory } from './demoHistory'

const address = location.href

// The capital letter shows that the base is recognised in any case.
beforeEach(() => history.replaceState(null, '', '/App/menu?day=1#soups'))
afterEach(() => history.replaceState(null, '', address))

test('goes back and forth in memory; the browser only shows where', () => {
  const steps = history.length
  const router = demoRouterHistory('/app/')
  const moves: unknown[] = []
  router.listen((to, from, { type, direction, delta }) =>
    moves.push([from, to, type, direction, delta]),
  )
  expect(router.location).toBe('/menu?day=1#soups')

  router.push('/orders', { from: 'tile' })
  expect(router.state).toMatchObject({ back: '/menu?day=1#soups', position: 1, from: 'tile' })
  router.push('/tables')
  router.go(-2)
  expect(router.state).toMatchObject({ back: null, forward: '/orders', position: 0 })
  expect(location.pathname + location.search).toBe('/app/menu?day=1')

  // Already at the first entry, this does nothing. The next jump stops at the last entry, so
  // listeners hear 2, not 9; the third moves silently.
  router.go(-1)
  router.go(9)
  router.go(-1, false)
  expect(router.location).toBe('/orders')
  expect(moves).toEqual([
    ['/tables', '/menu?day=1#soups', 'pop', 'back', -2],
    ['/menu?day=1#soups', '/tables', 'pop', 'forward', 2],
  ])

  router.replace('/orders?open=1')
  expect(router.state).toMatchObject({
    back: '/menu?day=1#soups',
    current: '/orders?open=1',
    forward: '/tables',
    replaced: true,
  })
  // A push from the middle drops the entries ahead, so "/tables" is gone and going forward leads
  // nowhere.
  router.push('/stock')
  router.go(1)
  expect(router.location).toBe('/stock')
  // The address is only ever replaced, which adds no entry to the browser's history.
  expect(history.length).toBe(steps)
  expect(router.createHref('/stock')).toBe(location.pathname)
})

test('opens on the start page where nothing is left of the address', () => {
  history.replaceState(null, '', '/app')
  expect(demoRouterHistory('/app').location).toBe('/')
})
