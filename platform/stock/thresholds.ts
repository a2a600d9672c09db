/*
 * Shows how many portions of each dish the stock allows, and lets management set the limits below
 * which a dish counts as low or critical. Reading derives counts and statuses from the menu and
 * the stock; changing stores the limits on the menu item and then asks about shortages again.
 */
import type { RestockItem, RestockReply } from '../../src/stock/restock/records.ts'
import { restockStatus } from '../../src/stock/restockStatus.ts'
import { stationKind } from '../floor/stations.ts'
import { changeItem, findItem, menuOf } from '../menu/menu.ts'
import type { Endpoint } from '../server/endpoint.ts'
import { numberOf } from '../server/inputs.ts'
import type { Venue } from '../server/world.ts'
import { management } from '../venue/rights.ts'
import { portionGoods } from './goods.ts'
import { portionCounter } from './portions.ts'
import { askAboutShortages } from './restock.ts'

/** Every dish under watch, with how many portions there are. */
function watchedDishes(venue: Venue): RestockReply {
  // One counter serves all dishes of this reply.
  const countPortions = portionCounter(venue)
  const categories = menuOf(venue).map(({ id, name, items }) => ({
    id,
    name,
    items: items
      .filter((item) => item.productId || portionGoods(venue, item).size > 0)
      .map((item): RestockItem => {
        const { minPortions, criticalPortions, stockMonitored, isAvailable } = item
        const watched = {
          id: item.id,
          name: item.name,
          prepKind: stationKind(venue, item.prepStationId) ?? ('' as const),
          isAvailable,
          direct: item.productId !== null,
          stockMonitored,
          portions: countPortions(item),
          minPortions,
          criticalPortions,
        }
        // The status is not stored but derived from the very fields that are sent, so the two
        // cannot disagree within a reply.
        return { ...watched, status: restockStatus(watched) }
      }),
  }))
  const all = categories.flatMap(({ items }) => items)
  const count = (status: RestockItem['status']) =>
    all.filter((item) => item.status === status).length
  // Dishes tied directly to a product are left out of this count, even when they are monitored.
  const monitoredCount = all.filter(
    ({ stockMonitored, direct }) => stockMonitored && !direct,
  ).length
  return {
    categories: categories.filter(({ items }) => items.length),
    summary: { lowCount: count('low'), criticalCount: count('critical'), monitoredCount },
  }
}

type Thresholds = Pick<RestockItem, 'minPortions' | 'criticalPortions' | 'stockMonitored'>

export const thresholdEndpoints: Endpoint[] = [
  management('GET', '/restock', ({ venue }) => watchedDishes(venue)),

  management<Thresholds>('PATCH', '/restock/items/:id', (call) => {
    const { minPortions, criticalPortions, stockMonitored } = call.body
    // The three settings are written together, and anything but a literal true for stockMonitored
    // switches monitoring off.
    changeItem(call.venue, findItem(call.venue, call.params.id).id, {
      minPortions: numberOf(minPortions, 0, 100_000),
      criticalPortions: numberOf(criticalPortions, 0, 100_000),
      stockMonitored: stockMonitored === true,
    })
    // This follows the change, so that shortages are judged by the new limits.
    askAboutShortages(call)
    call.publish('shopping.changed')
  }),
]
