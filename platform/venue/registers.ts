/*
 * Answers company lookups by tax number and turns a street into coordinates, both without asking
 * anybody outside. The geocoder's status is kept by venue and read before the city, so any status
 * but 'ok' is the whole answer.
 */
import type { CompanyLookup, GeocodeResult } from '../../src/venue/place/lookups.ts'
import { Refusal, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { owners } from './rights.ts'

/** Plays the state's register of companies, by tax number. */
const companies: Record<string, CompanyLookup> = {
  '1234563218': {
    name: 'Demo Gastronomia sp. z o.o.',
    regon: '123456785',
    krs: '0000123456',
    vatStatus: 'active',
    address: 'ul. Prosta 1, lok. 5, 00-838 Warszawa',
  },
  '9999999999': {
    name: 'Bar Nad Wodą Jan Demo',
    regon: '987654321',
    vatStatus: 'exempt',
    address: 'Wybrzeże Kościuszkowskie 20, Warszawa',
  },
}

export function companyOf(nip: string): CompanyLookup | undefined {
  return companies[nip]
}

/** Whether the search by address answers at all. */
export const geocoderOf = stateOf((_venue: Venue) => ({ status: 'ok' }))

/** Every street has its own place near the middle of Warsaw. */
function placeOf(street: string): GeocodeResult {
  // Gives a number from 0 to 9999, the same for a street however its letters are cased. For 'a' it
  // is (7 * 31 + 97) % 10,000 = 314.
  const letters = [...street.toLowerCase()].reduce(
    (sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 10_000,
    7,
  )
  // The last two digits move the point north and the rest east: 314 gives 52.2297 + 0.0014 =
  // 52.2311 and 21.0122 + 0.0003 = 21.0125.
  const lat = 52.2297 + (letters % 100) / 10_000
  const lng = 21.0122 + Math.floor(letters / 100) / 10_000
  return { status: 'ok', lat: Number(lat.toFixed(6)), lng: Number(lng.toFixed(6)) }
}

export const registerEndpoints: Endpoint[] = [
  owners('GET', '/companies/lookup/:nip', ({ params }) => {
    const company = companyOf(params.nip ?? '')
    if (!company) throw new Refusal(404, 'NOT_FOUND')
    return company
  }),

  owners('GET', '/venue/geocode', ({ venue, query }): GeocodeResult => {
    const { status } = geocoderOf(venue)
    if (status !== 'ok') return { status }
    // Case and outer spaces don't count; without a city the answer is 'not_found'.
    const isKnown = /^(warszawa|warsaw)$/i.test(query.get('city')?.trim() ?? '')
    return isKnown ? placeOf(query.get('street') ?? '') : { status: 'not_found' }
  }),
]
