/*
 * Joins the endpoint lists of the menu and its offers into one and passes each endpoint through
 * the same wrapper. Reads stay as they are; every other method first asks for the venue's service
 * and then runs its own answer.
 */
import { staff, type Endpoint } from '../server/endpoint.ts'
import { serviceOf } from '../service/service.ts'
import { adjustingEndpoints } from './editing/adjusting.ts'
import { menuAssistantEndpoints } from './assistants/endpoints.ts'
import { boardEndpoints } from './board.ts'
import { bulkEndpoints } from './editing/bulk.ts'
import { couponEndpoints } from './prices/coupons.ts'
import { menuEditingEndpoints } from './editing/editing.ts'
import { exchangeRateEndpoints } from './prices/exchangeRates.ts'
import { favouriteEndpoints } from './favourites.ts'
import { menuImportEndpoints } from './editing/import.ts'
import { optionEndpoints } from './options.ts'
import { packagingEndpoints } from './packaging.ts'
import { packagingPriceEndpoints } from './packagingPrices.ts'
import { photoEndpoints } from './photos.ts'
import { advisorEndpoints } from '../offers/advisor/endpoints.ts'
import { promotionEndpoints } from '../offers/promotions/endpoints.ts'
import { setEndpoints } from './sets.ts'
import { sheetEndpoints } from './sheets.ts'
import { spokenWordEndpoints } from './spokenWords.ts'
import { staffDiscountEndpoints } from './prices/staffDiscounts.ts'
import { menuTextEndpoints } from './texts.ts'

/** The evening's orders were taken from the menu as it was before anybody changed it. */
function afterOrders(endpoint: Endpoint): Endpoint {
  const { method, path, answer } = endpoint
  if (method === 'GET') return endpoint
  // Only the outer layer is made anew here. Whatever an endpoint checks inside its own answer
  // still runs, because that answer is called from within.
  return staff(method, path, (call) => {
    // Called for its effect, as the result is dropped. It must stay ahead of the answer, which may
    // already change the menu.
    serviceOf(call.venue)
    // The endpoints expect bodies of different types, so no single call type would fit them all.
    return answer(call as never)
  })
}

/**
 * A list added here gets the wrapper along with the rest, so its endpoints needn't ask for the
 * service themselves.
 */
export const menuEndpoints = [
  ...advisorEndpoints,
  ...adjustingEndpoints,
  ...boardEndpoints,
  ...bulkEndpoints,
  ...couponEndpoints,
  ...exchangeRateEndpoints,
  ...favouriteEndpoints,
  ...menuAssistantEndpoints,
  ...menuEditingEndpoints,
  ...menuImportEndpoints,
  ...menuTextEndpoints,
  ...optionEndpoints,
  ...packagingEndpoints,
  ...packagingPriceEndpoints,
  ...photoEndpoints,
  ...promotionEndpoints,
  ...setEndpoints,
  ...sheetEndpoints,
  ...spokenWordEndpoints,
  ...staffDiscountEndpoints,
].map(afterOrders)
