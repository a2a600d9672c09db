/*
 * Checks the settings groups in both directions: what fields a sparse record gives, and what each
 * group sends for given fields. No server or page is involved, since `read` and `body` only turn
 * one object into another.
 */
import { expect, test } from 'vitest'
import type { VenueSettings } from '../../records'
import { readVenueFields, settingsGroups, type VenueFields } from '.'

const read = (venue: Partial<VenueSettings>) => readVenueFields(venue)

test('what a record lacks has its default', () => {
  expect(read({})).toMatchObject({
    reservationsEnabled: true,
    stockTracking: true,
    staffGeofenceEnabled: true,
    takeoutEnabled: false,
    qrMode: 'static',
    tableQrEnabled: true,
    currency: 'zł',
    tipAmounts: [null, null, null],
  })
  expect(read({ tableServiceEnabled: false }).qrMode).toBe('no_tables')
  expect(read({ tablesNoQr: true }).qrMode).toBe('none')
  expect(read({ usesEpaper: true }).qrMode).toBe('dynamic')
  expect(read({ fiscalPrinterModel: 'posnet' }).fiscalPrinterDevice).toBe('xl2')
  // A count of 0 and an empty size list are treated like missing ones, and 'wifi' leaves the
  // amenities because `wifiMode` covers it.
  expect(read({ pagerCount: 0, portionSizes: [], amenities: ['wifi', 'terrace'] })).toMatchObject({
    pagerCount: 20,
    portionSizes: [{ name: '½' }, { name: '1×' }, { name: '1½' }, { name: '2×' }],
    amenities: ['terrace'],
  })
})

// Each row names a group, the fields that differ from an empty record's, and the part of the body
// that must follow. Several rows pin down the difference between an empty box and a typed 0: an
// empty slot capacity becomes 20, but 0 is sent as 0.
test.each<[keyof typeof settingsGroups, Partial<VenueFields>, object]>([
  ['sales', { geofenceRadius: 5 }, { guestGeofenceRadiusM: 10 }],
  ['sales', { geofenceRadius: null }, { guestGeofenceRadiusM: 100 }],
  ['takeout', { takeoutSlotCapacity: null }, { takeoutSlotCapacity: 20 }],
  ['takeout', { takeoutSlotCapacity: 0 }, { takeoutSlotCapacity: 0 }],
  [
    'takeout',
    { takeoutSlotMinutes: 0, takeoutRadiusM: 50 },
    { takeoutSlotMinutes: 15, takeoutRadiusM: 100 },
  ],
  [
    'money',
    { tipEnabled: true, tipKind: 'forced', tipAmounts: [5, null, 12.346] },
    { tipForced: true, tipMode: 'percent', tipAmounts: [5, 12.35] },
  ],
  [
    'money',
    { tipEnabled: false, tipKind: 'forced', tipDefaultPercent: null },
    { tipForced: false, tipMode: 'voluntary', tipDefaultPercent: 0 },
  ],
  [
    'guest',
    { readbackThreshold: 150, venueProfile: ' Bar ' },
    { waiterReadbackThreshold: 99, venueProfile: 'Bar' },
  ],
  [
    'portions',
    {
      portionMode: 'custom',
      portionSizes: [
        { name: ' ', factor: 1, isDefault: true },
        { name: ' Mała ', factor: 0.5, isDefault: false },
      ],
    },
    { portionSizes: [{ name: 'Mała', factor: 0.5, isDefault: false }] },
  ],
  [
    'place',
    { latStr: '52.2297 N', lngStr: 'brak', currencyCode: 'PLN ' },
    { latitude: 52.2297, longitude: undefined, currency: 'pln' },
  ],
])('the group %s with %j sends %j', (group, fields, sent) => {
  // A body may look at fields of other groups, so the overrides are laid over a complete set.
  expect(settingsGroups[group].body({ ...read({}), ...fields })).toMatchObject(sent)
})

test('a venue without tables says nothing about their bookings and codes', () => {
  // The trip through JSON drops properties that are undefined, as sending does; without it
  // `toHaveProperty` would still find their keys.
  const sent = (venue: Partial<VenueSettings>) =>
    JSON.parse(JSON.stringify(settingsGroups.sales.body(read(venue)))) as object
  expect(sent({ tableQrMode: 'no_tables' })).not.toHaveProperty('reservationsEnabled')
  expect(sent({ tableQrMode: 'dynamic' })).not.toHaveProperty('tableQrEnabled')
  // With 'none' the owner can still switch the codes on, so the switch is sent as false rather
  // than left out.
  expect(sent({ tableQrMode: 'none' })).toMatchObject({
    reservationsEnabled: true,
    tableQrEnabled: false,
  })
})
