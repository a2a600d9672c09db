/*
 * Checks how the venue's channels are loaded, shared between callers and forgotten, and which
 * features the table mode switches on. The server is faked, so each test decides what is answered
 * and when. The loaded record outlives a single test, so it is reset before each one.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { fakeServer } from '../../../tests/rules/fakeServer'
import {
  defaultChannels,
  loadVenueChannels,
  reservationsOn,
  resetVenueChannels,
  tableQrActive,
  venueChannels,
} from './channels'

beforeEach(() => {
  fakePage()
  setActivePinia(createPinia())
  resetVenueChannels()
  // The reset forgets only the loaded record. The shared copy keeps its last values, which would
  // otherwise reach the next test.
  venueChannels.value = defaultChannels
})
afterEach(() => vi.unstubAllGlobals())

test('one request serves everybody, and what the venue leaves out has a default', async () => {
  const requests = fakeServer(() => ({ data: { tableQrMode: 'static', ownField: 1 } }))
  // The second call finds the first still on its way and gets the same promise; the third is
  // answered from the loaded record.
  const [first, second] = await Promise.all([loadVenueChannels(), loadVenueChannels()])
  await loadVenueChannels()
  expect(requests).toHaveLength(1)
  expect(first).toBe(second)
  expect(venueChannels.value).toEqual({ ...defaultChannels, tableQrMode: 'static', ownField: 1 })
})

test('without an answer the defaults hold, until somebody asks again', async () => {
  fakeServer(() => 'lost')
  // A failed load stores nothing, so the next call sends a request again.
  expect(await loadVenueChannels()).toBe(defaultChannels)
  fakeServer(() => ({ data: { city: 'Gdynia' } }))
  expect(await loadVenueChannels()).toMatchObject({ city: 'Gdynia' })
})

test('the venue of before never answers for the new one', async () => {
  const answers: ((city: string) => void)[] = []
  fakeServer(
    () =>
      new Promise((resolve) => {
        answers.push((city) => resolve({ data: { city } }))
      }),
  )
  const asked = loadVenueChannels()
  resetVenueChannels()
  const askedAnew = loadVenueChannels()
  answers[1]?.('Sopot')
  await askedAnew
  // The late reply belongs to a request that is no longer the current one, so its caller is passed
  // on to the record already loaded, Sopot.
  answers[0]?.('Gdynia')
  expect(await asked).toMatchObject({ city: 'Sopot' })
  expect(venueChannels.value.city).toBe('Sopot')
})

test.each([
  { tableQrMode: null, qr: false, reservations: true },
  { tableQrMode: 'dynamic', qr: true, reservations: true },
  { tableQrMode: 'none', qr: false, reservations: true },
  { tableQrMode: 'no_tables', qr: false, reservations: false },
] as const)('$tableQrMode: codes $qr, reservations $reservations', (wanted) => {
  const channels = { ...defaultChannels, tableQrMode: wanted.tableQrMode }
  expect(tableQrActive(channels)).toBe(wanted.qr)
  expect(reservationsOn(channels)).toBe(wanted.reservations)
})
