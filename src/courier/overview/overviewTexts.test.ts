/*
 * Checks the overview's sentences against the Polish labels, with a fixed clock so that the
 * minutes come out the same on every run. Each case lays a few changed fields over one plain
 * courier or stop.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { CourierStop, OverviewCourier } from '../records'
import { arrivalText, codeText, courierSummary, positionText, venueText } from './overviewTexts'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

const now = Date.parse('2027-01-01T18:00:00Z')
/**
 * Takes fractions too: 0.5 is thirty seconds before the fixed moment.
 */
const ago = (minutes: number) => new Date(now - minutes * 60_000).toISOString()

const place = { addressLine: 'ul. Hoża 3', addressCity: 'Warszawa' }
const stop: CourierStop = {
  sessionId: 's',
  pickupCode: '105',
  ...place,
  status: 'ready',
  asap: false,
}
const kuba: OverviewCourier = { userId: 'k', name: 'Kuba', atWork: true, state: 'free', stops: [] }

// The second text is what the venue is told. A free courier's approach is not mentioned, and a
// loading one's return is not either, though both are given. Half a minute on the road rounds down
// to 0 and is told without a number, while 12.9 minutes become 12.
test.for<[Partial<OverviewCourier>, string, string]>([
  [{ approachMinutes: 5 }, 'Czeka na dostawę', ''],
  [
    { state: 'loading', stops: [stop], returnMinutes: 30, approachMinutes: 5 },
    'Szykuje się do drogi · 1\u00a0torba',
    'dojazd do lokalu: ~5 min',
  ],
  [{ state: 'riding', ridingSince: ago(0.5) }, 'W drodze', ''],
  [
    { state: 'riding', ridingSince: ago(12.9), stops: [stop, stop], returnMinutes: 9 },
    'W drodze od 12 min · 2\u00a0torby · wróci za 9 min',
    'wróci za 9 min',
  ],
])('%o is told as "%s"', ([courier, summary, back]) => {
  const labels = useLabels()
  expect(courierSummary(labels, { ...kuba, ...courier }, now)).toBe(summary)
  expect(venueText(labels, { ...kuba, ...courier })).toBe(back)
})

test('an old position says how old it is, and a late courier how late', () => {
  const labels = useLabels()
  const position = { lat: 52, lng: 21, fresh: false, at: ago(7) }
  expect(positionText(labels, { ...kuba, position }, now)).toMatchObject({
    text: 'Położenie sprzed 7 min',
    sure: false,
  })
  // Being 4 minutes late takes precedence over the 10 minutes still to go.
  expect(arrivalText(labels, { ...stop, etaMinutes: 10, lateMinutes: 4 })).toEqual({
    text: '4 min spóźnienia',
    late: true,
  })
  // A negative delay means ahead of time, so the arrival is told as usual.
  expect(arrivalText(labels, { ...stop, etaMinutes: 10, lateMinutes: -4 }).text).toBe('za 10 min')
})

// The venue's own deliveries go without a platform name.
test.each([
  [{ provider: 'glovo', externalNo: '881' }, '#105 · Glovo #881'],
  [{ provider: 'own' }, '#105'],
])('a delivery from %o is called %s', (origin, text) => {
  expect(codeText(useLabels(), { ...stop, ...origin })).toBe(text)
})
