import { computed, ref, shallowRef, watch } from 'vue'
import type { LabelKey } from '@/core/i18n/labels'
import { sumMoney } from '@/core/money'
import { useFarmers } from '../../farmers/useFarmers'
import { lineValue, readVatRate, splitVat } from '../lineVat'
import type {
  IntakeDocumentHead,
  PriceBasis,
  PurchaseDocument,
  PurchaseDocumentInput,
  PurchaseDocumentKind,
} from '../records'
import {
  changedLine,
  emptyLine,
  lineAmong,
  lineFault,
  lineFromDocument,
  lineInput,
  type IntakeLine,
} from './lines/intakeLine'
import { boughtToday, choiceOfDay, dayToSend, isDayValid } from './purchaseDay'
import type { IntakeGoods } from './lines/useIntakeGoods'
import type { VenueToday } from './useVenueToday'

/** In place of a supplier's id: the one whom the document names is new. */
export const newSupplier = 'new'

const faultLabels = {
  card: 'MARKET_NEED_PRODUCT',
  amount: 'MARKET_NEED_AMOUNT',
  factor: 'MARKET_NEED_FACTOR',
} as const

interface FormStart {
  kind: PurchaseDocumentKind
  /** A withdrawn document whose content is put right and booked anew. */
  amended?: PurchaseDocument
}

