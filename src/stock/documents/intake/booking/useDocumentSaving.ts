import { onBeforeUnmount, ref, shallowRef } from 'vue'
import { confirmDone, showNotice } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { ApiError, outcomeUnknown } from '@/core/api/errors'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { sameSession } from '@/core/session/sessionReset'
import type { StockProduct } from '../../../records'
import { withdrawalErrorText } from '../../acts/withdrawal'
import { documentName } from '../../documentKinds'
import type { IntakeWarning, PurchaseDocument, ReceivedOrderMatch } from '../../records'
import { bookOnce } from './bookOnce'
import { cardOf } from '../lines/intakeLine'
import { adoptedCard, conversionOf, mayAdopt } from '../lines/lineUnits'
import type { IntakeForm } from '../useIntakeForm'
import type { IntakeGoods } from '../lines/useIntakeGoods'
import { useDialogQuestion } from './useDialogQuestion'

/** Whether goods come in anew, or came with an order that was received: then its id. */
type Delivery = { orderId: string | null }

/** The way of a filled-in document onto the books and its goods onto the shelf. */
export function useDocumentSaving(
  form: IntakeForm,
  goods: IntakeGoods,
  onBooked: (document: PurchaseDocument) => void,
) {
  const labels = useLabels()
  const auth = useAuthStore()
  const book = bookOnce()
  const saving = ref(false)
  const error = ref('')
  /** What the server finds unusual, and the keys of the lines that it means. */
  const warnings = shallowRef<readonly IntakeWarning[]>([])
  const warned = shallowRef<ReadonlySet<number>>(new Set())
  const isAskingToConfirm = ref(false)
  const delivery = useDialogQuestion<ReceivedOrderMatch, Delivery>()
  /** Holds for the same document asked for again, be it confirmed or not answered. */
  let answered: (Delivery & { supplierId: string | null; filling: number }) | undefined
  /** The content whose unusual lines somebody has confirmed. */
  let confirmed = ''

  let isLeft = false
  onBeforeUnmount(() => (isLeft = true))
  /** Whoever took over meanwhile books nothing of the one before, and isn't told about it. */
  const isSameSession = sameSession()

  /** Cards take over names and units from the document, one after the other. */
  async function adoptCards() {
    for (const line of form.lines.value) {
      const card = cardOf(line, goods.cards.value)
      const conversion = conversionOf(line, card)
      if (!line.adopt || !card || !conversion || !mayAdopt(card, conversion, auth)) continue
      const body = adoptedCard(line, card, conversion)
      goods.putCard(await apiCall<StockProduct>(`/products/${card.id}`, { method: 'PATCH', body }))
    }
  }

  /** Unread, they might hold this very delivery: its goods would go on stock twice. */
  async function receivedOrders(supplierId: string): Promise<ReceivedOrderMatch[]> {
    try {
      return await apiCall('/market-intake/received-orders', { query: { supplierId } })
    } catch (failure) {
      // Whoever isn't to know of orders still takes deliveries in.
      if (failure instanceof ApiError && isRefusal(failure)) return []
      throw failure
    }
  }

  /** Null when the person would rather not save. */
  async function askAboutDelivery(): Promise<Delivery | null> {
    const supplierId = form.supplierId.value
    const filling = form.filling()
    if (answered?.supplierId === supplierId && answered.filling === filling) return answered
    const [order] = supplierId ? await receivedOrders(supplierId) : []
    const answer = order ? await delivery.ask(order) : { orderId: null }
    answered = answer ? { ...answer, supplierId, filling } : undefined
    return answer
  }

  async function send(isConfirmed: boolean) {
    await adoptCards()
    // A card that is kept in another unit now may ask other lines for a factor.
    if (form.fault.value) return
    const same = await askAboutDelivery()
    if (!same) return
    const input = form.toInput()
    const content = JSON.stringify(input)
    if (isConfirmed) confirmed = content
    const body = {
      ...input,
      sameDeliveryAsOrderId: same.orderId,
      ...(content === confirmed && { confirmWarnings: true }),
    }
    if (!isSameSession()) return
    const document = await book(body, form.filling())
    if (isLeft) confirmDone(documentName(labels, document), 5000)
    else onBooked(document)
  }

  function takeFailure(failure: unknown) {
    if (!isSameSession()) return
    const found = warningsIn(failure)
    if (!found.length && !outcomeUnknown(failure)) answered = undefined
    if (isLeft) {
      showNotice({ text: withdrawalErrorText(labels, failure), color: 'error', timeout: 0 })
    } else if (found.length) {
      const keys = found.map(({ lineIndex }) => form.lines.value[lineIndex]?.key ?? 0)
      warned.value = new Set(keys)
      warnings.value = found
      isAskingToConfirm.value = true
    } else error.value = withdrawalErrorText(labels, failure)
  }

  async function save({ isConfirmed = false } = {}) {
    if (saving.value || form.fault.value) return
    saving.value = true
    error.value = ''
    warned.value = new Set()
    isAskingToConfirm.value = false
    // Whoever goes back to correct something is asked anew.
    if (!isConfirmed && warnings.value.length) answered = undefined
    warnings.value = []
    try {
      await send(isConfirmed)
    } catch (failure) {
      takeFailure(failure)
    } finally {
      saving.value = false
    }
  }

  return { saving, error, warnings, warned, isAskingToConfirm, delivery, save }
}

const isRefusal = ({ statusCode }: ApiError) => statusCode >= 400 && statusCode < 500

function warningsIn(failure: unknown): IntakeWarning[] {
  if (!(failure instanceof ApiError) || failure.message !== 'INTAKE_WARNINGS') return []
  return (failure.data as { warnings?: IntakeWarning[] } | null)?.warnings ?? []
}
