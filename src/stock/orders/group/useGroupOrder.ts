/*
 * Holds the state of the group order screen: the board from the server, the amounts typed over it,
 * and the choice of supplier, venues and delivery. Answers that carry a board replace the old one
 * through `take`, and rows, sums and venues are computed from it together with the typed values.
 * Sending first saves what is typed, then writes the order, prints its document and reloads the
 * board. `busy` is shared by sending, printing and recounting.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { dateLocale } from '@/core/i18n/dates'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { sumMoney } from '@/core/money'
import { printPurchaseOrder } from '@/stock/orders/printPurchaseOrder'
import { openPrintWindow } from '@/device/print/printWindow'
import { groupOrderDocFrom } from '../orderDocuments'
import type {
  GroupDelivery,
  GroupOrderBoard,
  PurchaseOrderLine,
  PurchaseOrderPrintData,
} from '../records'
import { useTypedLines, type TypedLine } from '../useTypedLines'
import { groupOrderRows, groupSums } from './groupTable'

/** One order to a supplier for several venues, made of their drafts. */
export function useGroupOrder() {
  const labels = useLabels()
  const auth = useAuthStore()
  const failures = useBoardFailure()
  const { writeOrLook } = createRepeatableWrite()
  const {
    answer: board,
    loading,
    load: loadGroupBoard,
    take,
  } = useLiveAnswer(() => apiCall<GroupOrderBoard>('/group-orders'), { failing: failures })
  /** Something is on its way that concerns the whole order. */
  const busy = ref(false)
  const supplierKey = ref<string>()
  const mode = ref<GroupDelivery>('each')
  const hubVenueId = ref<string | null>(null)
  /** By supplier, the venues that don't take part this time. */
  const excluded = shallowRef<ReadonlyMap<string, readonly string[]>>(new Map())

  const suppliers = computed(() => board.value?.suppliers ?? [])
  const supplier = computed(() => suppliers.value.find(({ key }) => key === supplierKey.value))

  // Typed values are kept apart from the board, so a new board doesn't overwrite them. Lines are
  // looked up by id among all suppliers, not just the selected one, so a save still finds its line
  // after the selection has changed.
  const { typed, change, save, saveAll, forgetGone } = useTypedLines({
    find: (id) => allCells().find(({ line }) => line.id === id)?.line,
    send: changeCell,
    refuse: failures.refuse,
    forgive: () => (failures.failure.value = ''),
  })

  function allCells() {
    return suppliers.value.flatMap(({ parts }) =>
      parts.flatMap(({ venueId, items }) => items.map((line) => ({ venueId, line }))),
    )
  }

  // Runs for each new board. The selected supplier is kept while it is still there; once its
  // drafts are gone, the first one left takes its place. The hub is filled in only while it is
  // null, so a later board doesn't undo the user's choice.
  watch(board, (known) => {
    forgetGone()
    supplierKey.value = supplier.value?.key ?? suppliers.value[0]?.key
    hubVenueId.value ??= auth.activeVenueId ?? known?.venues[0]?.id ?? null
  })

  // The line doesn't say whose it is, so the venue is taken from the part of the board that holds
  // it.
  function changeCell({ id, orderId }: PurchaseOrderLine, { orderAmount }: Partial<TypedLine>) {
    const venueId = allCells().find(({ line }) => line.id === id)?.venueId
    const body = { venueId, orderId, itemId: id, orderAmount }
    // Reads the board at the moment it is called, so after a reload it tells whether the amount
    // has reached the server.
    const isMade = () =>
      allCells().some(({ line }) => line.id === id && line.orderAmount === orderAmount)
    const change = apiCall<GroupOrderBoard>('/group-orders/items', { method: 'PATCH', body })
    return changeOrLook(take(change), loadGroupBoard, isMade)
  }

  const isIncluded = (venueId: string) =>
    !excluded.value.get(supplierKey.value ?? '')?.includes(venueId)

  // The venue is removed first and then added if it stays out, so leaving it out twice doesn't
  // list it twice. A new map is assigned because a shallow ref doesn't notice changes inside the
  // old one.
  function include(venueId: string, takesPart: boolean) {
    const key = supplierKey.value ?? ''
    const others = (excluded.value.get(key) ?? []).filter((id) => id !== venueId)
    excluded.value = new Map(excluded.value).set(key, takesPart ? others : [...others, venueId])
  }

  // An emptied field differs from an untouched one: with 5 stored, a typed null shows as empty and
  // counts as 0 in the sums, while a line without typed fields shows 5.
  const shown = ({ id, orderAmount }: PurchaseOrderLine) => {
    const fields = typed.value.get(id)
    return fields && 'orderAmount' in fields ? (fields.orderAmount ?? null) : orderAmount
  }
  const rows = computed(() => (supplier.value ? groupOrderRows(supplier.value) : []))
  const sums = computed(() => groupSums(rows.value, (line) => shown(line) ?? 0, isIncluded))

  const venues = computed(() => {
    const names = new Map(board.value?.venues.map(({ id, name }) => [id, name]))
    return (supplier.value?.parts ?? []).map(({ venueId: id }) => ({
      id,
      name: names.get(id) ?? '',
      isIncluded: isIncluded(id),
      value: sums.value.venue(id),
    }))
  })
  const taking = computed(() => venues.value.filter((venue) => venue.isIncluded))
  const canSend = computed(
    () => taking.value.length > 0 && (mode.value === 'each' || !!hubVenueId.value),
  )

  const regenerateError = ref('')

  /** Makes all drafts anew; whether it is done. */
  async function regenerate(): Promise<boolean> {
    busy.value = true
    regenerateError.value = ''
    try {
      const path = '/group-orders/regenerate'
      await take(apiCall<GroupOrderBoard>(path, { method: 'POST', body: {} }))
      return true
    } catch (error) {
      // Kept apart from `failure`, so that the question that asked for the recount can show the
      // reason itself.
      regenerateError.value = errorText(labels, error)
      return false
    } finally {
      busy.value = false
    }
  }

  async function showDocument(id: string, target: Window | null) {
    const data = await apiCall<PurchaseOrderPrintData>(`/group-orders/${id}/document`)
    printPurchaseOrder(groupOrderDocFrom(labels, data, dateLocale()), labels.PROD_PRINT, target)
  }

  /** Opens its window within the tap; the window goes again when there is nothing to show in it. */
  async function withWindow(work: (target: Window | null) => Promise<unknown>) {
    // Has to come before the first await: browsers tend to block a window that is no longer opened
    // directly by the user's tap.
    const target = openPrintWindow()
    busy.value = true
    failures.failure.value = ''
    try {
      await work(target)
    } catch (error) {
      target?.close()
      failures.refuse(error)
    } finally {
      busy.value = false
    }
  }

  /** Gives its id. What left the drafts although nobody answered is found among those that were sent. */
  async function sendOnce(body: object): Promise<string> {
    const name = supplier.value?.name
    // Taken before the write, because a reload replaces the history. With a and b known before and
    // c, a, b afterwards, c is the order just sent, provided the supplier's name matches too.
    const before = new Set(board.value?.history.map(({ id }) => id))
    const sentNow = () =>
      board.value?.history.find((one) => !before.has(one.id) && one.supplierName === name)
    const isSent = () => !!sentNow()
    const path = '/group-orders'
    const reply = await writeOrLook<{ groupId: string }>(path, { body }, loadGroupBoard, isSent)
    return reply?.groupId ?? sentNow()?.id ?? ''
  }

  async function sendGroupOrder() {
    const key = supplier.value?.key
    if (!key || !canSend.value || busy.value) return
    // Put together before the saving, so the order goes to the venues and in the mode that were
    // chosen at the tap, even if a new board arrives meanwhile.
    const body = {
      supplierKey: key,
      venueIds: taking.value.map(({ id }) => id),
      mode: mode.value,
      hubVenueId: mode.value === 'hub' ? hubVenueId.value : null,
    }
    await withWindow(async (target) => {
      // Amounts that couldn't be saved stop the order here, before anything is sent; the empty
      // window is closed.
      if (!(await saveAll())) return target?.close()
      try {
        await showDocument(await sendOnce(body), target)
        confirmDone(labels.GO_SENT, 3500)
      } finally {
        // Sent or not: what has left the drafts must not be ordered again.
        await loadGroupBoard()
      }
    })
  }

  const openDocument = (id: string) => withWindow((target) => showDocument(id, target))

  // `reactive` unwraps the refs, so users of this object read and set `mode` or `supplierKey`
  // without `.value`.
  return reactive({
    board,
    loading,
    busy,
    failure: failures.failure,
    loadGroupBoard,
    supplierKey,
    supplier,
    mode,
    hubVenueId,
    rows,
    sums,
    venues,
    taking,
    total: computed(() => sumMoney(taking.value.map(({ value }) => value))),
    shown,
    change,
    commitGroupCell: ({ id }: PurchaseOrderLine) => save(id, 'orderAmount'),
    include,
    canSend,
    regenerate,
    regenerateError,
    sendGroupOrder,
    openDocument,
  })
}
