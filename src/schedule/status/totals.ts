/*
 * Adds up the pay entries of a period into one line of text. Hours are always told, cost unless
 * money is false, and overtime only when there is some. The cost carries bracketed counts of
 * entries with no rate or a partial one, so that an incomplete sum is recognisable.
 */
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { hoursWithUnit } from '../board/payTexts'
import type { SchedulePay, ScheduleState } from '../records'
import { wholeMoneyText } from '../scheduleVocabulary'

/** What everybody's work in the period comes to. */
export function totalsText(
  labels: Labels,
  { pay, people, money }: Pick<ScheduleState, 'pay' | 'people' | 'money'>,
  currency: string,
): string {
  const sum = (amountOf: (entry: SchedulePay) => number) =>
    pay.reduce((total, entry) => total + amountOf(entry), 0)
  const overtime = sum(({ ot50, ot100 }) => ot50 + ot100)
  // Parts that come out as false are left out of the line. Only an explicit false hides the cost;
  // when money is undefined it is shown.
  return joined(
    `${labels.SCHED_TOTAL_HOURS}: ${hoursWithUnit(
      labels,
      sum(({ minutes }) => minutes),
    )}`,
    money !== false && costText(),
    overtime > 0 && `${labels.SCHED_OVERTIME}: ${hoursWithUnit(labels, overtime)}`,
  )

  function costText(): string {
    // A full cost wins, then the known part of a partial one; anything else adds 0, and the counts
    // below tell of it.
    const cost = sum((entry) => entry.cost ?? (entry.costPartial ? (entry.costKnown ?? 0) : 0))
    const owners = people.filter(({ role }) => role === 'owner').map(({ userId }) => userId)
    // A cost of 0 is a known cost and isn't counted here. Neither are entries without minutes,
    // those with a partial rate, or owners.
    const withoutRate = pay.filter(
      ({ userId, minutes, cost: own, costPartial }) =>
        minutes > 0 && own == null && !costPartial && !owners.includes(userId),
    )
    const partly = pay.filter(({ cost: own, costPartial }) => own == null && costPartial)
    return [
      `${labels.SCHED_TOTAL_COST}: ${wholeMoneyText(cost, currency)}`,
      bracketed(labels.SCHED_COST_NO_RATE_N, withoutRate.length),
      bracketed(labels.SCHED_COST_PARTIAL_N, partly.length),
    ].join('')
  }
}

function bracketed(label: string, n: number): string {
  // A count of 0 gives an empty string, so the pieces can be joined without a separator.
  return n ? ` (${formatPlural(label, { n })})` : ''
}
