import type { BuffetDayItem, BuffetDayService } from '../../src/buffet/records.ts'
import { stationsOf } from '../floor/stations.ts'
import type { Venue } from '../server/world.ts'
import { buffetOf } from './day.ts'

/** A buffet's dish is made at the first station of its kind. */
function dishesAt(venue: Venue, stations: readonly { id: string }[]) {
  return buffetOf(venue)
    .services.filter(({ state }) => state === 'on')
    .flatMap((service) => service.items.map((item) => ({ service, item })))
    .filter(({ item }) => {
      const station = stationsOf(venue).find(({ kind }) => kind === item.handledBy)
      return stations.some(({ id }) => id === station?.id)
    })
}

function described(service: BuffetDayService, item: BuffetDayItem) {
  return {
    itemId: item.id,
    serviceId: service.id,
    serviceName: service.eventLabel || service.name,
    kind: 'buffet',
    name: item.name,
    unit: item.portionUnit,
    portion: item.portionPerCover,
  }
}

/** What the buffet still wants from these stations, as cards on their production list. */
export function buffetCards(venue: Venue, stations: readonly { id: string }[]) {
  return dishesAt(venue, stations)
    .filter(({ item }) => item.released && item.status === 'todo')
    .map(({ service, item }) => ({
      ...described(service, item),
      productionId: item.id,
      plannedQty: item.prepareTotal,
      dueAt: item.serveAt,
      fromFridge: item.fromFridge,
    }))
}

/** What waiters have asked for while guests eat: it goes among the stations' orders. */
export function refillRows(venue: Venue, stations: readonly { id: string }[]) {
  return dishesAt(venue, stations).flatMap(({ service, item }) =>
    item.refillPending.map(({ id, qty, requestedByName }) => ({
      ...described(service, item),
      refill: true,
      productionId: id,
      refillId: id,
      plannedQty: qty,
      requestedBy: requestedByName,
    })),
  )
}
