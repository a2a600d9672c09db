import { mergeEdits } from '@/components/editing/mergeEdits'
import { useEditConflict } from '@/components/editing/useEditConflict'
import { joined } from '@/core/i18n/joined'
import { useLabels, type LabelKey } from '@/core/i18n/labels'
import type { VenueFields } from './groups'
import { joinChoices } from './joinChoices'

/** What people type. Of a choice among few, and of a switch, the last tap holds. */
const typed = {
  name: 'VENUE_NAME',
  legalName: 'LEGAL_NAME',
  nip: 'NIP',
  street: 'STREET',
  postalCode: 'POSTAL_CODE',
  city: 'CITY',
  latStr: 'LATITUDE',
  lngStr: 'LONGITUDE',
  phone: 'VENUE_PHONE',
  email: 'VENUE_EMAIL',
  website: 'WEBSITE',
  geofenceRadius: 'GEOFENCE_RADIUS',
  takeoutMinOrder: 'PARAMS_TAKEOUT_MIN',
  takeoutSlotMinutes: 'PARAMS_TAKEOUT_SLOT',
  takeoutSlotCapacity: 'PARAMS_TAKEOUT_CAPACITY',
  takeoutDeliveryFee: 'PARAMS_TAKEOUT_FEE',
  takeoutDeliveryPerKm: 'PARAMS_TAKEOUT_PER_KM',
  takeoutRadiusM: 'PARAMS_TAKEOUT_RADIUS',
  packagingBagQty: 'PACKAGING_BAG_QTY',
  pagerCount: 'PARAMS_PAGER_COUNT',
  selfServiceMinOrder: 'PARAMS_SELF_MIN_ORDER',
  tipDefaultPercent: 'PARAMS_TIP_DEFAULT',
  tipAmounts: 'PARAMS_TIP_AMOUNTS',
  venueProfile: 'PARAMS_PROFILE',
  wifiSsid: 'GI_WIFI_SSID',
  wifiPassword: 'GI_WIFI_PASS',
  parkingInfo: 'GI_PARKING',
  accessInfo: 'GI_ACCESS',
  toiletInfo: 'GI_TOILET',
  eventsInfo: 'GI_EVENTS',
  readbackThreshold: 'PARAMS_WAITER_READBACK_LABEL',
  portionSizes: 'PARAMS_PORTION_TITLE',
} as const satisfies Partial<Record<keyof VenueFields, LabelKey>>

type Typed = Pick<VenueFields, keyof typeof typed>

const names = Object.keys(typed) as (keyof Typed)[]

const pick = (fields: Typed, wanted: readonly (keyof Typed)[]): Partial<Typed> =>
  Object.fromEntries(wanted.map((name) => [name, fields[name]]))
const typedIn = (fields: VenueFields) => pick(fields, names) as Typed

/** One person's password doesn't open the other's network, nor do half their coordinates lead anywhere. */
const together = [
  ['latStr', 'lngStr'],
  ['wifiSsid', 'wifiPassword'],
] as const

/** What stands where two people have changed the venue's settings at once. */
export function useSettingsConflict() {
  const labels = useLabels()
  const conflict = useEditConflict()

  function formatOf(name: keyof Typed, value: unknown): string | undefined {
    if (name === 'portionSizes') {
      return (value as Typed['portionSizes'])
        .map((size) => `${size.name} ×${size.factor}`)
        .join(', ')
    }
    return name === 'tipAmounts' ? joined(...(value as Typed['tipAmounts'])) : undefined
  }

  /** What both have typed into, as it is to be stored: people are asked whose words stand. */
  async function settle(
    before: VenueFields,
    mine: VenueFields,
    theirs: VenueFields,
  ): Promise<Partial<VenueFields>> {
    const edits = [typedIn(before), typedIn(mine), typedIn(theirs)] as const
    const { conflicts } = mergeEdits(...edits, together)
    if (!conflicts.length) return {}
    const labelOf = (name: keyof Typed) => labels[typed[name]]
    const agreed = await conflict.resolve({}, ...edits, labelOf, formatOf, together)
    // Whoever chooses nothing sees what is stored: there is no button that would save these later.
    return pick(agreed ?? typedIn(theirs), conflicts)
  }

  return { conflict, settle }
}

/** The lists in which people tick something. */
export function joinTicked(
  before: VenueFields,
  mine: VenueFields,
  theirs: VenueFields,
): Pick<VenueFields, 'venueTypes' | 'amenities' | 'aggregatorProviders'> {
  const join = (name: 'venueTypes' | 'amenities') =>
    joinChoices(before[name], mine[name], theirs[name], (choice) => choice)
  return {
    venueTypes: join('venueTypes'),
    amenities: join('amenities'),
    aggregatorProviders: joinChoices(
      before.aggregatorProviders,
      mine.aggregatorProviders,
      theirs.aggregatorProviders,
      ({ key }) => key,
    ),
  }
}
