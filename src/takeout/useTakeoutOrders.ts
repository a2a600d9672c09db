import { computed, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useFreshIds } from '@/core/motion/useFreshIds'
import type { TakeoutOrder } from './records'

interface Listing {
  /** Which of the open orders are listed. */
  lists: (order: TakeoutOrder) => boolean
  /** The closed venue isn't told of here. */
  silentBackground?: boolean
  /** For a screen that tells why the list couldn't be read. */
  failing?: BoardFailure
}

/** One step of an order's life brings several events at once. */
const settleFor = 100

/** The venue's open takeout orders, current while the component is there. */
export function useTakeoutOrders({ lists, silentBackground, failing }: Listing) {
  const { answer, loading, load } = useLiveAnswer(
    async () => {
      const all = await apiCall<TakeoutOrder[]>('/takeout', { silentBackground, recurring: true })
      return all.filter(lists)
    },
    { follows: ['takeout.changed', 'order.changed'], debounce: settleFor, failing },
  )
  const { note, isFresh } = useFreshIds()
  watch(answer, (orders) => orders && note(orders.map(({ sessionId }) => sessionId)))

  return {
    orders: computed((): readonly TakeoutOrder[] => answer.value ?? []),
    /** Without a list, nobody may say that there are no orders. */
    isKnown: computed(() => !!answer.value),
    loading,
    isFresh,
    load,
  }
}
