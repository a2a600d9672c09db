/*
 * Works out what a venue took in on a business day, by person, payment method and source, and
 * records the cash that staff count at the end. Receipts and corrections are the source; the sums
 * are calculated on each request, while closes are stored as they were made. The day's total, each
 * person's share and the cash expected at a close all go through the same calculation, so they
 * agree with each other. Managers see the whole day, staff their own cash.
 */
import type { CashClose, CashReconciliation, CashReport } from '../../src/fiscal/cash/records.ts'
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { numberOf } from '../server/inputs.ts'
import { newId, stateOf, type User, type Venue } from '../server/world.ts'
import { visitsOn } from '../stats/book/visits.ts'
import { channelsOf } from '../venue/channels.ts'
import { businessDay } from '../venue/clock.ts'
import { management } from '../venue/rights.ts'
import { correctionsOf, type Correction } from './correctionBook.ts'
import { receiptsOfDay } from './printer.ts'
import type { Receipt } from './receiptRecord.ts'

/**
 * The user id serves to find a person's own closes and is taken off before a close is sent out.
 */
interface StoredClose extends CashReconciliation {
  userId: string
}

const closesOf = stateOf((_venue: Venue): StoredClose[] => [])

/**
 * Moments are compared by the venue's business day, not by the date written in the timestamp.
 */
const dayOf = (venue: Venue, moment: string) => businessDay(venue, new Date(moment))

/**
 * Corrections are in grosze, the report in whole currency units: 1250 and 750 give 20.
 */
const refunded = (corrections: readonly Correction[]) =>
  corrections.reduce((sum, { grossGrosze }) => sum + grossGrosze, 0) / 100

/** What went back to guests on that day, whenever they had bought. */
function refundsOf(venue: Venue, day: string) {
  // The day is that of the correction, so a refund today for last week's receipt lowers today's
  // cash. Refunds by a method other than these three are in neither list.
  const today = correctionsOf(venue).filter(({ createdAt }) => dayOf(venue, createdAt) === day)
  return {
    cash: today.filter(({ refundMethod }) => refundMethod === 'cash'),
    cashless: today.filter(({ refundMethod }) => ['card', 'transfer'].includes(refundMethod)),
  }
}

/** What these receipts brought, less the cash that was given back. */
function takings(receipts: readonly Receipt[], refunds: readonly Correction[]) {
  const sales = sumMoney(receipts.map(({ total }) => total))
  const cashSales = sumMoney(receipts.map(({ cash }) => cash))
  // A receipt paid partly in cash counts under both methods, so the two counts can add up to more
  // than the number of receipts.
  const byCard = receipts.filter(({ total, cash }) => total > cash)
  const byCash = receipts.filter(({ cash }) => cash > 0)
  // Receipts of 100 all in cash and 80 with 30 in cash, less 20 given back, leave 130 - 20 = 110
  // in cash. Card is 180 - 130 = 50, and the amount is 160, the sum of both.
  const cashExpected = roundMoney(cashSales - refunded(refunds))
  return {
    amount: roundMoney(sales - refunded(refunds)),
    count: receipts.length,
    cashExpected,
    byMethod: {
      cash: { amount: cashExpected, count: byCash.length },
      card: { amount: roundMoney(sales - cashSales), count: byCard.length },
    },
  }
}

/** Who sold, and who gave cash back: the money went through their hands. */
function peopleOf(receipts: readonly Receipt[], refunds: readonly Correction[]) {
  const people = new Map<string, string>()
  for (const { issuedById, issuedByName = '' } of receipts) {
    if (issuedById) people.set(issuedById, issuedByName)
  }
  // Someone who gave back cash without selling gets a row too, with a negative amount. For a
  // person in both lists the name from the refund wins, as it is set last.
  for (const { createdById, createdByName } of refunds) people.set(createdById, createdByName)
  return [...people].map(([userId, name]) => ({
    userId,
    name,
    ...takings(
      receipts.filter(({ issuedById }) => issuedById === userId),
      refunds.filter(({ createdById }) => createdById === userId),
    ),
  }))
}

