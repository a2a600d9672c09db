/*
 * Turns a stock batch into the short texts and the warning state of its card. A price takes one of
 * three paths: an old one from before the net and gross split, an unknown one, or a gross price
 * with a note. That note is the net part where it can be told, and otherwise the VAT text alone.
 */
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import { isExpired } from '../cardState'
import { polishMoney } from '../moneyTexts'
import type { StockBatch } from '../records'

const threeDays = 72 * 60 * 60_000
/** Purchases without a rate of their own, under the letters that documents bear. */
const exempt = ['zw', 'np', 'oo']

interface BatchPrice {
  price: string
  /** Below the price: its net part, or what is special about it. */
  note: string
}

export function batchPrice(labels: Labels, batch: StockBatch): BatchPrice {
  const { priceBasis, unitGross, unitPrice } = batch
  const isKnown = typeof unitGross === 'number'
  // A batch without a basis counts as legacy just when it has a unitPrice but no unitGross; with
  // neither, it falls to the next branch and shows a dash.
  const isLegacy =
    priceBasis === 'legacy' || (!priceBasis && !isKnown && typeof unitPrice === 'number')
  if (isLegacy) return { price: polishMoney(unitPrice), note: labels.PRICE_LEGACY_BASIS }
  if (!isKnown) return { price: polishMoney(unitPrice), note: '' }
  // netLine answers with an empty string when it has nothing to tell, and that lets vatText take
  // over: gross 4 with the code none gives "bez VAT".
  return { price: polishMoney(unitGross), note: netLine(labels, batch) || vatText(labels, batch) }
}

function netLine(labels: Labels, batch: StockBatch): string {
  const { priceBasis, unitNet, vatCode, vatRate } = batch
  const isSplit = priceBasis === 'net' || priceBasis === 'gross'
  if (!isSplit || typeof unitNet !== 'number' || vatCode === 'none') return ''
  if (typeof vatRate !== 'number' && !exempt.includes(vatCode ?? '')) return ''
  const net = polishMoney(unitNet)
  if (vatCode === 'rr7') return `${labels.PRICE_NET} ${net} · ${labels.VAT_RR}`
  return fillText(labels.PRICE_NET_VAT, { '%n': net, '%v': vatText(labels, batch) })
}

function vatText(labels: Labels, { vatCode, vatRate }: StockBatch): string {
  if (vatCode === 'rr7') return labels.VAT_RR
  if (vatCode === 'none') return labels.VAT_NONE
  if (vatCode && exempt.includes(vatCode)) return vatCode
  // The typeof test keeps a rate of 0, which a plain truth test would drop.
  return typeof vatRate === 'number' ? `${formatNumber(vatRate)}%` : ''
}

/** Where a batch came from. */
export function batchSource(
  labels: Labels,
  { sourceKind, sourceName }: Pick<StockBatch, 'sourceKind' | 'sourceName'>,
): string {
  if (sourceKind === 'transfer') return fillText(labels.TRANSFER_IN, { '%s': sourceName || '—' })
  const kinds: Partial<Record<string, string>> = {
    internal: labels.MARKET_TITLE,
    rr: labels.RR_INVOICE_TITLE,
    receipt: labels.RECEIPT_INTAKE_TITLE,
    stocktake: labels.NAV_STOCKTAKE,
    initial: labels.LOT_SOURCE_INITIAL,
  }
  // A name wins over the kind, and an empty name counts as none. A kind without an entry, such as
  // wz, ends as a dash.
  return sourceName || kinds[sourceKind] || '—'
}

/** A batch is to be used within three days; its card warns of it a week ahead. */
export function batchExpiry(batch: StockBatch, now: number): 'expired' | 'soon' | null {
  // This has to come first: a day already past gives a negative difference below, which would read
  // as soon.
  if (isExpired(batch, now)) return 'expired'
  if (!batch.expiryDate) return null
  return Date.parse(batch.expiryDate) - now < threeDays ? 'soon' : null
}
