import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { numberOf } from '../server/inputs.ts'
import { newId } from '../server/world.ts'
import { buffetItems, buffetOf, findBuffetItem } from './day.ts'
import { buffetRecipes } from './seed.ts'

export const buffetEndpoints: Endpoint[] = [
  staff('GET', '/buffet', ({ venue }) => buffetOf(venue)),

  staff('POST', '/buffet/items/:id/delivered', ({ venue, params, publish }) => {
    findBuffetItem(venue, params.id).delivered = true
    publish('buffet.changed')
  }),

  staff<{ qty?: unknown }>('POST', '/buffet/items/:id/prepared', (call) => {
    const { venue, params, body, publish } = call
    const item = findBuffetItem(venue, params.id)
    if (item.status === 'done') return
    if (body?.qty !== undefined) item.prepareTotal = numberOf(body.qty, 0)
    item.status = 'done'
    publish('buffet.ready')
    publish('buffet.changed')
  }),

  staff('DELETE', '/buffet/items/:id/plan', ({ venue, params, publish }) => {
    for (const service of buffetOf(venue).services) {
      service.items = service.items.filter(({ id }) => id !== params.id)
    }
    publish('buffet.changed')
    return buffetOf(venue)
  }),

  staff('GET', '/buffet/items/:id/recipe', ({ venue, params }) => {
    return { lines: buffetRecipes[findBuffetItem(venue, params.id).name] ?? [] }
  }),

  staff<{ buffetItemId?: unknown; qty?: unknown }>('POST', '/buffet/refill-request', (call) => {
    const { venue, user, body, publish } = call
    const item = findBuffetItem(venue, body.buffetItemId)
    const qty = Number(body.qty)
    if (!(qty > 0)) throw new Refusal(400, 'BAD_REQUEST')
    item.refillPending.push({ id: newId(), qty, requestedByName: user.firstName })
    publish('buffet.refill', { handledBy: item.handledBy, stationKind: item.handledBy })
  }),

  staff('POST', '/buffet/refills/:id/done', ({ venue, params, publish }) => {
    for (const item of buffetItems(venue)) {
      item.refillPending = item.refillPending.filter(({ id }) => id !== params.id)
    }
    publish('buffet.changed')
    publish('buffet.refill')
  }),
]
