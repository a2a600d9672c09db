/*
 * Counts the entries waiting behind the tabs, all tabs at once, and marks a closed tab whose
 * number has risen. `count` asks the endpoint that belongs to a tab's board, `note` writes the
 * answer into two refs, and the watcher takes the mark off a tab once it is opened. Nothing here
 * starts a count by itself: the caller has to run `count`.
 */
import { shallowRef, watch, type Ref } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import type { DeliveryQueue } from '@/courier/records'
import type { TakeoutOrder } from '@/takeout/records'
import type { DeskTab } from './layout'

/** How much waits behind each tab. A hidden tab whose count grows asks for a look. */
export function useTabCounts(tabs: Ref<DeskTab[]>, openKey: Ref<string>) {
  // A shallow ref notices only a new value, so both of these are replaced whole and not changed in
  // place.
  const counts = shallowRef<Record<string, number>>({})
  const blinking = shallowRef<ReadonlySet<string>>(new Set())
  const beginCount = dropLateAnswers()

  function note(key: string, count: number) {
    // A tab not counted before stands at 0, so its first count of 1 already marks it. A fall from
    // 3 to 2 doesn't, and leaves an earlier mark alone.
    const grown = count > (counts.value[key] ?? 0)
    if (grown && key !== openKey.value) blinking.value = new Set([...blinking.value, key])
    counts.value = { ...counts.value, [key]: count }
  }

  async function count() {
    const isNewest = beginCount()
    await Promise.all(
      tabs.value.map(async (tab) => {
        // A failed request keeps the tab's last count, and can't make `Promise.all` give up on the
        // others.
        const waiting = await countWaiting(tab).catch(() => null)
        if (waiting !== null && isNewest()) note(tab.key, waiting)
      }),
    )
  }

  watch(openKey, (opened) => {
    blinking.value = new Set([...blinking.value].filter((key) => key !== opened))
  })

  return { counts, blinking, count }
}

async function countWaiting({ board, stationId }: DeskTab): Promise<number> {
  if (board === 'sala') {
    return (await apiCall<unknown[]>('/sessions/ready', { silentBackground: true })).length
  }
  if (board === 'lada') {
    const orders = await apiCall<TakeoutOrder[]>('/takeout', { silentBackground: true })
    return orders.filter(({ status }) => status !== 'delivering').length
  }
  if (board === 'kurier') {
    const { orders } = await apiCall<DeliveryQueue>('/delivery/queue', {
      query: { v: 2 },
      silentBackground: true,
    })
    return orders.filter(({ status }) => status === 'ready').length
  }
  const query = { kind: board, stationId, v: 2 }
  const queue = await apiCall<unknown[] | { orders?: unknown[] }>('/station/queue', { query })
  // The answer is a bare list or an object around one; an object without `orders` counts as 0.
  return (Array.isArray(queue) ? queue : (queue.orders ?? [])).length
}
