import { computed, ref, shallowRef } from 'vue'
import { errorText } from '@/core/api/errorText'
import { ApiError, outcomeUnknown } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { fillText } from '@/core/i18n/fillText'
import { useLabels, type Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { round3 } from '@/core/money'
import type { StockTransferInput } from './records'
import { stockQuantityText } from '../unitLabels'
import {
  afterTransfer,
  mostFor,
  plannedTotal,
  type RowPlan,
  type TransferRow,
  type TransferTarget,
} from './transferPlan'

export interface TransferSource {
  rows: readonly TransferRow[]
  targets: readonly TransferTarget[]
  /** The document or the order that the goods came with. */
  purchaseId?: string | null
  orderId?: string | null
  /** What each venue is to get, by good and venue. */
  initial?: Readonly<Partial<Record<string, RowPlan>>>
}

/**
 * For so long (ms) the same goods for the same venue are the transfer that nobody answered, even if
 * the dialog was closed in between. Later they are more likely to be another load.
 */
const sameTransferFor = 10 * 60_000

/** What leaves a box and what the same tap does after it lie no further apart (ms). */
const sameTap = 500

/** How much of some goods other venues get, and the sending of it. */
export function useStockTransfer(source: TransferSource) {
  const labels = useLabels()
  const plans = ref<Partial<Record<string, RowPlan>>>({})
  const sending = ref(false)
  const error = ref('')
  /** By venue, what may have left or not. It can't be changed, so that it leaves only once. */
  const unanswered = shallowRef<Partial<Record<string, StockTransferInput>>>({})
  const hasUnanswered = computed(() => Object.values(unanswered.value).some(Boolean))
  let unansweredAt = 0
  /** The goods as they were before the load that nobody answered: the stock may lack it by now. */
  const rowsBefore = shallowRef<readonly TransferRow[]>([])
  const rows = computed(() => (hasUnanswered.value ? rowsBefore.value : source.rows))
  const writes = new Map<string, ReturnType<typeof createRepeatableWrite>>()

  const planOf = ({ productId }: TransferRow): RowPlan => plans.value[productId] ?? {}
  const canSend = computed(() => source.rows.some((row) => plannedTotal(planOf(row)) > 0))

  function plan(row: TransferRow, targetId: string, qty: number | null) {
    plans.value[row.productId] = { ...planOf(row), [targetId]: qty }
  }

  let cutAt = -Infinity

  /** Somebody may have used some of it since the quantity was typed. */
  function keepWithinStock(row: TransferRow, targetId: string) {
    const most = mostFor(row, planOf(row), targetId)
    if ((planOf(row)[targetId] ?? 0) <= most) return
    plan(row, targetId, most)
    const { name, available: onHand, unit } = row
    error.value = exceedsText(labels, { name, onHand, unit })
    cutAt = performance.now()
  }

  /** The tap that sends it takes the focus from the box first: nobody has seen yet that it is less. */
  const isJustCut = () => performance.now() - cutAt < sameTap

  function begin() {
    plans.value = {}
    unanswered.value = {}
    error.value = ''
    if (Date.now() - unansweredAt > sameTransferFor) writes.clear()
    const { rows, targets, initial } = source
    for (const row of rows) {
      for (const { id } of targets) {
        const wanted = Number(initial?.[row.productId]?.[id])
        if (wanted > 0) plan(row, id, Math.min(wanted, mostFor(row, planOf(row), id)) || null)
      }
    }
  }

  function transferTo(targetId: string): StockTransferInput {
    const lines = source.rows
      .map((row) => ({ productId: row.productId, qty: round3(planOf(row)[targetId] ?? 0) }))
      .filter(({ qty }) => qty > 0)
    const { purchaseId = null, orderId = null } = source
    return { toVenueId: targetId, sourcePurchaseId: purchaseId, sourceOrderId: orderId, lines }
  }

  async function sendTo({ id }: TransferTarget, body: StockTransferInput) {
    const once = writes.get(id) ?? createRepeatableWrite()
    writes.set(id, once)
    try {
      await once.write('/stock-transfers', { body })
    } catch (failure) {
      const isOpen = outcomeUnknown(failure)
      if (isOpen) unansweredAt = Date.now()
      unanswered.value = { ...unanswered.value, [id]: isOpen ? body : undefined }
      throw failure
    }
    unanswered.value = { ...unanswered.value, [id]: undefined }
    for (const { productId } of body.lines) {
      plans.value[productId] = { ...plans.value[productId], [id]: null }
    }
  }

  /** What was sent, in words, and whether that was all. */
  async function send() {
    if (isJustCut()) return { summary: '', isAll: false }
    sending.value = true
    error.value = ''
    let left = rows.value
    const sent: string[] = []
    // What was there at the tap leaves, whatever is typed until all have answered.
    const transfers = source.targets
      .map((target) => ({ target, body: unanswered.value[target.id] ?? transferTo(target.id) }))
      .filter(({ body }) => body.lines.length)
    try {
      for (const { target, body } of transfers) {
        rowsBefore.value = left
        await sendTo(target, body)
        left = left.map((row) => afterTransfer(row, body.lines))
        const venue = fillText(labels.TRANSFER_DONE, { '%s': target.name })
        sent.push(`${venue} — ${formatPlural(labels.ITEMS_CNT, { n: body.lines.length })}`)
      }
      return { summary: sent.join(' · '), isAll: true }
    } catch (failure) {
      error.value = refusalText(labels, failure)
      return { summary: sent.join(' · '), isAll: false }
    } finally {
      sending.value = false
    }
  }

  return {
    rows,
    planOf,
    plan,
    keepWithinStock,
    unanswered,
    hasUnanswered,
    canSend,
    sending,
    error,
    begin,
    send,
  }
}

/** Names the good of which there isn't enough, and how much there is. */
function refusalText(labels: Labels, failure: unknown): string {
  if (failure instanceof ApiError && failure.message === 'TRANSFER_EXCEEDS_STOCK') {
    const good = (failure.data ?? {}) as Partial<ScarceGood>
    if (good.name) return exceedsText(labels, good)
  }
  return errorText(labels, failure)
}

interface ScarceGood {
  name: string
  onHand: number
  unit: string
}

function exceedsText(labels: Labels, { name, onHand = 0, unit }: Partial<ScarceGood>): string {
  const good = `${name} — ${stockQuantityText(labels, onHand, unit)}`
  return fillText(labels.TRANSFER_EXCEEDS_STOCK, { '%s': good })
}
