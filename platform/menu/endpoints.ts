import { adjustingEndpoints } from './adjusting.ts'
import { menuEditingEndpoints } from './editing.ts'
import { optionEndpoints } from './options.ts'
import { packagingEndpoints } from './packaging.ts'
import { setEndpoints } from './sets.ts'
import { boardEndpoints } from './board.ts'
import { bulkEndpoints } from './bulk.ts'
import { couponEndpoints } from './coupons.ts'
import { favouriteEndpoints } from './favourites.ts'
import { exchangeRateEndpoints } from './exchangeRates.ts'
import { photoEndpoints } from './photos.ts'
import { promotionEndpoints } from './promotions.ts'
import { quoteEndpoints } from './quote.ts'
import { sheetEndpoints } from './sheets.ts'
import { spokenWordEndpoints } from './spokenWords.ts'
import { staffDiscountEndpoints } from './staffDiscounts.ts'
import { menuTextEndpoints } from './texts.ts'

export const menuEndpoints = [
  ...adjustingEndpoints,
  ...menuEditingEndpoints,
  ...optionEndpoints,
  ...packagingEndpoints,
  ...setEndpoints,
  ...favouriteEndpoints,
  ...boardEndpoints,
  ...bulkEndpoints,
  ...couponEndpoints,
  ...exchangeRateEndpoints,
  ...menuTextEndpoints,
  ...photoEndpoints,
  ...promotionEndpoints,
  ...quoteEndpoints,
  ...sheetEndpoints,
  ...spokenWordEndpoints,
  ...staffDiscountEndpoints,
]
