/*
 * Keeps each venue's choice of shop networks and looks up ingredient names among today's offers
 * from them. The config routes read and rewrite one object per venue, and the lookup reads the
 * same object, so a new choice counts from the next lookup on. Names match by shared word stems
 * rather than by equality.
 */
import type { PromoConfig, PromoMatch } from '../../../src/stock/promotions/records.ts'
import { staff, type Endpoint } from '../../server/endpoint.ts'
import { textsOf } from '../../server/inputs.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { stockKeepers } from '../../venue/rights.ts'
import { chains, offersOfToday } from './offers.ts'

const configOf = stateOf((venue: Venue): PromoConfig => {
  return { networks: venue.isNew ? [] : ['Kram', 'Spichlerz'], optedOut: false }
})

/** Words long enough to mean something, without their endings. */
function stems(name: string): string[] {
  // Cuts at whatever isn't a letter, so "Masło extra 82%" leaves "masło" and "extra".
  const words = name.toLowerCase().split(/[^\p{L}]+/u)
  return words.filter((word) => word.length > 3).map((word) => word.slice(0, 5))
}

export const promotionEndpoints: Endpoint[] = [
  stockKeepers('GET', '/promo/config', ({ venue }) => configOf(venue)),

  stockKeepers<{ networks?: unknown }>('PUT', '/promo/config', ({ body, venue }) => {
    const networks = textsOf(body.networks)
    // Choosing no network at all is what counts as opting out.
    Object.assign(configOf(venue), { networks, optedOut: networks.length === 0 })
  }),

  staff('GET', '/promo/networks', () => {
    const offers = offersOfToday()
    const count = (name: string) => offers.filter(({ network }) => network === name).length
    return {
      networks: [...chains, 'Dwór Delikatesy'].map((name) => {
        // No offer bears the name added after the chains, so its count is 0, while Kram has 3.
        return { name, activePromoCount: count(name) }
      }),
    }
  }),

  stockKeepers<{ skladniki?: unknown }>('POST', '/promo/lookup', ({ venue, body }) => {
    const { networks } = configOf(venue)
    const offers = offersOfToday().filter(({ network }) => networks.includes(network))
    const matches = textsOf(body.skladniki).map((skladnik): PromoMatch => {
      const wanted = stems(skladnik)
      // One stem in common is enough: "Połówka kaczki" gives "połów" and "kaczk", which finds
      // "Kaczka tuszka" too. A name with only short words has no stems and matches nothing.
      const promotions = offers.filter(({ rawName }) =>
        stems(rawName).some((stem) => wanted.includes(stem)),
      )
      return { skladnik, matched: promotions.length > 0, promotions }
    })
    return { matches }
  }),
]
