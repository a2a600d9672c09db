/*
 * Keeps a venue's list of farmers, with the endpoints that list, add and change them. A change
 * goes through one path: the tax number is cut down to its digits, then the input is laid over the
 * stored record in place. The same records serve purchase documents, which look a farmer up by id.
 * The venue's own settings supply the buyer's side and the VAT status.
 */
import type { Farmer, FarmerBuyer, FarmerInput } from '../../../src/stock/documents/records.ts'
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import { textOf } from '../../server/inputs.ts'
import { newId, stateOf, type Venue } from '../../server/world.ts'
import { goodsReceivers } from '../../venue/rights.ts'
import { settingsOf } from '../../venue/settings.ts'

interface StoredFarmer extends Farmer {
  active: boolean
}

const unsigned = {
  bankAccount: '',
  phone: '',
  agreementDate: null,
  agreementSubject: null,
  declarationDate: null,
  declarationSigned: false,
  active: true,
}

/**
 * The array is the venue's own state: adding a farmer pushes onto it, and changes are made to the
 * records inside it.
 */
const farmersOf = stateOf((venue: Venue): StoredFarmer[] =>
  venue.isNew
    ? []
    : [
        {
          ...unsigned,
          id: 'farmer-malinowski',
          name: 'Stanisław Malinowski',
          address: 'Czosnów 12, 05-152 Czosnów',
          taxIdType: 'nip',
          taxId: '5311676543',
          bankAccount: '61 1090 1014 0000 0712 1981 2874',
          agreementDate: '2026-04-01',
          agreementSubject: 'owoce miękkie',
          declarationDate: '2026-04-01',
          declarationSigned: true,
        },
        {
          ...unsigned,
          id: 'farmer-zawada',
          name: 'Helena Zawada',
          address: 'Łomna 5, 05-152 Czosnów',
          taxIdType: 'pesel',
          taxId: '52031412345',
          phone: '+48 600 555 301',
          declarationDate: '2026-12-10',
        },
      ],
)

/**
 * Finds inactive farmers too, so an older document can still reach its farmer. An unknown id ends
 * in a 404.
 */
export function findFarmer(venue: Venue, id: unknown): StoredFarmer {
  const farmer = farmersOf(venue).find((one) => one.id === id)
  if (!farmer) throw new Refusal(404, 'FARMER_NOT_FOUND')
  return farmer
}

/**
 * Empty parts are dropped before joining, so no stray comma or space is left: with a street and a
 * city but no postal code the address is "street, city".
 */
export function buyerOf(venue: Venue): FarmerBuyer {
  const { legalName, street, postalCode, city, nip } = settingsOf(venue)
  const place = [postalCode, city].filter(Boolean).join(' ')
  const address = [street, place].filter(Boolean).join(', ')
  return { name: legalName || venue.name, address, nip: nip ?? '' }
}

/**
 * Spaces and hyphens go first, then the number of digits decides the type: "123-456-78-90" becomes
 * "1234567890", a nip, while eleven digits make a pesel. Any other length is refused.
 */
function readTaxId(taxId: unknown): Pick<Farmer, 'taxId' | 'taxIdType'> {
  const digits = textOf(taxId, 'FARMER_TAXID_BAD').replace(/[\s-]/g, '')
  if (!/^(\d{10}|\d{11})$/.test(digits)) throw new Refusal(400, 'FARMER_TAXID_BAD')
  return { taxId: digits, taxIdType: digits.length === 10 ? 'nip' : 'pesel' }
}

/**
 * Name, address and tax number are touched only when the input has them. They are read before
 * anything is assigned, so a refusal here leaves the record as it was.
 */
function change(farmer: StoredFarmer, input: FarmerInput) {
  const { name, address, taxId, ...rest } = input
  Object.assign(farmer, {
    ...rest,
    ...(name !== undefined && { name: textOf(name) }),
    ...(address !== undefined && { address: textOf(address) }),
    ...(taxId !== undefined && readTaxId(taxId)),
  })
}

export const farmerEndpoints: Endpoint[] = [
  goodsReceivers('GET', '/farmers', ({ venue }) => farmersOf(venue).filter(({ active }) => active)),

  staff('GET', '/farmers/buyer', ({ venue }) => buyerOf(venue)),

  /** Whoever comes back brings their history along. */
  goodsReceivers<FarmerInput>('POST', '/farmers', (call) => {
    const { venue, body } = call
    const identity = readTaxId(body.taxId)
    const named = { name: textOf(body.name), address: textOf(body.address) }
    // Compares bare digits, and looks among inactive farmers as well. A match keeps its id, and
    // active: true below puts it back on the list.
    const known = farmersOf(venue).find(({ taxId }) => taxId === identity.taxId)
    const farmer = known ?? { ...unsigned, ...identity, ...named, id: newId() }
    change(farmer, { ...body, active: true })
    if (!known) farmersOf(venue).push(farmer)
    return farmer
  }),

  goodsReceivers<FarmerInput>('PATCH', '/farmers/:id', ({ venue, params, body }) => {
    const farmer = findFarmer(venue, params.id)
    const { declarationDate } = body
    // Another paper is another signature.
    if (declarationDate !== undefined && declarationDate !== farmer.declarationDate) {
      // This comes before change, so a body that carries declarationSigned along with the new date
      // still has the last word.
      farmer.declarationSigned = false
    }
    change(farmer, body)
    return farmer
  }),

  staff('GET', '/market-intake/vat-status', ({ venue }) => {
    const { nip } = settingsOf(venue)
    const exempt = nip === '9999999999'
    return { vatStatus: nip ? (exempt ? 'exempt' : 'active') : null }
  }),
]
