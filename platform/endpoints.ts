/*
 * Gathers the endpoint lists of the platform's areas into one array for whoever serves them. The
 * areas define their own paths and handlers; here they are just put side by side, and some, such
 * as the courier list, have been joined from smaller ones before.
 */
import { accountEndpoints } from './account/endpoints.ts'
import { avatarEndpoints } from './account/photos.ts'
import { bookEndpoints } from './books/endpoints.ts'
import { buffetEndpoints } from './buffet/endpoints.ts'
import { courierEndpoints } from './courier/endpoints.ts'
import { fiscalEndpoints } from './fiscal/endpoints.ts'
import { floorEndpoints } from './floor/endpoints.ts'
import { menuEndpoints } from './menu/endpoints.ts'
import { tableCodeEndpoints } from './offers/codes/tableCodes.ts'
import { kioskEndpoints } from './offers/kiosks.ts'
import { loyaltyEndpoints } from './offers/loyalty.ts'
import { messageEndpoints } from './messages/messages.ts'
import { prepEndpoints } from './prep/endpoints.ts'
import { recipeEndpoints } from './recipes/endpoints.ts'
import { reservationEndpoints } from './reservations/endpoints.ts'
import type { Endpoint } from './server/endpoint.ts'
import { scheduleEndpoints } from './schedule/endpoints.ts'
import { serviceEndpoints } from './service/endpoints.ts'
import { staffEndpoints } from './staff/endpoints.ts'
import { statsEndpoints } from './stats/endpoints.ts'
import { stockEndpoints } from './stock/endpoints.ts'
import { supportEndpoints } from './help/endpoints.ts'
import { takeoutEndpoints } from './takeout/endpoints.ts'
import { translationEndpoints } from './texts/translations.ts'
import { venueEndpoints } from './venue/endpoints.ts'

/**
 * A new list has to be imported and spread here to be part of the result. The spread copies the
 * entries once, when this module loads, so an endpoint added to an area's list later doesn't show
 * up. The entries stand in alphabetical order of their names, not of their folders:
 * supportEndpoints, for one, comes from help.
 */
export const endpoints: Endpoint[] = [
  ...accountEndpoints,
  ...avatarEndpoints,
  ...bookEndpoints,
  ...buffetEndpoints,
  ...courierEndpoints,
  ...fiscalEndpoints,
  ...floorEndpoints,
  ...kioskEndpoints,
  ...loyaltyEndpoints,
  ...menuEndpoints,
  ...messageEndpoints,
  ...prepEndpoints,
  ...recipeEndpoints,
  ...reservationEndpoints,
  ...scheduleEndpoints,
  ...serviceEndpoints,
  ...staffEndpoints,
  ...statsEndpoints,
  ...stockEndpoints,
  ...supportEndpoints,
  ...tableCodeEndpoints,
  ...takeoutEndpoints,
  ...translationEndpoints,
  ...venueEndpoints,
]
