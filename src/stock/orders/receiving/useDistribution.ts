/*
 * Prepares the dialog in which goods of a delivery are passed on to other venues. Opening it reads
 * the rows and the plan for one order, splits the planned venues into those among the transfer
 * targets and the rest, and publishes the result as the dialog's source. Once the transfer is
 * made, the caller's list is loaded again.
 */
import { ref, shallowRef } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { fillText } from '@/core/i18n/fillText'
import { useLabels } from '@/core/i18n/labels'
import type { RowPlan, TransferRow } from '../../transfers/transferPlan'
import type { TransferSource } from '../../transfers/useStockTransfer'
import { useTransferTargets } from '../../transfers/useTransferTargets'
import type { PurchaseOrder } from '../records'

interface DeliveryToPassOn {
  rows: TransferRow[]
  /** By good and venue. */
  planned: Partial<Record<string, RowPlan>>
}

/** Passes on what of a delivery is for other venues. */
export function useDistribution(load: () => Promise<unknown>) {
  const labels = useLabels()
  const targets = useTransferTargets()
  const open = ref(false)
  const source = shallowRef<TransferSource & { note?: string }>()

  async function openDistribution({ id, items }: PurchaseOrder) {
    const { rows, planned } = await apiCall<DeliveryToPassOn>(`/stock-transfers/order/${id}`)
    const venues = new Set(Object.values(planned).flatMap((plan) => Object.keys(plan ?? {})))
    const served = targets.value.filter((target) => venues.has(target.id))
    const names = new Map(
      items.flatMap(({ splits }) => splits.map((one) => [one.venueId, one.venueName] as const)),
    )
    // With venues a, b and c planned and only a among the targets, b and c remain; if the order's
    // splits name only b, the note mentions b alone.
    const others = [...venues].filter((venue) => served.every((target) => target.id !== venue))
    const named = others.flatMap((venue) => names.get(venue) || [])
    source.value = {
      rows,
      targets: served,
      orderId: id,
      initial: planned,
      ...(named.length && { note: fillText(labels.GO_SPLIT_BLOCKED, { '%s': named.join(', ') }) }),
    }
    // Opened last, so the dialog finds its source filled. When the request fails, neither changes
    // and the caller gets the error.
    open.value = true
  }

  function done(summary: string) {
    confirmDone(summary, 4000)
    return load()
  }

  return { targets, open, source, openDistribution, done }
}
