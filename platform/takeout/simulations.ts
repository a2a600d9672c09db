import { allItems } from '../menu/menu.ts'
import { quoteLines } from '../menu/prices/quote.ts'
import { sim, type Simulation } from '../server/simulation.ts'
import type { Venue } from '../server/world.ts'
import { finish } from '../service/stations/cooking.ts'
import { usualOptions } from '../service/seed/evening.ts'
import { nextNumber, openTakeout } from './orders.ts'

interface GuestTakeout {
  channel?: 'pickup' | 'delivery'
  dish?: string
  qty?: number
  /** So many guests order the same. */
  count?: number
  /** Where a courier has to go. */
  address?: string
  /** Pays at the door; without it, it is paid. */
  collect?: 'cash' | 'card'
  /** The kitchen has made it already. */
  made?: boolean
}

/** Another venue has another menu. */
function usualDish(venue: Venue): string {
  const ids = allItems(venue).map(({ id }) => id)
  return ids.find((id) => id === 'zurek-na-zakwasie') ?? ids[0] ?? ''
}

export const takeoutSimulations: Simulation[] = [
  /** Ordered and paid in the guest app. */
  sim<GuestTakeout>('/guest/takeout', (call) => {
    const { channel = 'pickup', dish: menuItemId = usualDish(call.venue), qty = 1 } = call.body
    const optionIds = usualOptions(call.venue, menuItemId)
    const lines = [{ menuItemId, qty, optionIds }]
    const { packagingTotal, bagFee } = quoteLines(call.venue, lines, { packed: true })
    const { address: addressLine = 'ul. Krucza 5', collect: collectMethod, made } = call.body
    const brought = () => ({
      addressLine,
      addressCity: 'Warszawa',
      deliveryFee: 9.9,
      delivery: { collectMethod },
      // The counter asks nobody for what the courier gets at the door.
      ...(collectMethod && { payment: 'at_door' as const }),
    })
    return Array.from({ length: call.body.count ?? 1 }, () => {
      const session = openTakeout(
        call,
        {
          channel,
          serveMode: 'togo',
          pickupCode: nextNumber(call.venue),
          slotAt: new Date(Date.now() + 30 * 60_000).toISOString(),
          payment: collectMethod ? 'on_pickup' : 'online',
          needsPickupCheck: channel === 'pickup',
          pin: '4821',
          contactName: 'Magda',
          contactPhone: '+48 601 222 333',
          packagingTotal,
          bagFee,
          ...(channel === 'delivery' && brought()),
        },
        lines,
      )
      if (made) finish(call, session, session.lines)
      return { sessionId: session.id, number: session.takeout.pickupCode }
    })
  }),
]
