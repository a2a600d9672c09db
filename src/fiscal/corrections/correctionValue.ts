import type { CorrectableLine, CorrectableReceipt } from './records'

type PricedLine = Pick<CorrectableLine, 'qty' | 'valueGrosze' | 'correctedQty'>

/**
 * What some more pieces of a line are worth, in grosze. The last piece is worth what is left, so
 * that nobody gets back more than the line cost.
 */
export function lineRefund(line: PricedLine, qty: number): number {
  const upTo = (pieces: number) => Math.round((line.valueGrosze * pieces) / line.qty)
  return upTo(line.correctedQty + qty) - upTo(line.correctedQty)
}

type Priced = Pick<CorrectableReceipt, 'serviceCharge'> & {
  lines: readonly (PricedLine & Pick<CorrectableLine, 'receiptItemId'>)[]
}

/** What the guest gets back for so many pieces of each line, with their part of the service. */
export function correctionValue(
  { lines, serviceCharge }: Priced,
  chosen: ReadonlyMap<string, number>,
) {
  const sum = (values: number[]) => values.reduce((total, value) => total + value, 0)
  const goods = sum(lines.map((line) => lineRefund(line, chosen.get(line.receiptItemId) ?? 0)))
  const whole = sum(lines.map(({ valueGrosze }) => valueGrosze))
  const { grossGrosze = 0, returnedGrosze = 0 } = serviceCharge ?? {}
  const left = Math.max(0, grossGrosze - returnedGrosze)
  const service = whole > 0 ? Math.min(left, Math.round((grossGrosze * goods) / whole)) : 0
  return { service, total: goods + service }
}
