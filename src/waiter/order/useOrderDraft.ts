import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { useDraftBasket } from '@/ordering/draftBasket'
import { lostFromDraft, withOrdered } from '@/ordering/menuChange'
import { missingDishesText } from '@/ordering/missingDishes'
import { useQuote } from '@/ordering/quote'
import type { DraftLine } from '@/ordering/records'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { ApiError, outcomeUnknown } from '@/core/api/errors'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { useStaffOnSite } from '@/device/useStaffOnSite'
import { speechLangTag } from '@/device/voice/speechLangTag'
import { useStaffSpeaker } from '@/device/voice/speaking/useStaffSpeaker'
import { useTextToSpeech } from '@/device/voice/speaking/useTextToSpeech'
import { loadPortions, withPortions } from '@/menu/portions'
import type { MenuBoard } from '@/menu/records'
import type { SessionOrder } from '../records'
import { useLostDraft } from './useLostDraft'
import { tell, type OrderSession } from './useOrderSession'

/** A quantity that is more likely a slip of the finger than an appetite. */
export interface BulkQuestion {
  name: string
  qty: number
  seats: number
}

/** An order on its way to the server. */
interface SentOrder {
  body: object
  /** How many of each line of the draft. */
  qtys: ReadonlyMap<number, number>
  /** Read aloud once it is in. */
  summary: string
}