function tipsOf(venue: Venue, day: string) {
  const tipped = visitsOn(venue, day).filter(({ tip }) => tip)
  const inApp = tipped.filter(({ method }) => method === 'morenta')
  const total = (visits: typeof tipped) => sumMoney(visits.map(({ tip = 0 }) => tip))
  // The in-app tips are part of the total, not an addition to it.
  return { total: total(tipped), inApp: total(inApp) }
}

function closesOfDay(venue: Venue, day: string): StoredClose[] {
  return closesOf(venue).filter(({ at }) => dayOf(venue, at) === day)
}

const shownClose = ({ userId: _userId, ...close }: StoredClose): CashReconciliation => close

export function cashReport(venue: Venue, date: string): CashReport {
  const receipts = receiptsOfDay(venue, date)
  const { cash: refunds, cashless } = refundsOf(venue, date)
  const totals = takings(receipts, refunds)
  // Receipts without a seller belong to no person's row. They get no refunds, since those are
  // already counted with whoever made them; so the rows and this remainder together make up the
  // totals.
  const nobodys = receipts.filter(({ issuedById }) => !issuedById)
  // Sales by source are before refunds, so they can add up to more than the total amount. Sources
  // that sold nothing are left out below.
  const sources = (['counter', 'takeout', 'table'] as const).map((source) => ({
    source,
    amount: sumMoney(receipts.filter((one) => one.source === source).map(({ total }) => total)),
  }))
  // The totals are already less the cash refunds, so the net takes off just the cashless ones: 160
  // with 15 returned to a card gives 145.
  return {
    date,
    currencySymbol: channelsOf(venue).currencySymbol,
    methods: ['cash', 'card'],
    totals,
    people: peopleOf(receipts, refunds),
    unattributed: nobodys.length ? takings(nobodys, []) : null,
    reconciliations: closesOfDay(venue, date).map(shownClose),
    bySource: sources.filter(({ amount }) => amount > 0),
    tips: tipsOf(venue, date),
    refundedCash: refunded(refunds),
    refundedCashless: refunded(cashless),
    netAfterRefunds: roundMoney(totals.amount - refunded(cashless)),
  }
}

/**
 * Covers one person's whole business day so far. An earlier close doesn't lower the expected cash,
 * so a second count is again compared with the full day.
 */
function ownCash(venue: Venue, { id }: User): CashClose {
  const today = businessDay(venue)
  const own = receiptsOfDay(venue, today).filter(({ issuedById }) => issuedById === id)
  const paidOut = refundsOf(venue, today).cash.filter(({ createdById }) => createdById === id)
  return {
    currencySymbol: channelsOf(venue).currencySymbol,
    totals: { cashExpected: takings(own, paidOut).cashExpected },
    reconciliations: closesOfDay(venue, today)
      .filter(({ userId }) => userId === id)
      .map(shownClose),
  }
}

export const cashReportEndpoints: Endpoint[] = [
  management('GET', '/cash-report', ({ venue, query }) => {
    // Without a date the report is for the current business day.
    const date = query.get('date') ?? businessDay(venue)
    if (!/^\d{4}-\d{2}-\d{2}$/.test(date)) throw new Refusal(400, 'DATE_RANGE_INVALID')
    return cashReport(venue, date)
  }),

  staff('GET', '/cash-report/me', ({ venue, user }) => ownCash(venue, user)),

  staff<{ countedCash?: unknown; note?: unknown }>(
    'POST',
    '/cash-report/close',
    ({ venue, user, body }) => {
      const countedCash = roundMoney(numberOf(body.countedCash, 0))
      // The expected sum is worked out here and not taken from the request. It is stored with the
      // close, so later sales or refunds don't change what was recorded.
      const expectedCash = ownCash(venue, user).totals.cashExpected
      // A negative difference means that cash is missing: 95 counted against 110 expected gives
      // -15. A blank note is stored as none.
      const close: StoredClose = {
        id: newId(),
        userId: user.id,
        name: user.firstName,
        at: new Date().toISOString(),
        expectedCash,
        countedCash,
        difference: roundMoney(countedCash - expectedCash),
        note: typeof body.note === 'string' ? body.note.trim() || undefined : undefined,
      }
      closesOf(venue).push(close)
      return shownClose(close)
    },
  ),
]
