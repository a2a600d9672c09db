/*
 * Holds the seeded suppliers and storage places, and tells from a good's category which of them it
 * belongs to. Records get their ids from their names through idOf, and supplierOf builds the same
 * ids from names written out again. Whoever renames a supplier must therefore do so in both spots,
 * or cards will point to an id that no supplier has. The places carry their categories themselves,
 * and the list of all categories is read off them.
 */
import type { Warehouse } from '../../../src/stock/places/records.ts'
import type { Supplier } from '../../../src/stock/suppliers/records.ts'
import { idOf } from '../../seed/idOf.ts'

/**
 * The blank that every supplier below starts from. Some of its values do count: Hurtownia Smakosz
 * names no city and so gets Warszawa, and those that give no lead time have one day.
 */
export const noSupplier: Supplier = {
  id: '',
  name: '',
  nip: '',
  street: '',
  postalCode: '',
  city: 'Warszawa',
  contactName: '',
  phone: '',
  email: '',
  acceptsEmailOrders: false,
  minOrderValue: 0,
  deliveryDays: '',
  leadTimeDays: 1,
  notes: '',
  isActive: true,
  isSelfPurchase: false,
  productCount: 0,
}

/**
 * What is given comes last in the spread, so it wins over the blank.
 */
function supplier(name: string, given: Partial<Supplier>): Supplier {
  return { ...noSupplier, id: idOf(name), name, ...given }
}

/**
 * The first entry, for the venue's own shopping, is not one that supplierOf picks for any
 * category. Ryby z Zalewu is inactive and yet stays the supplier of fish.
 */
export const suppliers = [
  supplier('Zakup własny', {
    isSelfPurchase: true,
    notes: 'Bazar na Polnej, w soboty od szóstej.',
  }),
  supplier('Zielony Targ', {
    nip: '5213017228',
    street: 'ul. Rolnicza 14',
    postalCode: '05-850',
    city: 'Ożarów Mazowiecki',
    contactName: 'Hanna Sowa',
    phone: '+48 600 555 101',
    email: 'zamowienia@zielonytarg.example',
    minOrderValue: 150,
    deliveryDays: '1,2,3,4,5,6',
  }),
  supplier('Mięsny Dworek', {
    nip: '7251735694',
    street: 'ul. Folwarczna 3',
    postalCode: '05-500',
    city: 'Piaseczno',
    contactName: 'Jan Rzepka',
    phone: '+48 600 555 102',
    minOrderValue: 400,
    deliveryDays: '2,5',
    notes: 'Kaczki zamawiać dwa dni wcześniej.',
  }),
  supplier('Hurtownia Smakosz', {
    nip: '9542583988',
    street: 'ul. Składowa 8',
    postalCode: '02-220',
    phone: '+48 600 555 103',
    email: 'biuro@smakosz.example',
    acceptsEmailOrders: true,
    minOrderValue: 500,
    deliveryDays: '1,4',
    leadTimeDays: 2,
  }),
  supplier('Ryby z Zalewu', {
    nip: '8943014725',
    street: 'ul. Portowa 1',
    postalCode: '05-140',
    city: 'Serock',
    phone: '+48 600 555 104',
    isActive: false,
    notes: 'Zamknięte do wiosny.',
  }),
]

function place(name: string, kind: Warehouse['kind'], categorySlugs: string[]): Warehouse {
  return { id: idOf(name), name, kind, categorySlugs }
}

/**
 * A category stands in one place only. Listed twice, it would show up twice in stockCategories,
 * while placeOf would go on returning the first place. The order of places and of their slugs is
 * the order of that list.
 */
export const places = [
  place('Chłodnia', 'cold_room', [
    'meat',
    'poultry',
    'charcuterie',
    'fish-seafood',
    'dairy',
    'eggs',
    'semi-finished',
  ]),
  place('Zamrażarka', 'freezer', ['frozen']),
  place('Warzywniak', 'veg', ['vegetables', 'fruit', 'fresh-herbs']),
  place('Zaplecze baru', 'bar', [
    'coffee-tea',
    'bar-mixers',
    'soft-drinks',
    'beer',
    'wine',
    'spirits',
  ]),
  place('Magazyn suchy', 'dry', [
    'bakery',
    'flour-baking',
    'pasta',
    'rice-grains',
    'legumes',
    'spices-herbs',
    'oils-vinegars',
    'sauces-condiments',
    'canned-preserves',
    'sugar-sweeteners',
    'nuts-dried-fruit',
    'packaging',
  ]),
  place('Schowek na środki czystości', 'chemical', ['universal-cleaners', 'dishwashing-liquid']),
]

/**
 * These two lists only choose the supplier. They repeat slugs from the places above, so a renamed
 * slug has to change here too, or its goods go to the wholesaler.
 */
const greengrocer = ['vegetables', 'fruit', 'fresh-herbs']
const butcher = ['meat', 'poultry', 'charcuterie']

/**
 * Whatever isn't greengrocery, meat or fish falls to Hurtownia Smakosz, so an unknown slug gets a
 * supplier as well.
 */
export function supplierOf(category: string): string {
  if (greengrocer.includes(category)) return idOf('Zielony Targ')
  if (butcher.includes(category)) return idOf('Mięsny Dworek')
  return idOf(category === 'fish-seafood' ? 'Ryby z Zalewu' : 'Hurtownia Smakosz')
}

/**
 * Unlike supplierOf, this has no fallback: a category that no place lists gives null, and the card
 * then lies in no warehouse.
 */
export function placeOf(category: string): string | null {
  return places.find(({ categorySlugs }) => categorySlugs.includes(category))?.id ?? null
}

/** All categories of the store, in the order of its lists. */
export const stockCategories = places.flatMap(({ categorySlugs }) => categorySlugs)
