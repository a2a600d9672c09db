import type { PromoConfig, PromoMatch } from '../../../src/stock/promotions/records.ts'
import { staff, type Endpoint } from '../../server/endpoint.ts'
import { textsOf } from '../../server/inputs.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { checkKeepsStock } from '../../venue/access.ts'
import { chains, offersOfToday } from './offers.ts'

const configOf = stateOf((venue: Venue): PromoConfig => {
  return { networks: venue.isNew ? [] : ['Kram', 'Spichlerz'], optedOut: false }
})

/** Words long enough to mean something, without their endings. */
function stems(name: string): string[] {
  const words = name.toLowerCase().split(/[^\p{L}]+/u)
  return words.filter((word) => word.length > 3).map((word) => word.slice(0, 5))
}

export const promotionEndpoints: Endpoint[] = [
  staff('GET', '/promo/config', (call) => {
    checkKeepsStock(call)
    return configOf(call.venue)
  }),

  staff<{ networks?: unknown }>('PUT', '/promo/config', (call) => {
    checkKeepsStock(call)
    const networks = textsOf(call.body.networks)
    Object.assign(configOf(call.venue), { networks, optedOut: networks.length === 0 })
  }),

  staff('GET', '/promo/networks', () => {
    const offers = offersOfToday()
    const count = (name: string) => offers.filter(({ network }) => network === name).length
    return {
      networks: [...chains, 'Dwór Delikatesy'].map((name) => {
        return { name, activePromoCount: count(name) }
      }),
    }
  }),

  staff<{ skladniki?: unknown }>('POST', '/promo/lookup', (call) => {
    checkKeepsStock(call)
    const { networks } = configOf(call.venue)
    const offers = offersOfToday().filter(({ network }) => networks.includes(network))
    const matches = textsOf(call.body.skladniki).map((skladnik): PromoMatch => {
      const wanted = stems(skladnik)
      const promotions = offers.filter(({ rawName }) =>
        stems(rawName).some((stem) => wanted.includes(stem)),
      )
      return { skladnik, matched: promotions.length > 0, promotions }
    })
    return { matches }
  }),
]
