import { shallowReactive, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import type { StockBatch, StockProduct } from '../records'

/** The cards whose details are open, and what each of those holds by purchase. */
export function useOpenCards(cards: () => readonly StockProduct[]) {
  const open = shallowReactive(new Set<string>())
  const batches = shallowReactive(new Map<string, readonly StockBatch[]>())
  const orders = new Map<string, ReturnType<typeof dropLateAnswers>>()

  async function loadBatches(id: string) {
    const beginLoad = orders.get(id) ?? dropLateAnswers()
    orders.set(id, beginLoad)
    const isNewest = beginLoad()
    try {
      // Beside the page's own thread, which has the card to open.
      const path = `/products/${id}/batches`
      const reply = await apiCall<{ open: StockBatch[] }>(path, { recurring: true })
      if (isNewest()) batches.set(id, reply.open)
    } catch {
      // What was there stays; the card itself says the rest.
    }
  }

  function toggle(id: string) {
    if (open.delete(id)) return
    open.add(id)
    void loadBatches(id)
  }

  /** After something that moved goods between batches. */
  function reloadOpen(id?: string) {
    for (const one of open) if (!id || id === one) void loadBatches(one)
  }

  // Sales and deliveries go on while somebody reads.
  watch(cards, (now, before) => {
    const quantities = new Map(before.map((card) => [card.id, card.quantity]))
    for (const { id, quantity } of now) {
      if (open.has(id) && quantities.get(id) !== quantity) void loadBatches(id)
    }
  })

  return { open, batches, toggle, reloadOpen }
}

export type OpenCards = ReturnType<typeof useOpenCards>
