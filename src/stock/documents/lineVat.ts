import { roundMoney } from '../../core/money.ts'
import type { PriceBasis } from './records'

interface PricedLine {
  qty: number | null
  unitPrice?: number | null
  total?: number | null
}

/** What a line costs: by its unit price, else as the document says. */
export function lineValue({ qty, unitPrice, total }: PricedLine): number {
  if (unitPrice !== null && unitPrice !== undefined) return roundMoney((qty ?? 0) * unitPrice)
  return total ?? 0
}

/** Percent, from what a document says of it: "23%", "8,5", "zw". A till's letter tells none. */
export function readVatRate(rate: number | string | null | undefined): number | null {
  if (rate === null || rate === undefined) return null
  const text = String(rate).trim().toLowerCase().replace(',', '.').replace('%', '').trim()
  if (/^(zw|np)/.test(text) || text === 'oo') return 0
  const [number] = /^\d+(\.\d+)?/.exec(text) ?? []
  return number !== undefined && Number(number) <= 100 ? Number(number) : null
}

export function splitVat(value: number, basis: PriceBasis, rate: number | null) {
  const percent = rate ?? 0
  if (basis === 'net') {
    const vat = roundMoney((value * percent) / 100)
    return { net: roundMoney(value), vat, gross: roundMoney(value + vat) }
  }
  const vat = roundMoney((value * percent) / (100 + percent))
  return { net: roundMoney(value - vat), vat, gross: roundMoney(value) }
}

/** What the state gives back to a farmer without VAT, paid with the invoice. */
export const rrRate = 0.07

/** What a farmer gets for produce worth `net`, and the refund in it, unless its document knows. */
export function rrAmounts(net: number, known: { due?: number; refund?: number } = {}) {
  const refund = known.refund ?? roundMoney(net * rrRate)
  return { refund, due: known.due ?? roundMoney(net + refund) }
}
