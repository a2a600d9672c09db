/*
 * Takes staff discounts, coupons and promo codes off a session's open lines. Each endpoint finds
 * its offer and the lines it may touch, turns the offer into a rule and hands both to one
 * function, which writes the amounts onto the lines and returns their sum. Uses are counted only
 * after something was really taken off. The lines hold discounts in hundredths, while rules,
 * counters and answers work in whole currency units.
 */
import type { AppliedDiscount, PromoCodeResult } from '../../../src/payment/discounts/records.ts'
import { sumMoney } from '../../../src/core/money.ts'
import { lineValue, orderTotal } from '../../../src/waiter/orderLines.ts'
import { couponRule, findCoupon } from '../../menu/prices/coupons.ts'
import { findDish } from '../../menu/menu.ts'
import {
  findPromoCode,
  markCodeUsed,
  promoCodeRule,
  type PromoCode,
} from '../../menu/prices/promoCodes.ts'
import type { DiscountRule } from '../../menu/prices/quote.ts'
import {
  billDiscountRule,
  countGiven,
  countTakenBack,
  findStaffDiscount,
  lineDiscountRule,
  staffDiscountRefusal,
} from '../../menu/prices/staffDiscounts.ts'
import { countUse } from '../../offers/promotions/promotions.ts'
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import type { Venue } from '../../server/world.ts'
import { checkNotBeingPaid } from './blikPayments.ts'
import { linesToPay, optionalBillOf } from './bills.ts'
import { linesChanged, record, type Change } from '../changes.ts'
import type { SessionLine, TableSession } from '../records.ts'
import { runningSession } from '../service.ts'

/** The lines that can still become cheaper: what stands on a receipt can't. */
function openToDiscounts(venue: Venue, session: TableSession, billNo: unknown): SessionLine[] {
  const lines = linesToPay(session, optionalBillOf(session, billNo))
  const open = lines.filter(({ receiptNo }) => receiptNo === undefined)
  // Refused only when receipts cover everything unpaid. With some lines still open, the others are
  // left out; with nothing unpaid, the answer is an empty list.
  if (lines.length && !open.length) throw new Refusal(409, 'BILL_RECEIPT_OUT')
  checkNotBeingPaid(venue, open)
  return open
}

/** Makes lines cheaper and answers by how much. A staff discount goes with no other. */
function takeOff(
  { venue, user }: Change,
  lines: readonly SessionLine[],
  rule: DiscountRule,
): number {
  // Lines with a staff discount are left out whatever the new rule is, also when it is another
  // staff discount.
  const open = lines.filter(({ discountLabel }) => !discountLabel?.staff)
  // The rule sees each line with what is still due on it, after earlier discounts. Its amounts
  // come back by position, so they must be matched with this same filtered list.
  const { promotionId, kind, name, amounts } = rule(
    open.map((line) => {
      // The line's own quantity and price are spread after the dish, so they win over today's
      // menu.
      const { qty, unitPrice, menuItemId } = line
      return { ...findDish(venue, menuItemId), qty, unitPrice, due: lineValue(line) }
    }),
  )
  open.forEach((line, index) => {
    const amount = amounts[index]
    // A line the rule gives nothing for stays untouched and gets no label.
    if (!amount) return
    // Adds to what was taken off before. An amount of 6.4 becomes 640, and rounding removes the
    // floating-point remainder: 1.1 * 100 is slightly more than 110.
    line.discountMinor += Math.round(amount * 100)
    // A line that has a label already keeps it when a second discount is added.
    line.discountLabel ??= { staff: kind === 'staff', name }
    if (kind === 'staff') {
      // The id lets the discount be taken back later and shows which lines still hold it.
      line.staffDiscountId = promotionId
      line.discountById = user?.id
    }
  })
  return sumMoney(amounts)
}

/** The promotion behind a code. An order takes one code. */
export function promotionFor(venue: Venue, session: TableSession, code: unknown): PromoCode {
  const promotion = findPromoCode(venue, code, session.promoCode)
  // The same code once more gets through here and is answered as already redeemed.
  if (session.promoCode && session.promoCode !== promotion.code) {
    throw new Refusal(409, 'PROMO_CODE_TOO_MANY')
  }
  return promotion
}

