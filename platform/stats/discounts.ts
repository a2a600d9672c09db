/*
 * Reports what guests of a period didn't pay: discounts, dishes given for free and cancelled
 * lines, with the people behind them. The visits are flattened into lines, and each line that lost
 * something becomes a Loss, valued on the basis chosen by the call. The sections of the report are
 * then filters over those losses, grouped and summed by the same few helpers. A cancelled line
 * counts only as a cancellation, never as a discount as well.
 */
import { groupBy } from '../../src/core/groupBy.ts'
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { DiscountsReport } from '../../src/stats/records.ts'
import { staffDiscountsOf } from '../menu/prices/staffDiscounts.ts'
import type { Endpoint, StaffCall } from '../server/endpoint.ts'
import { crewOfAllTimes } from '../staff/crew.ts'
import { owners } from '../venue/rights.ts'
import { basisOf } from './basis.ts'
import type { VisitLine } from './book/records.ts'
import { visitsBetween } from './book/visits.ts'
import { periodOf } from './period.ts'
import { shareOf } from './share.ts'

/** What guests didn't pay for a line, and who saw to that. */
interface Loss {
  visitId: string
  line: VisitLine
  /**
   * The giver of a discount or the one who cancelled, depending on the list; missing if nobody is
   * known.
   */
  userId?: string
  value: number
}

type StaffDiscounts = NonNullable<DiscountsReport['staffDiscounts']>

/** The greatest losses first. */
function grouped<Key>(losses: readonly Loss[], keyOf: (loss: Loss) => Key) {
  // Groups are ordered by their summed value, not by how many losses they hold.
  return [...groupBy(losses, keyOf)].sort(([, one], [, other]) => totalOf(other) - totalOf(one))
}

function totalOf(losses: readonly Loss[]): number {
  return sumMoney(losses.map(({ value }) => value))
}

/** One discount on a whole bill was given once, however many dishes are on it. */
function usesOf(losses: readonly Loss[]): number {
  // Visit and promotion together make one use: four dishes with one promotion on a bill count
  // once, two promotions on the same bill count twice.
  return new Set(losses.map(({ visitId, line }) => `${visitId} ${line.promotionId}`)).size
}

function discountsReport(call: StaffCall): DiscountsReport {
  const { world, venue } = call
  const { from, to } = periodOf(call)
  const basis = basisOf(call)
  const visits = visitsBetween(venue, from, to)
  const names = new Map(crewOfAllTimes(world, venue).map(({ id, firstName }) => [id, firstName]))
  // Losses without a known person still need a row, or the rows wouldn't add up to the total.
  const nameOf = (userId = '') => names.get(userId) ?? 'Bez osoby'

  // The worth is the menu's price times the quantity, before any discount; both lists below
  // measure against it.
  const lines = visits.flatMap(({ id: visitId, lines: own }) =>
    own.map((line) => ({ visitId, line, worth: roundMoney(line.unitPrice * line.qty) })),
  )
  // A discount of 36 on two dishes at 18 makes the line free. Lines without a discount drop out
  // first, so a dish priced at 0 is not taken for a gift.
  const discounted = lines.flatMap(({ worth, ...entry }) => {
    const { cancelled, discount, discountBy: userId, menuItemId } = entry.line
    const value = basis.amount(discount, menuItemId)
    return cancelled || !discount ? [] : { ...entry, userId, value, isFree: discount >= worth }
  })
  // Only what was still to be paid is lost: a line worth 40 with a discount of 10 counts as 30,
  // under whoever cancelled it.
  const cancelled = lines.flatMap(({ worth, ...entry }): Loss[] => {
    const { line } = entry
    const value = basis.amount(roundMoney(worth - line.discount), line.menuItemId)
    return line.cancelled ? [{ ...entry, userId: line.cancelledBy, value }] : []
  })

  const byPerson = (losses: readonly Loss[]) =>
    grouped(losses, ({ userId }) => userId).map(([userId, own]) => {
      return { userId, name: nameOf(userId), value: totalOf(own) }
    })
  const lost = (losses: readonly Loss[]) => {
    return { value: totalOf(losses), count: losses.length, byWaiter: byPerson(losses) }
  }
  // What is free altogether is told apart, so that nobody's gifts count twice.
  const reduced = discounted.filter(({ isFree }) => !isFree)
  const byOption = reduced.filter(({ line }) => line.discountKind === 'option')
  const totalDiscount = totalOf(reduced)
  // Taken from all discounted lines, not just the reduced ones, so a staff discount that covers a
  // whole line is in these sums too.
  const byStaff = discounted.filter(({ line }) => line.discountKind === 'staff')
  const staffDiscounts: StaffDiscounts = {
    uses: usesOf(byStaff),
    total: totalOf(byStaff),
    byPerson: grouped(byStaff, ({ userId }) => userId).map(([userId = '', own]) => {
      return { userId, name: nameOf(userId), uses: usesOf(own), amount: totalOf(own) }
    }),
    byDiscount: grouped(byStaff, ({ line }) => line.promotionId).map(([promotionId = '', own]) => {
      // A discount no longer found in the venue's list keeps its row and sums, with an empty name.
      const name = staffDiscountsOf(venue).find(({ id }) => id === promotionId)?.name ?? ''
      return { promotionId, name, uses: usesOf(own), amount: totalOf(own) }
    }),
  }
  // The promotion part is the remainder: of 50 in all with 20 as options, 30 are left, staff
  // discounts included.
  return {
    ...basis.fields,
    discounts: {
      totalDiscount,
      totalDiscountPct: shareOf(totalDiscount, sumMoney(visits.map(basis.visit))),
      modifierDiscount: totalOf(byOption),
      promotionDiscount: roundMoney(totalDiscount - totalOf(byOption)),
      byWaiter: byPerson(reduced).map(({ value: total, ...person }) => ({ ...person, total })),
      // Every line here has been kept with the menu's price.
      unpriced: { count: 0 },
    },
    fullyFree: lost(discounted.filter(({ isFree }) => isFree)),
    cancellations: {
      ...lost(cancelled),
      stockLeftNoWriteoff: lost(cancelled.filter(({ line }) => line.afterUse)),
    },
    staffDiscounts,
  }
}

export const discountEndpoints: Endpoint[] = [owners('GET', '/stats/discounts', discountsReport)]
