import type { VenueSettings } from '../records'
import { guest, type GuestFields } from '../settings/groups/guest'
import { place, placeBody, type PlaceFields } from '../settings/groups/place'
import { venueKindTypePresets } from '../venueTypes'
import type { CompanyAddress } from './companyAddress'

/** Who the venue is, as its owner fills it in. */
export interface VenueAnswers
  extends PlaceFields, Pick<GuestFields, 'venueTypes' | 'venueProfile' | 'amenities'> {
  hasWifi: boolean
  /** From the register, once it was asked. */
  company: { regon?: string; krs?: string; vatStatus: string } | null
  companyAddress: CompanyAddress | null
  /** What stood there before the venue took the company's address; null while it has its own. */
  ownAddress: CompanyAddress | null
}

export function venueAnswers(venue: Partial<VenueSettings>): VenueAnswers {
  const { venueTypes, venueProfile, amenities, wifiMode } = guest.read(venue)
  const preset = venueKindTypePresets[venue.venueKind ?? ''] ?? []
  return {
    ...place.read(venue),
    venueTypes: venueTypes.length ? venueTypes : [...preset],
    venueProfile,
    amenities,
    hasWifi: wifiMode !== 'none',
    company: null,
    companyAddress: null,
    ownAddress: null,
  }
}

/** Wi-Fi that was there before keeps its own way in. */
export function changeOfVenue(answers: VenueAnswers, hadWifi: boolean): Partial<VenueSettings> {
  const { nip, legalName, venueProfile, venueTypes, amenities, hasWifi } = answers
  return {
    ...placeBody(answers),
    nip: nip.trim(),
    legalName: legalName.trim(),
    venueProfile: venueProfile.trim(),
    venueTypes,
    amenities,
    ...(hasWifi !== hadWifi && { wifiMode: hasWifi ? 'card' : 'none' }),
  }
}