/** Makes cheaper what is there when the code is said; it doesn't hold for what comes later. */
export function redeemPromoCode(
  change: Change,
  session: TableSession,
  promotion: PromoCode,
  lines: readonly SessionLine[],
): PromoCodeResult {
  // A repeated code takes nothing more off, not even from dishes ordered since.
  const already = session.promoCode === promotion.code
  const discount = already ? 0 : takeOff(change, lines, promoCodeRule(promotion))
  // A code that made nothing cheaper isn't tied to the session or counted, so another one can
  // still be used.
  if (discount > 0) {
    session.promoCode = promotion.code
    countUse(change.venue, promotion.promotion.id, discount)
    markCodeUsed(change.venue, promotion)
    record(change, session, 'promo_code', { detail: promotion.code, amount: discount })
    linesChanged(change, session)
  }
  return { discount, orderTotal: orderTotal(session.lines), already }
}

interface DiscountBody {
  promotionId?: unknown
  orderItemId?: unknown
  qty?: unknown
  code?: unknown
  billNo?: unknown
}

export const discountEndpoints: Endpoint[] = [
  staff<DiscountBody>('POST', '/sessions/:id/staff-discount', (call) => {
    const { venue, role, body } = call
    const session = runningSession(venue, call.params.id)
    const offer = findStaffDiscount(venue, role, body.promotionId)
    const lines = openToDiscounts(venue, session, body.billNo)
    const isForBill = offer.scope === 'order'
    const line = lines.find(({ id }) => id === body.orderItemId)
    // A discount for one dish needs an open line that nothing has been taken off yet. One for the
    // whole order ignores orderItemId and leaves the choice of lines to takeOff and the rule.
    if (!isForBill && (!line || line.discountMinor > 0))
      throw new Refusal(409, 'STAFFDISC_NONE_NOW')
    const refusal =
      line && !isForBill && staffDiscountRefusal(offer, findDish(venue, line.menuItemId))
    if (refusal) throw new Refusal(409, refusal)
    const qty = typeof body.qty === 'number' ? body.qty : undefined
    const discount = isForBill
      ? takeOff(call, lines, billDiscountRule(offer))
      : takeOff(call, line ? [line] : [], lineDiscountRule(offer, 0, qty))
    // Thrown before counting, so an offer that fits none of the lines doesn't count as given.
    if (discount === 0) throw new Refusal(409, 'COUPON_NOTHING_TO_DISCOUNT')
    countGiven(venue, offer.id, discount)
    linesChanged(call, session)
    return { discount }
  }),

  staff('DELETE', '/sessions/:id/staff-discount/:lineId', (call) => {
    const session = runningSession(call.venue, call.params.id)
    const line = openToDiscounts(call.venue, session, undefined).find(
      ({ id, discountLabel }) => id === call.params.lineId && discountLabel?.staff,
    )
    // Without an open line that carries a staff discount there is nothing to undo, and the call
    // ends without a refusal.
    if (!line) return
    // Both values are needed for the counter below, after the line has been cleared.
    const { staffDiscountId, discountMinor } = line
    line.discountMinor = 0
    line.discountLabel = undefined
    line.staffDiscountId = undefined
    line.discountById = undefined
    if (staffDiscountId) {
      // This line no longer carries the id, so only other lines are found. A discount on the whole
      // order can sit on several lines and be taken back from them one at a time.
      const holdsElsewhere = session.lines.some((one) => one.staffDiscountId === staffDiscountId)
      countTakenBack(call.venue, staffDiscountId, discountMinor / 100, holdsElsewhere)
    }
    linesChanged(call, session)
  }),

  staff<DiscountBody>('POST', '/sessions/:id/coupon', (call): AppliedDiscount => {
    const { venue, body } = call
    const session = runningSession(venue, call.params.id)
    const coupon = findCoupon(venue, body.code)
    const lines = openToDiscounts(venue, session, body.billNo)
    const discount = takeOff(call, lines, couponRule(coupon))
    if (discount === 0) throw new Refusal(409, 'COUPON_NOTHING_TO_DISCOUNT')
    // Marked only now, so a coupon that took nothing off isn't used up.
    coupon.used = true
    linesChanged(call, session)
    return { discount, orderTotal: orderTotal(session.lines) }
  }),

  staff<DiscountBody>('POST', '/sessions/:id/promo-code', (call) => {
    const session = runningSession(call.venue, call.params.id)
    const promotion = promotionFor(call.venue, session, call.body.code)
    const lines = openToDiscounts(call.venue, session, call.body.billNo)
    return redeemPromoCode(call, session, promotion, lines)
  }),
]
