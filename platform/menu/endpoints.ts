import { boardEndpoints } from './board.ts'
import { couponEndpoints } from './coupons.ts'
import { favouriteEndpoints } from './favourites.ts'
import { exchangeRateEndpoints } from './exchangeRates.ts'
import { photoEndpoints } from './photos.ts'
import { promotionEndpoints } from './promotions.ts'
import { quoteEndpoints } from './quote.ts'
import { staffDiscountEndpoints } from './staffDiscounts.ts'
import { menuTextEndpoints } from './texts.ts'

export const menuEndpoints = [
  ...favouriteEndpoints,
  ...boardEndpoints,
  ...couponEndpoints,
  ...exchangeRateEndpoints,
  ...menuTextEndpoints,
  ...photoEndpoints,
  ...promotionEndpoints,
  ...quoteEndpoints,
  ...staffDiscountEndpoints,
]
