/*
 * Checks the distance wording, the fence limits and the reply texts. Pinia is made active and the
 * Polish labels are loaded before the tables run, because the expected texts are Polish.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { deviceName, distanceText, isInVenue, locateReplyText } from './locateTexts'
import type { DeviceLocateReply } from './records'

setActivePinia(createPinia())
await loadPolishLabels()
const labels = useLabels()

test.each([
  [57.4, '57 m'],
  [149, '150 m'],
  [999.6, '1000 m'],
  [1234, '1,2 km'],
  [12_345, '12 km'],
])('%s metres are %s', (metres, text) => expect(distanceText(metres)).toBe(text))

/**
 * These limits equal the fallback used for null, so each case must come out the same both times.
 * Accuracy 900 is capped at 500, so 200 + 500 = 700 is still inside and 701 is not.
 */
const fence = { lat: 0, lng: 0, radiusM: 200, toleranceMaxM: 500 }
test.each([
  [{ distanceM: 250, accuracyM: 80 }, true],
  [{ distanceM: 250 }, false],
  [{ distanceM: 700, accuracyM: 900 }, true],
  [{ distanceM: 701, accuracyM: 900 }, false],
  [{}, false],
])('a device at %o is in the venue: %s', (place, isIn) => {
  expect(isInVenue({ native: true, ...place }, fence)).toBe(isIn)
  expect(isInVenue({ native: true, ...place }, null)).toBe(isIn)
})

test.each<[DeviceLocateReply, string, string]>([
  [
    { native: false, platform: 'ios', error: 'unsupported' },
    'Przeglądarka · iPhone / iPad',
    'Ta przeglądarka nie podaje położenia',
  ],
  [{ native: true, error: 'denied' }, 'Telefon albo tablet', 'Nie ma zgody na odczyt położenia'],
  [
    { native: true, model: 'Tab A9', lat: 52, lng: 21, distanceM: 1234, accuracyM: 12 },
    'Tab A9',
    '1,2 km od lokalu · dokładność ± 12 m',
  ],
])('%o is told', (reply, name, text) => {
  expect([deviceName(reply, labels), locateReplyText(reply, labels)]).toEqual([name, text])
})
