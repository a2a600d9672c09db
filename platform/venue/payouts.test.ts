/*
 * Checks which ways back processorPage accepts: a path within the application is answered with a
 * redirect, while forms that a browser could read as another site get 404.
 */
import { expect, test } from 'vitest'
import { newVenue, World } from '../server/world.ts'
import { processorPage } from './payouts.ts'

test.each([
  ['/owner/payments', 303],
  ['//other.site', 404],
  ['/\\other.site', 404],
  ['/\t/other.site', 404],
  ['https://other.site', 404],
])('from the processor’s pages the way back to "%s" is answered with %i', (back, status) => {
  const venue = newVenue('Demo')
  const query = new URLSearchParams({ venue: venue.id, back })
  const page = new URL(`http://localhost/outside/payouts?${query}`)
  expect(processorPage(new World('', [], [venue]), page, 'POST').status).toBe(status)
})
