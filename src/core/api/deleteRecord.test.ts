/*
 * Checks which replies let a deletion count as done, by running deleteRecord against a fake
 * server.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { fakeServer } from '../../../tests/rules/fakeServer'
import { deleteRecord } from './deleteRecord'

beforeEach(fakePage)
afterEach(() => vi.unstubAllGlobals())

// A status of 404 is not enough: with a proxy's page as its body, the failure carries status 0
// instead, and the deletion counts as failed.
test.each([
  ['deleted', { data: {} }, true],
  ['gone already', { status: 404, error: 'NOT_FOUND' }, true],
  ['in use', { status: 409, error: 'STATION_HAS_ITEMS' }, false],
  ['gone, says a proxy', { status: 404, page: '<html>' }, false],
  ['deleted, says the page of a café', { page: '<html>' }, false],
] as const)('what is %s counts as deleted: %s', async (_, reply, isDone) => {
  fakeServer(() => reply)
  const outcome = deleteRecord('/rooms/7').then(
    () => true,
    () => false,
  )
  expect(await outcome).toBe(isDone)
})
