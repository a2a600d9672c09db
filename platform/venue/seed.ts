/*
 * Builds the settings that a venue starts with. A new venue gets tip amounts alone. Any other gets
 * the common evening set, with the entries listed under its name laid over it.
 */
import type { VenueSettings } from '../../src/venue/records.ts'
import { cardIdOf } from '../seed/idOf.ts'
import type { Venue } from '../server/world.ts'

/**
 * The common base for venues that aren't new. The bag's product id is worked out once, as the
 * module loads.
 */
const evening: Partial<VenueSettings> = {
  legalName: 'Demo Gastronomia sp. z o.o.',
  nip: '1234563218',
  street: 'ul. Prosta 1, lok. 5',
  postalCode: '00-838',
  city: 'Warszawa',
  country: 'PL',
  phone: '+48 22 555 01 23',
  email: 'kontakt@demo.pl',
  defaultLanguage: 'pl',
  currencySymbol: 'zł',
  currency: 'pln',
  slug: 'demo',
  fiscalPrinterModel: 'novitus',
  fiscalPrinterDevice: 'bono',
  invoiceIssuer: 'morenta',
  fiscalGeoLog: false,
  // Tests and trials run far from Warsaw.
  staffGeofenceEnabled: false,
  deliveryBon: true,
  reservationsEnabled: true,
  counterSaleEnabled: true,
  eventsEnabled: true,
  selfOrderActive: true,
  takeoutEnabled: true,
  takeoutPickup: true,
  takeoutDelivery: true,
  stockTrackingEnabled: true,
  buffetEnabled: true,
  packagingBagProductId: cardIdOf('Torba papierowa'),
  packagingBagQty: 1,
  packagingCharge: true,
  packagingBagCharge: true,
  aggregatorProviders: [
    { key: 'pyszne', courier: 'mixed' },
    { key: 'glovo', courier: 'theirs' },
  ],
  pagersEnabled: true,
  pagerCount: 20,
  pagerInput: 'buttons',
  tipEnabled: true,
  tipForced: false,
  tipDefaultPercent: 10,
  tipAmounts: [5, 10, 20],
  venueTypes: ['restaurant'],
  amenities: ['high_chair', 'dogs_allowed', 'terrace'],
  wifiMode: 'password',
  wifiSsid: 'Demo goście',
  wifiPassword: 'pierogi-2027',
  portionSizesEnabled: true,
  portionMode: 'auto',
  tableQrMode: 'static',
  tableServiceEnabled: true,
  usesEpaper: false,
  virtualOrders: true,
  selfServiceEnabled: true,
  numberQueueEnabled: true,
  hotelMode: false,
}

/**
 * Found by the exact name of the venue, so an entry here has to be renamed together with its
 * venue. Only what differs from the evening set needs to be listed.
 */
const sisters: Record<string, Partial<VenueSettings>> = {
  'Demo nad Wisłą': {
    nip: '9999999999',
    street: 'ul. Wybrzeże Kościuszkowskie 20',
    slug: 'demo-nad-wisla',
    usesEpaper: true,
    tableQrMode: 'dynamic',
    hotelMode: true,
  },
  'Demo w parku': { nip: '', street: 'al. Ujazdowskie 6', slug: 'demo-w-parku' },
}

/** A new venue has said nothing yet, so that every default is seen. Without amounts, no tip could be noted. */
export function seedSettings({ name, isNew }: Venue): Partial<VenueSettings> {
  // Later spreads win: 'Demo nad Wisłą' gets its own slug and hotelMode true, but keeps the
  // tipDefaultPercent of 10. A name that isn't listed spreads undefined, which adds nothing. The
  // copy is shallow, so lists such as amenities are shared between venues and must be replaced,
  // not changed in place.
  return isNew ? { tipAmounts: [5, 10, 20] } : { ...evening, ...sisters[name] }
}
