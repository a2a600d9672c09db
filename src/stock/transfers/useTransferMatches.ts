/*
 * Asks, venue by venue, under which card each good is kept there, and turns the answer into a
 * short hint for a planned quantity.
 */
import { shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLabels } from '@/core/i18n/labels'
import type { TransferMatch } from './records'
import { stockQuantityText } from '../unitLabels'
import type { TransferRow, TransferTarget } from './transferPlan'

type Matches = Partial<Record<string, readonly TransferMatch[]>>

/** Under which cards other venues keep the same goods. */
export function useTransferMatches() {
  const labels = useLabels()
  const matches = shallowRef<Matches>({})
  let lastLoad = 0

  async function load(rows: readonly TransferRow[], targets: readonly TransferTarget[]) {
    // A later load raises the number, so an older one stops after its next answer and can't mix
    // its matches into the newer ones. This happens for empty rows, too.
    const thisLoad = ++lastLoad
    matches.value = {}
    if (!rows.length) return
    const products = encodeURIComponent(rows.map(({ productId }) => productId).join())
    for (const { id } of targets) {
      const path = `/stock-transfers/match?to=${encodeURIComponent(id)}&products=${products}`
      // Goods can be sent without these hints, too.
      const found = await apiCall<TransferMatch[]>(path).catch(() => [])
      if (thisLoad !== lastLoad) return
      // A shallow ref notices a new object, not a changed key, so the map is replaced and hints
      // appear as each venue answers.
      matches.value = { ...matches.value, [id]: found }
    }
  }

  /** What becomes of the good there: "→ Mąka tortowa = 2000 g". */
  function matchText({ productId, name }: TransferRow, targetId: string, qty: number): string {
    const match = matches.value[targetId]?.find((one) => one.productId === productId)
    if (!match) return ''
    const { toProductId, toName, toUnit, factor } = match
    if (!toProductId) return labels.TRANSFER_NEW_CARD
    // With a factor of 1000, 2 kg become "= 2000 g". An equal unit or an empty quantity adds
    // nothing.
    const becomes = factor !== 1 && qty > 0 && stockQuantityText(labels, qty * factor, toUnit)
    return [toName !== name && `→ ${toName}`, becomes && `= ${becomes}`].filter(Boolean).join(' ')
  }

  return { load, matchText }
}
