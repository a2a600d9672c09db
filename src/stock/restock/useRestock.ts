import { computed } from 'vue'
import { oneSaveForEach } from '@/components/editing/oneSaveAtATime'
import { usePendingEdits } from '@/components/editing/usePendingEdits'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { isAlike } from '@/core/keepUnchanged'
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
  const {
    answer: stored,
    loading,
    failing,
    load,
    show,
  } = useLiveAnswer(async () => (await apiCall<RestockReply>('/restock')).categories, {
    // The last one tells of thresholds that a colleague has set. They are sent together, so whoever
    // changes one of them has to know the others.
    follows: ['stock.changed', 'menu.changed', 'shopping.changed'],
    debounce: settleFor,
  })
  const { changes, change, withEdits, settle } = usePendingEdits<Thresholds>()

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
    if (!stored.value) return
    const withThese = stored.value.map((category) => ({
      ...category,
      items: category.items.map((item) => (item.id === id ? { ...item, ...thresholds } : item)),
    }))
    show(withThese)
    if (loading.value) void load()
  }

  /** Without an answer, only the list can say what became of them. */
  async function areKept(id: string, thresholds: Thresholds) {
    await load()
    const dishes = (stored.value ?? []).flatMap((category) => category.items)
    const dish = dishes.find((one) => one.id === id)
    return !!dish && isAlike({ ...dish, ...thresholds }, dish)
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
    failing.failure.value = ''
    try {
      await apiCall(`/restock/items/${id}`, { method: 'PATCH', body })
      keep(id, body)
    } catch (error) {
      if (!outcomeUnknown(error) || !(await areKept(id, body))) failing.refuse(error)
    }
    // Refused, the dish is as the server has it; what was typed since is still to be sent.
    settle(typed)
  }
  const save = oneSaveForEach(send)

  return {
    failure: failing.failure,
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
