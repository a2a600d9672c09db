import { computed, ref, shallowReactive, shallowRef, watch, type Ref } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite, type Write } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { provideCurrency } from '@/core/i18n/useMoney'
import { onLive } from '@/core/live/onLive'
import type { TableState } from '@/floor/records'
import { amountDue } from '../orderLines'
import type { SessionOrder } from '../records'

interface FreeTable {
  id: string
  label: string
  roomName: string
}

/** What the board or the bar says about the party whose order it opens. */
export interface OrderHost {
  sessionId: string
  /** The table or stool, as people call it. */
  tableLabel?: string
  /** Symbol beside every amount, where it isn't the venue's own. */
  currency?: string
  /** Absent for a bar stool. */
  table?: TableState
  /** Where the party or one of its seats may move to. */
  freeTables?: readonly FreeTable[]
  /** The party sits on a bar stool. */
  barOnly?: boolean
}

const nothingOrdered: SessionOrder = {
  status: 'seated',
  orderTotal: 0,
  items: [],
  splitCount: 0,
  closedBills: [],
  issuedBills: [],
  billNames: {},
  billMethods: {},
  receiptIssued: false,
  serviceChargePct: 0,
  tipQuickAmounts: [],
  appGuests: 0,
  objectType: 'table',
  loyaltyReward: false,
}

/**
 * The order of one party, current while its dialog is open. All sections of the dialog show this
 * one and change it through here, so that none of them holds an older copy.
 */
export function useOrderSession(
  host: Readonly<OrderHost>,
  open: Ref<boolean>,
  /** Tells the owner that something of the session changed. */
  tellOwner: () => void,
) {
  const labels = useLabels()
  const { money } = provideCurrency(() => host.currency)
  const order = shallowRef(nothingOrdered)
  const error = ref('')
  /** What is being done now, by party and name. */
  const busy = shallowReactive(new Set<string>())
  const { write, writeOrLook, forget } = createRepeatableWrite()

  /** Whose bill is being put together: what is ordered or tapped now goes on it. */
  const pickedBill = ref<number>()
  watch(
    () => order.value.closedBills,
    (paid, before) => {
      const isPaidNow = (billNo: number) => paid.includes(billNo) && !before.includes(billNo)
      // What is ordered from now on is for somebody else.
      if (pickedBill.value !== undefined && isPaidNow(pickedBill.value))
        pickedBill.value = undefined
    },
  )

  const paidLines = computed(() => order.value.items.filter(({ paidAt }) => paidAt).length)
  watch(paidLines, (count, before) => {
    // What stood in the way of the payment does so no longer.
    if (count > before) error.value = ''
  })

  /** Receipts are still to be read out, though the party may have paid its last bill. */
  const staysOpen = ref(false)
  /** Money is being taken: until the answer is here, the screen says how much. */
  const paying = ref(false)

  const askInOrder = dropLateAnswers()
  const shownSession = ref('')

  /** Until then nobody knows what the party has, and nothing may be done about it. */
  const isLoaded = computed(() => shownSession.value === host.sessionId)

  /** Reads the order anew. An answer that a newer one has overtaken, or of another party, is dropped. */
  function load(options: { silentBackground?: boolean } = {}) {
    return take(apiCall<SessionOrder>(`/sessions/${host.sessionId}/order`, options))
  }

  async function take(request: Promise<SessionOrder>) {
    const sessionId = host.sessionId
    const mayShow = askInOrder()
    const answer = await request
    if (sessionId === host.sessionId && mayShow()) {
      order.value = answer
      shownSession.value = sessionId
    }
    return answer
  }

  /** Changes what the order itself shows: when no answer came, only what isn't there has failed. */
  function make<Reply = unknown>(
    path: string,
    wanted: Write,
    isMade: (order: SessionOrder) => boolean,
  ) {
    let found = order.value
    const look = async () => (found = await load({ silentBackground: true }))
    return writeOrLook<Reply>(path, wanted, look, () => isMade(found))
  }

  /** For the next opening. A party that is opened again shows its order of before at once. */
  function begin() {
    forget()
    error.value = ''
    pickedBill.value = undefined
    staysOpen.value = paying.value = false
    if (!isLoaded.value) order.value = nothingOrdered
  }

  /** Nothing is left to do for a party that has paid or gone. */
  function leaveIfEnded() {
    if (!open.value || staysOpen.value || order.value.status === 'seated') return
    tellOwner()
    open.value = false
  }

  /** In the background: without an answer the screen stays as it is until the next event. */
  async function reload() {
    if (!open.value || !host.sessionId || paying.value) return
    await load({ silentBackground: true }).catch(() => undefined)
    leaveIfEnded()
  }
  onLive(['session.changed', 'reconnected'], reload)

  function fail(failure: unknown) {
    error.value = errorText(labels, failure)
  }

  /**
   * Does something once at a time, and shows why it failed. True when it was done, unless the waiter
   * has gone on to another party meanwhile: what would follow on the screen isn't meant for that one.
   */
  async function act(name: string, work: () => Promise<unknown>): Promise<boolean> {
    const { sessionId } = host
    const key = `${sessionId} ${name}`
    if (!sessionId || busy.has(key)) return false
    busy.add(key)
    error.value = ''
    try {
      await work()
      return sessionId === host.sessionId
    } catch (failure) {
      if (sessionId === host.sessionId) fail(failure)
      return false
    } finally {
      busy.delete(key)
    }
  }

  /** Changes something of the session, and shows it here and on the owner's screen. */
  function change(name: string, work: () => Promise<unknown>, done?: string): Promise<boolean> {
    return act(name, async () => {
      await work()
      tellOwner()
      if (done) tell(done)
      await reload()
    })
  }

  return {
    host,
    open,
    order,
    isLoaded,
    error,
    pickedBill,
    staysOpen,
    paying,
    isBusy: (name: string) => busy.has(`${host.sessionId} ${name}`),
    /** Sends a write; one whose answer was lost is sent again as the same. */
    write,
    make,
    begin,
    load,
    take,
    reload,
    leaveIfEnded,
    fail,
    act,
    change,
    tellOwner,
    due: computed(() => amountDue(order.value.items)),
    money,
    /** Free tables other than the party's own. */
    otherTables: computed(() => (host.freeTables ?? []).filter(({ id }) => id !== host.table?.id)),
  }
}

export type OrderSession = ReturnType<typeof useOrderSession>

/** Tells in passing that something is done. */
export function tell(text: string) {
  confirmDone(text, 2000)
}
