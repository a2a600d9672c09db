import { computed, ref, shallowRef } from 'vue'
import { oneSaveForEach } from '@/components/editing/oneSaveAtATime'
import { usePendingEdits } from '@/components/editing/usePendingEdits'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { onLive } from '@/core/live/onLive'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import type { RestockItem, RestockReply } from './records'
import { restockStatus } from '../restockStatus'

type Thresholds = Pick<RestockItem, 'minPortions' | 'criticalPortions' | 'stockMonitored'>

/** One step of the service brings several events at once. */
const settleFor = 400

const whole = (portions: number) => Math.max(0, Math.round(portions || 0))

/**
 * At how many portions the goods of a dish are bought. What somebody is changing is kept beside the
 * list until the server has it, so that no reload takes it away.
 */
export function useRestock() {
  const { failure, refuse, failToLoad, loaded } = useBoardFailure()
  const stored = shallowRef<RestockReply['categories']>()
  const loading = ref(false)
  const nextAnswer = dropLateAnswers()
  const { changes, change, withEdits, settle, clear } = usePendingEdits<Thresholds>()

  async function load() {
    const isNewest = nextAnswer()
    const isTheirs = sameSession()
    loading.value = true
    try {
      const { categories } = await apiCall<RestockReply>('/restock')
      if (!isTheirs() || !isNewest()) return
      stored.value = categories
      loaded()
    } catch (error) {
      if (isTheirs()) failToLoad(error)
    }
    loading.value = false
  }

  onEachSession(() => {
    stored.value = undefined
    clear()
    return load()
  })
  onLive(['stock.changed', 'menu.changed', 'reconnected'], load, { debounce: settleFor })

  /** The dishes as they will stand, before the server has answered. */
  const categories = computed(() =>
    (stored.value ?? []).map((category) => ({
      ...category,
      items: category.items.map((item) => {
        const shown = withEdits(item)
        return { ...shown, status: restockStatus(shown) }
      }),
    })),
  )
  const items = computed(() => categories.value.flatMap((category) => category.items))
  const count = (status: RestockItem['status']) =>
    items.value.filter((item) => item.status === status).length

  /** The server has these now; a reload that was asked for earlier doesn't know them, so it begins anew. */
  function keep(id: string, thresholds: Thresholds) {
    nextAnswer()()
    if (loading.value) void load()
    stored.value = stored.value?.map((category) => ({
      ...category,
      items: category.items.map((item) => (item.id === id ? { ...item, ...thresholds } : item)),
    }))
  }

  async function send(id: string) {
    const item = items.value.find((one) => one.id === id)
    if (!item) return
    const typed = new Map([[id, changes.value.get(id) ?? {}]])
    const body = {
      minPortions: whole(item.minPortions),
      criticalPortions: whole(item.criticalPortions),
      stockMonitored: item.stockMonitored,
    }
    try {
      await apiCall(`/restock/items/${id}`, { method: 'PATCH', body })
      keep(id, body)
    } catch (error) {
      refuse(error)
    }
    // Refused, the dish is as the server has it; what was typed since is still to be sent.
    settle(typed)
  }
  const save = oneSaveForEach(send)

  return {
    failure,
    loading,
    isLoaded: computed(() => stored.value !== undefined),
    load,
    categories,
    lowCount: computed(() => count('low')),
    criticalCount: computed(() => count('critical')),
    change,
    save,
  }
}
