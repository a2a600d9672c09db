/*
 * Turns the figures and codes of the cash reports into short texts, for the printed report among
 * others. The functions keep no state: labels and the money formatter are handed in by the caller,
 * so the currency is decided there. Lines about something that didn't happen come back empty, as
 * '' or [], and callers can join the rest without checking.
 */
import { clockText } from '@/core/i18n/dates'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import type { CashReconciliation, CashReport } from './records'

type Money = (amount: number | null | undefined) => string

const methodLabels: Readonly<Record<string, LabelKey>> = {
  cash: 'PAY_CASH',
  card: 'PAY_CARD',
  app: 'CASH_REPORT_UNATTRIBUTED',
  morenta: 'PAY_MORENTA',
  prepaid: 'PAY_PREPAID',
}

const sourceLabels: Readonly<Record<string, LabelKey>> = {
  counter: 'SOURCE_COUNTER',
  takeout: 'SOURCE_TAKEOUT',
  table: 'SOURCE_TABLE',
}

/**
 * Makes a lookup out of one of the tables above. With methodLabels "card" gives the text of
 * PAY_CARD, while "voucher", which isn't in the table, comes back as "voucher".
 */
const textFor = (known: Readonly<Record<string, LabelKey>>) => (code: string, labels: Labels) => {
  const key = known[code]
  return key ? labels[key] : code
}

/** How guests paid; a code that this version doesn't know stays as it is. */
export const methodText = textFor(methodLabels)
export const sourceText = textFor(sourceLabels)

/** Money that went back to guests. */
export function refundLines(report: CashReport, labels: Labels, money: Money): string[] {
  // A report without a net sum falls back to its total amount.
  const { refundedCash, refundedCashless, netAfterRefunds = report.totals.amount } = report
  const cash = `${labels.CASH_REPORT_REFUNDS_CASH}: −${money(refundedCash)}`
  const cashless = `${labels.CASH_REPORT_REFUNDS_CASHLESS}: −${money(refundedCashless)}`
  const net = `${labels.CASH_REPORT_NET}: ${money(netAfterRefunds)}`
  // Cash and cashless refunds get a line each, only when above 0. The net sum hangs on the
  // cashless line, so a day with cash refunds alone doesn't show it.
  return [
    ...(refundedCash > 0 ? [cash] : []),
    ...(refundedCashless > 0 ? [`${cashless} · ${net}`] : []),
  ]
}

export function tipsLine({ tips }: CashReport, labels: Labels, money: Money): string {
  // Covers missing tips, null and a total of 0 alike.
  if (!tips?.total) return ''
  const total = `${labels.CASH_REPORT_TIPS}: ${money(tips.total)}`
  return tips.inApp > 0 ? `${total} · ${labels.CASH_REPORT_TIPS_APP}: ${money(tips.inApp)}` : total
}

export function receiptsText(count: number | undefined, labels: Labels): string {
  return formatPlural(labels.RECEIPTS_CNT, { n: count ?? 0 })
}

type Difference = Pick<CashReconciliation, 'difference'>

/** Whether the counted cash is what the receipts say. */
export function matchText({ difference }: Difference, labels: Labels): string {
  // Compared with exactly 0, as are the text and the colour below, so the three agree for the same
  // difference.
  if (difference === 0) return labels.CASH_CLOSE_MATCH
  return difference > 0 ? labels.CASH_CLOSE_SURPLUS : labels.CASH_CLOSE_SHORTAGE
}

/** "+5,00 zł", "-5,00 zł"; nothing when it matches. */
export function differenceText({ difference }: Difference, money: Money): string {
  if (difference === 0) return ''
  // Only the plus is added here; a negative amount gets its minus from the formatter.
  return difference > 0 ? `+${money(difference)}` : money(difference)
}

export const differenceColor = ({ difference }: Difference) =>
  difference === 0 ? 'success' : difference > 0 ? 'info' : 'error'

export function countedText(
  { countedCash, expectedCash, at }: CashReconciliation,
  money: Money,
): string {
  // Counted first, then expected, then the time of the count.
  return `${money(countedCash)} / ${money(expectedCash)} · ${clockText(at)}`
}
