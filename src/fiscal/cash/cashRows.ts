import type { Labels } from '@/core/i18n/labels'
import type { CashReport, CashReportPerson } from './records'

type Row = Pick<CashReportPerson, 'name' | 'amount' | 'cashExpected' | 'byMethod'> & { id: string }

/** Who took the money: people first, then what guests bought by themselves. */
export function cashRows({ people, unattributed }: CashReport, labels: Labels): Row[] {
  const nobodys = unattributed?.count
    ? [{ ...unattributed, id: 'nobody', name: labels.CASH_REPORT_UNATTRIBUTED }]
    : []
  return [...people.map((person) => ({ ...person, id: person.userId })), ...nobodys]
}
