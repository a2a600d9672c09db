import type { OverheadCost, OverheadKind, OverheadMonth } from '../../src/books/costs/records.ts'
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import { monthRangeOf } from '../../src/core/time/days.ts'
import { Refusal, type Endpoint } from '../server/endpoint.ts'
import { findById } from '../server/findById.ts'
import { choiceOf, numberOf, textOf } from '../server/inputs.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { dayLater } from '../venue/clock.ts'
import { owners } from '../venue/rights.ts'

/** The running costs by month, "2027-01"; a month that nobody has filled in is missing. */
type OverheadSheets = Map<string, readonly OverheadCost[]>

const monthlyCosts: readonly [OverheadKind, string, number][] = [
  ['fixed', 'Czynsz', 18_500],
  ['fixed', 'Leasing wyposażenia', 2400],
  ['fixed', 'Marketing', 1500],
  ['fixed', 'Księgowość', 1200],
  ['fixed', 'Wywóz śmieci', 780],
  ['fixed', 'Abonamenty', 640],
  ['fixed', 'Internet i telefon', 220],
  ['variable', 'Prąd', 6900],
  ['variable', 'Gaz', 2300],
  ['variable', 'Woda i ścieki', 980],
]

/** Electricity and gas follow the weather. */
const season = [1, 0.94, 0.9]

function monthBefore(month: string): string {
  return dayLater(`${month}-01`, -1).slice(0, 7)
}

/** The past quarter is filled in; of this month nobody knows the bills yet. */
export const overheadOf = stateOf((venue: Venue): OverheadSheets => {
  const sheets: OverheadSheets = new Map()
  if (venue.isNew) return sheets
  // The month that the owner's page opens with, wherever the clocks are.
  let month = new Date().toISOString().slice(0, 7)
  for (const share of season) {
    month = monthBefore(month)
    const rows = monthlyCosts.map(([kind, name, usual]) => {
      const amount = kind === 'fixed' ? usual : Math.round((usual * share) / 10) * 10
      return { id: newId(), kind, name, amount }
    })
    sheets.set(month, rows)
  }
  return sheets
})

/** The latest earlier month that is filled in. */
function sourceOf(sheets: OverheadSheets, month: string): string | null {
  const earlier = [...sheets.keys()].filter((one) => one < month && sheets.get(one)?.length)
  return earlier.toSorted().at(-1) ?? null
}

function monthOf(venue: Venue, month: string): OverheadMonth {
  const sheets = overheadOf(venue)
  const rows = sheets.get(month) ?? []
  return { rows, copyFrom: rows.length ? null : sourceOf(sheets, month) }
}

interface OverheadShare {
  /** Nobody has filled in any month that counts for these days. */
  missing: boolean
  fixed: number
  variable: number
  total: number
}

/**
 * What these days (YYYY-MM-DD, both included) have to carry of the running costs: every day of a
 * month the same share. A month that isn't filled in costs what the last one before it did.
 */
export function overheadBetween(venue: Venue, firstDay: string, lastDay: string): OverheadShare {
  const shares: OverheadCost[] = []
  for (let from = firstDay; from <= lastDay;) {
    const month = monthRangeOf(from)
    const to = month.to < lastDay ? month.to : lastDay
    const part = (dayOfMonth(to) - dayOfMonth(from) + 1) / dayOfMonth(month.to)
    const { rows, copyFrom } = monthOf(venue, from.slice(0, 7))
    const sheet = copyFrom ? (overheadOf(venue).get(copyFrom) ?? []) : rows
    shares.push(...sheet.map((cost) => ({ ...cost, amount: cost.amount * part })))
    from = dayLater(month.to, 1)
  }
  const sumOf = (kind: OverheadKind) =>
    roundMoney(shares.reduce((sum, cost) => sum + (cost.kind === kind ? cost.amount : 0), 0))
  const [fixed, variable] = [sumOf('fixed'), sumOf('variable')]
  return { missing: !shares.length, fixed, variable, total: sumMoney([fixed, variable]) }
}

const dayOfMonth = (day: string) => Number(day.slice(8))

function askedMonth(month: unknown): string {
  const text = textOf(month)
  if (!/^\d{4}-(0[1-9]|1[0-2])$/.test(text)) throw new Refusal(400, 'BAD_REQUEST')
  return text
}

const amountOf = (amount: unknown) => Math.round(numberOf(amount, 0, Number.MAX_SAFE_INTEGER))

/** The month that has this cost, with its costs. */
function findCost(venue: Venue, id: unknown) {
  for (const [month, rows] of overheadOf(venue)) {
    if (rows.some((cost) => cost.id === id)) return { month, rows, cost: findById(rows, id) }
  }
  throw new Refusal(404, 'NOT_FOUND')
}

interface CostInput {
  month?: unknown
  kind?: unknown
  name?: unknown
  amount?: unknown
}

export const overheadEndpoints: Endpoint[] = [
  owners('GET', '/overhead-costs', ({ venue, query }) =>
    monthOf(venue, askedMonth(query.get('month'))),
  ),

  owners<CostInput>('POST', '/overhead-costs', ({ venue, body }) => {
    const month = askedMonth(body.month)
    const cost: OverheadCost = {
      id: newId(),
      kind: choiceOf(body.kind, ['fixed', 'variable']),
      name: textOf(body.name),
      amount: amountOf(body.amount),
    }
    const sheets = overheadOf(venue)
    sheets.set(month, [...(sheets.get(month) ?? []), cost])
    return cost
  }),

  owners<{ from?: unknown; to?: unknown }>('POST', '/overhead-costs/copy', ({ venue, body }) => {
    const [from, to] = [askedMonth(body.from), askedMonth(body.to)]
    const sheets = overheadOf(venue)
    // A colleague may have been faster, and twice the rent is none.
    if (!sheets.get(to)?.length) {
      sheets.set(
        to,
        (sheets.get(from) ?? []).map((cost) => ({ ...cost, id: newId() })),
      )
    }
    return monthOf(venue, to)
  }),

  owners<CostInput>('PATCH', '/overhead-costs/:id', ({ venue, params, body }) => {
    const { month, rows, cost } = findCost(venue, params.id)
    const changed: OverheadCost = {
      ...cost,
      name: textOf(body.name ?? cost.name),
      amount: amountOf(body.amount ?? cost.amount),
    }
    overheadOf(venue).set(
      month,
      rows.map((one) => (one === cost ? changed : one)),
    )
    return changed
  }),

  owners('DELETE', '/overhead-costs/:id', ({ venue, params }) => {
    const { month, rows, cost } = findCost(venue, params.id)
    overheadOf(venue).set(
      month,
      rows.filter((one) => one !== cost),
    )
  }),
]
