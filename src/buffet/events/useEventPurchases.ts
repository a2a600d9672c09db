import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import type { ShoppingList } from '@/stock/shopping/records'
import type { BuffetEvent, EventGoods, EventShoppingResult } from '../menu/records'
import { readPurchases } from './eventPurchases'

/** Names by id, asked for until they have come once. */
function namesFrom(path: '/products' | '/suppliers') {
  let names: ReadonlyMap<string, string> | undefined
  return async (): Promise<ReadonlyMap<string, string>> => {
    if (names) return names
    try {
      const all = await apiCall<{ id: string; name: string }[]>(path, { silentBackground: true })
      return (names = new Map(all.map(({ id, name }) => [id, name])))
    } catch {
      // Without them the rows still say what to buy.
      return new Map()
    }
  }
}

async function listedFor(event: BuffetEvent): Promise<EventGoods[]> {
  const list = await apiCall<ShoppingList>('/shopping', { silentBackground: true })
  const all: EventGoods[] = [...list.buy, ...list.radar, ...(list.ordered ?? [])]
  return all.filter(({ eventId }) => eventId === event.id)
}

/** Puts what an event takes onto the shopping list, and tells what that is. */
export function useEventPurchases(
  /** Reads the list of events again and gives this one as it is then. */
  reload: (id: string) => Promise<BuffetEvent | undefined>,
) {
  const { write } = createRepeatableWrite()
  const productNames = namesFrom('/products')
  const supplierNames = namesFrom('/suppliers')

  return async function count(event: BuffetEvent, leadDays: number) {
    const path = `/buffet/events/${event.id}/shopping`
    const reply = await write<EventShoppingResult>(path, { body: { leadDays } })
    const [listed, products, suppliers, current] = await Promise.all([
      listedFor(event).catch((failure: unknown) => {
        // Nobody may read that a wedding has all it takes because the list didn't come.
        if (!reply.rows && !reply.items && !reply.skipped) throw failure
        return []
      }),
      productNames(),
      supplierNames(),
      reload(event.id),
    ])
    return readPurchases(reply, listed, { products, suppliers }, current?.recipeCoverage)
  }
}
