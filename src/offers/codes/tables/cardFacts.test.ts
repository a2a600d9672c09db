/*
 * Checks what cards say and whether older ones still pass, with a fixed day in place of today
 * wherever dates matter.
 */
import { describe, expect, test } from 'vitest'
import type { QrProtection, VenueQrConfig } from '../records'
import { cardProtection, tentTexts } from './cardFacts'

const config: VenueQrConfig = {
  slug: 'demo',
  venueLanguage: 'pl',
  tent: { texts: { pl: 'Zamów', en: 'Order', de: '' } },
}

// A language named twice is printed once, and one whose text is empty is skipped.
test.each([
  [{ lang2: 'en', lang3: 'pl' }, ['Zamów', 'Order']],
  [{ lang2: '', lang3: 'en' }, ['Zamów', 'Order']],
  [{ lang2: 'de', lang3: null }, ['Zamów']],
])('cards in %j say %j', (languages, texts) => {
  expect(tentTexts({ ...config, tent: { ...config.tent, ...languages } })).toEqual(texts)
})

describe('on 2 January older cards', () => {
  const protection = { geofence: false, coordsSet: true, geofenceRadiusM: 100, token: true }
  // Only the day of a moment counts: 23:00 on 2 January is cut to 2027-01-02, which is not before
  // today and so still passes.
  test.each<[string, Partial<QrProtection>, string | null]>([
    ['pass until the end of that day', { prevUntil: '2027-01-02T23:00:00Z' }, '2027-01-02'],
    ['pass no more', { prevUntil: '2027-01-01' }, null],
    ['never passed', {}, null],
  ])('%s', (_, dates, pendingUntil) => {
    const known = { ...config, protection: { ...protection, ...dates } }
    expect(cardProtection(known, '2027-01-02')).toMatchObject({ isProtected: true, pendingUntil })
  })
})

test('a server that says nothing of protection tells it by the token', () => {
  // Without a protection record, token and dates are taken from the configuration itself.
  const known = { ...config, token: 'a', rotatedAt: '2027-01-01', prevUntil: '2027-01-03' }
  expect(cardProtection(known, '2027-01-02')).toEqual({
    isProtected: true,
    since: '2027-01-01',
    pendingUntil: '2027-01-03',
  })
  expect(cardProtection(config).isProtected).toBe(false)
})
