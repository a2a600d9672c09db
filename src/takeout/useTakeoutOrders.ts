import { shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { useFreshIds } from '@/core/motion/useFreshIds'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import { keepUnchanged } from '@/core/keepUnchanged'
import type { TakeoutOrder } from './records'

interface Listing {
  /** Which of the open orders are listed. */
  lists: (order: TakeoutOrder) => boolean
  /** The closed venue isn't told of here. */
  silentBackground?: boolean
  loaded?: (orders: readonly TakeoutOrder[]) => void
  failed?: (error: unknown) => void
}

/** One step of an order's life brings several events at once. */
const settleFor = 100

/** The venue's open takeout orders, current while the component is there. */
export function useTakeoutOrders({ lists, silentBackground, loaded, failed }: Listing) {
  /** An order that hasn't changed stays the same record, so that only the others are drawn anew. */
  const orders = shallowRef<readonly TakeoutOrder[]>([])
  const { note, isFresh } = useFreshIds()
  const beginLoad = dropLateAnswers()

  async function load() {
    const isNewest = beginLoad()
    const isSameSession = sameSession()
    try {
      const reply = await apiCall<TakeoutOrder[]>('/takeout', { silentBackground, recurring: true })
      if (!isSameSession() || !isNewest()) return
      orders.value = keepUnchanged(orders.value, reply.filter(lists))
      note(orders.value.map(({ sessionId }) => sessionId))
      loaded?.(orders.value)
    } catch (error) {
      if (isSameSession() && isNewest()) failed?.(error)
    }
  }

  onEachSession(load)
  onLive(['takeout.changed', 'order.changed', 'reconnected'], load, { debounce: settleFor })

  return { orders, isFresh, load }
}
