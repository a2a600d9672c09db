import type { BuffetDayItem } from '../../src/buffet/records.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { textOf } from '../server/inputs.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { seedBuffet } from './seed.ts'

const buffetOf = stateOf((venue: Venue) => seedBuffet(venue))

function itemsOf(venue: Venue): BuffetDayItem[] {
  return buffetOf(venue).services.flatMap(({ items }) => items)
}

export const buffetEndpoints: Endpoint[] = [
  staff('GET', '/buffet', ({ venue }) => buffetOf(venue)),

  staff('POST', '/buffet/items/:id/delivered', ({ venue, params, publish }) => {
    const item = itemsOf(venue).find(({ id }) => id === params.id)
    if (!item) throw new Refusal(404, 'BUFFET_ITEM_NOT_FOUND')
    item.delivered = true
    publish('buffet.changed')
  }),

  staff<{ buffetItemId?: unknown; qty?: unknown }>('POST', '/buffet/refill-request', (call) => {
    const { venue, user, body, publish } = call
    const item = itemsOf(venue).find(({ id }) => id === textOf(body.buffetItemId))
    const qty = Number(body.qty)
    if (!item) throw new Refusal(404, 'BUFFET_ITEM_NOT_FOUND')
    if (!(qty > 0)) throw new Refusal(400, 'BAD_REQUEST')
    item.refillPending.push({ id: newId(), qty, requestedByName: user.firstName })
    publish('buffet.refill', { handledBy: item.handledBy, stationKind: item.handledBy })
  }),

  staff('POST', '/buffet/refills/:id/done', ({ venue, params, publish }) => {
    for (const item of itemsOf(venue)) {
      item.refillPending = item.refillPending.filter(({ id }) => id !== params.id)
    }
    publish('buffet.changed')
    publish('buffet.refill')
  }),
]
