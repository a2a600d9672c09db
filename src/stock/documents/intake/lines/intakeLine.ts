import { roundMoney } from '@/core/money'
import type { StockProduct } from '../../../records'
import { lineValue } from '../../lineVat'
import type { PurchaseDocumentLine, PurchaseLineInput, ReadLine } from '../../records'
import { conversionOf, withSuggestedFactor } from './lineUnits'

/** One good on a purchase document that is being filled in. */
export interface IntakeLine {
  /** Tells the lines of the form apart. */
  key: number
  name: string
  qty: number | null
  /** As the document says it. */
  unit: string | null
  unitPrice: number | null
  /** What the document says the line costs, where it has no price for one. */
  total: number | null
  productId: string | null
  /** The card that was proposed for it. */
  suggestedProductId?: string | null
  vatRate: number | string | null
  packMismatch?: ReadLine['packMismatch']
  /** Without a card on purpose: it stays a cost. */
  offStock: boolean
  /** Units of the card in one of the line, where that isn't plain from the units. */
  factor: number | null
  /** The one that was proposed last. */
  suggestedFactor: number | null
  /** The card's unit at that time. */
  factorUnit: string | null
  /** The card takes over the line's name and unit. */
  adopt: boolean
}

let lastKey = 0

export function emptyLine(): IntakeLine {
  return {
    key: ++lastKey,
    name: '',
    qty: 1,
    unit: null,
    unitPrice: null,
    total: null,
    productId: null,
    vatRate: null,
    offStock: false,
    factor: null,
    suggestedFactor: null,
    factorUnit: null,
    adopt: false,
  }
}

type Cards = readonly StockProduct[]

export function cardOf({ productId }: IntakeLine, cards: Cards): StockProduct | undefined {
  return productId ? cards.find(({ id }) => id === productId) : undefined
}

/**
 * The form's line for one that was read. A price for one is worked out of the total where `priced`
 * says so; invoices say it themselves.
 */
export function lineFromReading(read: ReadLine, cards: Cards, { priced = true } = {}): IntakeLine {
  const qty = Number(read.qty) || 0
  const total = read.total ?? null
  const derived = priced && total !== null && qty > 0 ? roundMoney(total / qty) : null
  const productId = read.suggestedProductId ?? null
  const line = { ...emptyLine(), ...read, qty, total, productId, vatRate: read.vatRate ?? null }
  return {
    ...line,
    unit: read.unit || cardOf(line, cards)?.unit || null,
    unitPrice: read.unitPrice ?? derived,
  }
}

/** A booked line, to be booked anew. A rate that the document didn't name is nobody's to repeat. */
export function lineFromDocument(line: PurchaseDocumentLine): IntakeLine {
  const { name, qty, unit, unitPrice, total, productId, vatRate, vatAssumed } = line
  return {
    ...emptyLine(),
    name,
    qty: Number(qty),
    unit,
    unitPrice: numberOrNull(unitPrice),
    total: numberOrNull(total),
    productId,
    vatRate: vatAssumed ? null : numberOrNull(vatRate),
  }
}

function numberOrNull(value: number | string | null | undefined): number | null {
  return value === null || value === undefined ? null : Number(value)
}

/** The line with what was typed or chosen in it, and what follows from that. */
export function changedLine(line: IntakeLine, change: Partial<IntakeLine>, cards: Cards) {
  const next = { ...line, ...change }
  if ('productId' in change || 'unit' in change) next.factor = next.suggestedFactor = null
  if (change.productId) {
    next.offStock = false
    next.unit ||= cardOf(next, cards)?.unit ?? null
  }
  // A factor that is being typed may be empty for a moment.
  const isOther = ['productId', 'unit', 'name'].some((field) => field in change)
  return isOther ? withSuggestedFactor(next, cardOf(next, cards)) : next
}

/** The line under a list of cards that has just come: its card may be new, or kept in another unit. */
export function lineAmong(cards: Cards): (line: IntakeLine) => IntakeLine {
  return (line) => {
    const card = cardOf(line, cards)
    return card && card.unit !== line.factorUnit ? withSuggestedFactor(line, card) : line
  }
}

/** What keeps a line from being booked. */
export function lineFault(line: IntakeLine, cards: Cards): 'card' | 'amount' | 'factor' | null {
  const card = cardOf(line, cards)
  if (!card && !line.offStock) return 'card'
  if (!((line.qty ?? 0) > 0 && lineValue(line) > 0)) return 'amount'
  const conversion = conversionOf(line, card)
  return conversion?.isAsked && !((conversion.factor ?? 0) > 0) ? 'factor' : null
}

export function lineInput(line: IntakeLine, cards: Cards): PurchaseLineInput {
  const card = cardOf(line, cards)
  const { stockQty } = conversionOf(line, card) ?? {}
  return {
    // Goods that were only picked are called what their card is called.
    name: line.name.trim() || (card?.name ?? ''),
    qty: line.qty ?? 0,
    unit: line.unit,
    unitPrice: line.unitPrice,
    total: lineValue(line),
    productId: card?.id ?? null,
    vatRate: line.vatRate,
    ...(typeof stockQty === 'number' && { stockQty }),
  }
}
