import { shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { onEachSession } from '@/core/session/onEachSession'

interface CouriersReady {
  present: boolean
  names: string[]
}

/** Who delivers today; nothing until that is known. */
export function useCouriersReady() {
  const couriers = shallowRef<CouriersReady>()

  async function load() {
    const reply = await apiCall<CouriersReady>('/takeout/couriers-ready', {
      silentBackground: true,
    }).catch(() => undefined)
    if (reply) couriers.value = reply
  }

  onEachSession(load)
  onLive(['takeout.changed', 'order.changed', 'reconnected'], load, { debounce: 100 })

  return couriers
}
