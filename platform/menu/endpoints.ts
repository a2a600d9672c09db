import { boardEndpoints } from './board.ts'
import { exchangeRateEndpoints } from './exchangeRates.ts'
import { photoEndpoints } from './photos.ts'
import { promotionEndpoints } from './promotions.ts'
import { quoteEndpoints } from './quote.ts'
import { menuTextEndpoints } from './texts.ts'

export const menuEndpoints = [
  ...boardEndpoints,
  ...exchangeRateEndpoints,
  ...menuTextEndpoints,
  ...photoEndpoints,
  ...promotionEndpoints,
  ...quoteEndpoints,
]