/** A purchase document as it is filled in: what is typed, what that is worth, and what is missing. */
export function useIntakeForm({ kind, amended }: FormStart, goods: IntakeGoods, today: VenueToday) {
  const { cards, areCardsKnown } = goods
  const { isVatExempt } = useFarmers()
  /** Shops, delivery notes and invoices bring a head of their own; a market has none. */
  const isPaper = kind === 'receipt' || kind === 'wz' || kind === 'invoice'

  const text = ref(amended?.rawText ?? '')
  const place = ref((!isPaper && amended?.place) || '')
  const seller = ref((!isPaper && amended?.sellerName) || '')
  const farmerId = ref(amended?.farmerId ?? null)
  const day = ref(
    amended ? choiceOfDay(amended.purchasedAt.slice(0, 10), today.value) : boughtToday,
  )
  const head = shallowRef(amended && isPaper ? headOf(amended) : null)
  const pricesAre = ref<PriceBasis>(
    kind === 'wz' && amended?.lines[0]?.priceBasis === 'gross' ? 'gross' : 'net',
  )
  /** A supplier's id or `newSupplier`, where the head names none that is known. */
  const supplierChoice = ref((kind === 'wz' && amended?.supplierId) || null)
  const lines = shallowRef<readonly IntakeLine[]>(amended?.lines.map(lineFromDocument) ?? [])

  // Cards may come later than the lines, or be kept in another unit since.
  watch(
    cards,
    (list) => {
      lines.value = lines.value.map(lineAmong(list))
    },
    { immediate: true },
  )

  function changeLine(changed: IntakeLine, change: Partial<IntakeLine>) {
    lines.value = lines.value.map((line) =>
      line.key === changed.key ? changedLine(line, change, cards.value) : line,
    )
  }

  const addLine = () => (lines.value = [...lines.value, emptyLine()])
  const removeLine = ({ key }: IntakeLine) =>
    (lines.value = lines.value.filter((line) => line.key !== key))

  /** How often the lines were replaced as a whole: each time it is another document. */
  let fillings = 0

  function setLines(next: readonly IntakeLine[]) {
    fillings++
    lines.value = next.map(lineAmong(cards.value))
  }

  /** A head that was just read, or begun by hand. */
  function setHead(next: IntakeDocumentHead | null) {
    head.value = next
    pricesAre.value = 'net'
    supplierChoice.value = next && !next.supplierId && next.nip ? newSupplier : null
  }

  /** Whose delivery it is. A shop's receipt is none, even if the shop is in the register. */
  const supplierId = computed(() => {
    if (kind !== 'wz' && kind !== 'invoice') return null
    const known = head.value?.supplierId
    if (known || kind === 'invoice') return known ?? null
    return supplierChoice.value === newSupplier ? null : supplierChoice.value
  })

  /** What the prices of the lines are; those of a market are simply paid. */
  const basis = computed((): PriceBasis | null => {
    if (kind === 'internal') return null
    if (kind === 'receipt') return 'gross'
    return kind === 'wz' ? pricesAre.value : 'net'
  })
  const total = computed(() => sumMoney(lines.value.map((line) => lineValue(line))))
  const vat = computed(() => {
    if (!isPaper || !lines.value.length) return null
    const parts = lines.value.map((line) =>
      splitVat(lineValue(line), basis.value ?? 'gross', readVatRate(line.vatRate)),
    )
    return {
      net: sumMoney(parts.map(({ net }) => net)),
      vat: sumMoney(parts.map((part) => part.vat)),
      gross: sumMoney(parts.map(({ gross }) => gross)),
      isPartial: lines.value.some((line) => readVatRate(line.vatRate) === null),
    }
  })

  const isDateValid = computed(() => !!head.value?.date && head.value.date <= today.value)

  const lineFaults = computed(() => lines.value.map((line) => lineFault(line, cards.value)))
  /** The first thing that keeps it from being booked. */
  const fault = computed((): LabelKey | null => {
    if (!areCardsKnown.value) return 'INTAKE_CARDS_UNREAD'
    const faults = lineFaults.value
    if (faults.includes('card')) return faultLabels.card
    if (faults.includes('amount')) return faultLabels.amount
    if (kind === 'rr' && !farmerId.value) return 'MARKET_RR_NEEDS_FARMER'
    if (kind === 'rr' && isVatExempt.value) return 'RR_NEEDS_VAT_PAYER'
    if (faults.includes('factor')) return faultLabels.factor
    if (!isPaper && !isDayValid(day.value, today.value)) return 'INTAKE_DATE_INVALID'
    if (kind === 'wz' && !supplierId.value && !supplierChoice.value) return 'WZ_NEEDS_SUPPLIER'
    const isDated = kind === 'receipt' || kind === 'wz'
    return isDated && head.value && !isDateValid.value ? 'INTAKE_DOC_DATE_INVALID' : null
  })

  /** Which line it is about, counted from 0; -1 where it is about none of them. */
  const faultyLine = computed(() =>
    lineFaults.value.findIndex((found) => found && faultLabels[found] === fault.value),
  )

  /** The document as the server books it. */
  function toInput(): PurchaseDocumentInput {
    const { docNumber, supplierName, store, date, nip, ksefId, supplierOptions } = head.value ?? {}
    // Another farmer's invoice bears another name, which the server knows.
    const isOtherFarmer = kind === 'rr' && farmerId.value !== amended?.farmerId
    const isDelivery = kind === 'wz'
    const isNewSupplier = isDelivery && supplierChoice.value === newSupplier
    const chosen = supplierOptions?.find(({ id }) => id === supplierId.value)
    return {
      kind,
      place: (isDelivery || kind === 'invoice' ? docNumber : null) || place.value,
      sellerName:
        (isPaper && (chosen?.name || supplierName || store)) || (isOtherFarmer ? '' : seller.value),
      purchasedAt: isPaper ? (date ?? undefined) : dayToSend(day.value, today.value),
      farmerId: kind === 'rr' ? farmerId.value : null,
      supplierId: supplierId.value,
      ...(isNewSupplier && { newSupplier: { name: store ?? null, nip: nip ?? null } }),
      ksefInvoiceId: kind === 'invoice' ? (ksefId ?? null) : null,
      rawText: text.value,
      ...(isDelivery && { pricesAre: pricesAre.value }),
      lines: lines.value.map((line) => lineInput(line, cards.value)),
    }
  }

  return {
    kind,
    isPaper,
    text,
    place,
    seller,
    farmerId,
    day,
    head,
    setHead,
    pricesAre,
    supplierChoice,
    supplierId,
    lines,
    setLines,
    filling: () => fillings,
    addLine,
    changeLine,
    removeLine,
    basis,
    total,
    vat,
    isDateValid,
    fault,
    faultyLine,
    toInput,
  }
}

export type IntakeForm = ReturnType<typeof useIntakeForm>

function headOf({ sellerName, purchasedAt, total, place, supplierId }: PurchaseDocument) {
  const head: IntakeDocumentHead = {
    // Whoever is in the register needn't be added to it; the choice can be put right.
    store: supplierId ? null : sellerName,
    date: purchasedAt.slice(0, 10),
    total: Number(total),
    docNumber: place,
    supplierName: sellerName,
  }
  return head
}