/** What the waiter is about to order for the party, priced by the server while it grows. */
export function useOrderDraft(session: OrderSession) {
  const { host, open, order, pickedBill, write, act, take, tellOwner } = session
  const labels = useLabels()
  const auth = useAuthStore()
  const onSite = reactive(useStaffOnSite())
  const { speakerOn } = useStaffSpeaker()
  const { speak } = useTextToSpeech()

  const board = shallowRef<MenuBoard>([])
  const draft = ref<DraftLine[]>([])
  /**
   * The draft's dishes that went off sale meanwhile. As one text of their ids, it changes only when
   * they do, and the menu is drawn anew only then.
   */
  const orderedOffSale = computed(() => {
    const ordered = new Set(draft.value.map(({ menuItemId }) => menuItemId))
    const items = board.value.flatMap((category) => category.items)
    const offSale = items.filter(({ id, isAvailable }) => !isAvailable && ordered.has(id))
    return offSale.map(({ id }) => id).join(' ')
  })
  const categories = computed(() => {
    const offSale = new Set(orderedOffSale.value.split(' '))
    return board.value
      .map((category) => ({
        ...category,
        items: category.items
          .filter(({ id, isAvailable }) => isAvailable || offSale.has(id))
          // They stand there as sold out, and can still be taken off the order.
          .map((item) => (item.isAvailable ? item : { ...item, portions: 0 })),
      }))
      .filter(({ items }) => items.length > 0)
  })

  const delay = ref(0)
  const promoCode = ref('')
  /** The last look before sending is open. */
  const reviewing = ref(false)
  watch(reviewing, () => (session.error.value = ''))
  const bulkQuestion = ref<BulkQuestion>()

  const { itemById, draftLines, draftTotal } = useDraftBasket(categories, draft, delay)
  const { quote, byUid } = useQuote(draft, () =>
    host.sessionId ? { url: `/sessions/${host.sessionId}/quote` } : null,
  )

  const menuOrder = dropLateAnswers()

  async function loadMenu({ quiet = false } = {}) {
    const isCurrent = menuOrder()
    const reply = await apiCall<MenuBoard>('/menu/board', {
      query: {
        ...(host.barOnly && { prepKind: 'bar' }),
        availability: 1,
        channel: 'dine_in',
      },
      silentBackground: quiet,
    })
    if (!isCurrent()) return
    const before = board.value
    const lost = lostFromDraft(draft.value, before, reply)
    board.value = withOrdered(reply, before, draft.value)
    if (lost.length) session.error.value = `${lost.join(', ')}: ${labels.AVAIL_UNAVAILABLE}`
  }

  // The owner takes a dish off the menu, or changes what is asked with it, in the middle of an order.
  onLive(
    ['menu.changed', 'reconnected'],
    () => {
      if (open.value && board.value.length) return loadMenu({ quiet: true }).catch(() => undefined)
    },
    { debounce: 300 },
  )

  onLive('stock.changed', async () => {
    if (!open.value) return
    const portions = await loadPortions()
    board.value = withPortions(board.value, portions)
  })

  function spokenSummary(): string {
    return draft.value
      .map(({ menuItemId, qty, note }) => {
        const dish = `${qty} ${itemById.value.get(menuItemId)?.name ?? ''}`
        return note.trim() ? `${dish}, ${note.trim()}` : dish
      })
      .join(', ')
  }

  /**
   * What was sent without an answer. The kitchen may have it already, so it stays as it was and goes
   * once more as the same order, before whatever was added since.
   */
  const unanswered = shallowRef<SentOrder>()

  useLostDraft(session, () => ({
    dishes: draft.value.map(
      ({ menuItemId, qty }) => `${qty}× ${itemById.value.get(menuItemId)?.name ?? ''}`,
    ),
    mayBeSent: unanswered.value !== undefined,
  }))

  function wholeDraft(confirmBulk: boolean): SentOrder {
    const code = promoCode.value.trim()
    return {
      body: {
        lines: draftLines.value.map((line) => ({ ...line, billNo: pickedBill.value })),
        ...(code && { promoCode: code }),
        ...(confirmBulk && { confirmBulk }),
      },
      qtys: new Map(draft.value.map(({ uid, qty }) => [uid, qty])),
      summary: spokenSummary(),
    }
  }

  /** False when the order needs another look first. */
  async function sendOrder(sent: SentOrder): Promise<boolean> {
    try {
      await take(write<SessionOrder>(`/sessions/${host.sessionId}/order`, { body: sent.body }))
    } catch (error) {
      const isStillHere = draft.value.some(({ uid }) => sent.qtys.has(uid))
      unanswered.value = outcomeUnknown(error) && isStillHere ? sent : undefined
      const missing = missingDishesText(labels, error)
      if (missing) {
        session.error.value = missing
        return false
      }
      if (!(error instanceof ApiError) || error.message !== 'QTY_NEEDS_CONFIRM') throw error
      bulkQuestion.value = { name: '', qty: 0, seats: 0, ...(error.data as object | null) }
      return false
    }
    unanswered.value = undefined
    draft.value = withoutSent(draft.value, sent.qtys)
    tellOwner()
    return true
  }

  /** `confirmBulk`: somebody said that an unlikely quantity is meant. */
  async function send(confirmBulk = false) {
    bulkQuestion.value = undefined
    if (!draftLines.value.length || onSite.blocked) return
    await act('send', async () => {
      const before = unanswered.value
      if (before && !(await sendOrder(before))) return
      const more = draftLines.value.length ? wholeDraft(confirmBulk) : undefined
      if (more && !(await sendOrder(more))) return
      promoCode.value = ''
      reviewing.value = false
      tell(labels.ORDER_ADDED)
      if (!speakerOn.value) return
      const summary = [before, more].flatMap((sent) => sent?.summary ?? []).join(', ')
      void speak(`${labels.ORDER_SPEAK_PREFIX}: ${summary}`, speechLangTag(auth.language || 'pl'))
    })
  }

  function clear() {
    draft.value = []
    unanswered.value = undefined
    delay.value = 0
    reviewing.value = false
    bulkQuestion.value = undefined
  }

  return {
    categories,
    draft,
    delay,
    promoCode,
    reviewing,
    bulkQuestion,
    /** Lines that the kitchen may have already, with how many of each. */
    held: computed(() => unanswered.value?.qtys),
    quote,
    lineQuotes: byUid,
    total: computed(() => quote.value?.total ?? draftTotal.value),
    onSite,
    /** The party's first order, or more of it. */
    sendLabel: computed(() =>
      order.value.items.some(({ status }) => status !== 'cancelled')
        ? labels.ORDER_ADD
        : labels.ORDER_PLACE,
    ),
    loadMenu,
    send,
    clear,
  }
}

/** What was added while the order was on its way is still to be sent. */
function withoutSent(draft: readonly DraftLine[], sent: ReadonlyMap<number, number>): DraftLine[] {
  return draft
    .map((line) => ({ ...line, qty: line.qty - (sent.get(line.uid) ?? 0) }))
    .filter(({ qty }) => qty > 0)
}
