import { sim, type Simulation } from '../server/simulation.ts'
import { usualOptions } from '../service/seed/evening.ts'
import { nextNumber, openTakeout } from './orders.ts'

interface GuestTakeout {
  channel?: 'pickup' | 'delivery'
  dish?: string
  qty?: number
  /** So many guests order the same. */
  count?: number
}

export const takeoutSimulations: Simulation[] = [
  /** Ordered and paid in the guest app. */
  sim<GuestTakeout>('/guest/takeout', (call) => {
    const { channel = 'pickup', dish: menuItemId = 'zurek-na-zakwasie', qty = 1 } = call.body
    const optionIds = usualOptions(call.venue, menuItemId)
    const address = { addressLine: 'ul. Krucza 5', addressCity: 'Warszawa', deliveryFee: 9.9 }
    return Array.from({ length: call.body.count ?? 1 }, () => {
      const { id: sessionId, takeout } = openTakeout(
        call,
        {
          channel,
          serveMode: 'togo',
          pickupCode: nextNumber(call.venue),
          slotAt: new Date(Date.now() + 30 * 60_000).toISOString(),
          payment: 'online',
          needsPickupCheck: channel === 'pickup',
          pin: '4821',
          contactName: 'Magda',
          contactPhone: '+48 601 222 333',
          ...(channel === 'delivery' && address),
        },
        [{ menuItemId, qty, optionIds }],
      )
      return { sessionId, number: takeout.pickupCode }
    })
  }),
]
