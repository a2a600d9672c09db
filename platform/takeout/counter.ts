/*
 * Prices and opens orders that staff enter at the till, both the venue's own counter sales and
 * those placed with an outside provider. A quote and a sale build their discount rules and total
 * in the same way, so a sale can be held against the total the till was shown. Each sale goes
 * through its checks first, then opens the session, and only then uses up the coupon, counts staff
 * discounts and takes payment. External orders skip discounts and the stock check, are receipted
 * at once and answer with warnings instead of refusing.
 */
import type { OrderLineInput, Quote } from '../../src/ordering/records.ts'
import type { CounterSaleReply, ExternalOrderReply } from '../../src/takeout/counter/records.ts'
import { couponRule, findCoupon, isCouponGood } from '../menu/prices/coupons.ts'
import { findDish } from '../menu/menu.ts'
import { quoteLines, type DiscountRule } from '../menu/prices/quote.ts'
import {
  billDiscountRule,
  countGiven,
  findStaffDiscount,
  lineDiscountRule,
} from '../menu/prices/staffDiscounts.ts'
import { couriersReadyOf } from '../courier/duty.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, listOf, numberOf, textOf } from '../server/inputs.ts'
import type { Venue } from '../server/world.ts'
import { checkOnSale, orderedLines } from '../service/orders.ts'
import { serviceOf } from '../service/service.ts'
import { shortDishes } from '../stock/portions.ts'
import { businessDay } from '../venue/clock.ts'
import { settingsOf } from '../venue/settings.ts'
import {
  isTakeout,
  nextNumber,
  openTakeout,
  openTakeouts,
  printTakeoutReceipt,
  takePayment,
  takeoutTotal,
} from './orders.ts'

interface CounterOrder {
  lines: OrderLineInput[]
  serveMode: unknown
  couponCode?: string
  staffDiscounts?: { promotionId: string; line?: number; qty?: number }[]
}

interface CounterSaleBody extends CounterOrder {
  paidMethod?: unknown
  pagerNo?: unknown
  expectedTotal: unknown
}

/** Discounts in the order in which they are taken off: single lines, the coupon, the whole bill. */
function discountRules(call: StaffCall<CounterOrder>): DiscountRule[] {
  const { venue, role, body } = call
  const { couponCode, staffDiscounts = [] } = body
  // Each promotion is looked up with the role of whoever is signed in, for a quote as well as for
  // a sale.
  const given = staffDiscounts.map(({ promotionId, ...more }) => {
    return { ...more, offer: findStaffDiscount(venue, role, promotionId) }
  })
  const lines = given.filter(({ line }) => line !== undefined)
  const bill = given.filter(({ line }) => line === undefined)
  // A coupon that isn't good adds no rule and raises no refusal; the order is priced without it.
  const coupon = isCouponGood(venue, couponCode) ? [findCoupon(venue, couponCode)] : []
  return [
    ...lines.map(({ offer, line = 0, qty }) => lineDiscountRule(offer, line, qty)),
    ...coupon.map(couponRule),
    ...bill.map(({ offer }) => billDiscountRule(offer)),
  ]
}

function quoteOrder(call: StaffCall<CounterOrder>, further: readonly DiscountRule[]): Quote {
  const { lines, serveMode, couponCode } = call.body
  const packed = serveMode === 'togo'
  const sale = { channel: packed ? 'takeout' : 'dine_in' } as const
  const quote = quoteLines(call.venue, listOf(lines), { packed, further, sale })
  // A coupon's discount carries the coupon code as its promotionId, which is how it is found again
  // in the quote.
  const takesOff = (id: string) => quote.discounts.some(({ promotionId }) => promotionId === id)
  // couponApplied is left out when no code was sent. It is false when a code was sent but took
  // nothing off.
  return { ...quote, ...(couponCode && { couponApplied: takesOff(couponCode) }) }
}

/** No alcohol leaves in a bag, whatever a till that hasn't heard of it yet may send. */
function checkNoAlcohol(venue: Venue, lines: readonly OrderLineInput[]) {
  if (lines.some(({ menuItemId }) => findDish(venue, menuItemId).item.isAlcohol)) {
    throw new Refusal(409, 'ALCOHOL_NOT_TOGO')
  }
}

function checkPager(venue: Venue, pager: string) {
  // pickupCode is text, so the pager number is compared as text too. Once its order is closed or
  // cancelled, a pager is free again.
  const isOut = ({ takeout }: { takeout: { pickupCode: string } }) => takeout.pickupCode === pager
  if (openTakeouts(venue).some(isOut)) throw new Refusal(409, 'PAGER_BUSY')
}

function sell(call: StaffCall<CounterSaleBody>): CounterSaleReply {
  const { venue, body } = call
  const lines = orderedLines(body)
  const serveMode = choiceOf(body.serveMode, ['here', 'togo'])
  const method =
    body.paidMethod === undefined ? undefined : choiceOf(body.paidMethod, ['cash', 'card'])
  // Pagers run from 1 to 99, while nextNumber starts at 100, so the two can't collide.
  const pager = body.pagerNo === undefined ? undefined : String(numberOf(body.pagerNo, 1, 99))
  if (serveMode === 'togo') checkNoAlcohol(venue, lines)
  checkOnSale(venue, lines)
  const further = discountRules(call)
  const { total, discounts, packagingTotal, bagFee, couponApplied } = quoteOrder(call, further)
  // Half a hundredth of tolerance absorbs floating-point noise: against a total of 45, 45.001
  // passes and 45.01 is refused. The refusal carries the new total.
  if (Math.abs(total - numberOf(body.expectedTotal)) > 0.005) {
    throw new Refusal(409, 'PRICE_CHANGED', { total })
  }
  // The last check before openTakeout. From there on the session exists, so a new check belongs
  // above this line.
  if (pager) checkPager(venue, pager)

  const session = openTakeout(
    call,
    {
      channel: 'counter',
      serveMode,
      pickupCode: pager ?? nextNumber(venue),
      slotAt: new Date().toISOString(),
      payment: 'at_register',
      packagingTotal,
      bagFee,
    },
    lines,
    further,
  )
  // Marked only after the order is open and only if the coupon took something off. A quote, a
  // refused sale or a coupon without effect leaves it usable.
  if (couponApplied) findCoupon(venue, body.couponCode).used = true
  for (const { kind, promotionId, amount } of discounts) {
    if (kind === 'staff') countGiven(venue, promotionId, amount)
  }
  // Without a method the order stays unpaid as 'at_register', and the board won't let it leave
  // until payment is taken there.
  if (method) takePayment(call, session, method)
  return {
    sessionId: session.id,
    number: session.takeout.pickupCode,
    orderTotal: total,
    couponApplied,
    staffDiscountSkipped: body.staffDiscounts?.some(
      (given) => !discounts.some(({ promotionId }) => promotionId === given.promotionId),
    ),
    lines: session.lines.map(({ menuItemId, name, qty, unitPrice, discountMinor }) => {
      return { menuItemId, name, qty, unitPrice, discountMinor }
    }),
  }
}

interface ExternalOrderBody {
  provider: unknown
  lines: OrderLineInput[]
  externalId: unknown
  courier?: unknown
  addressLine?: string
  addressCity?: string
  addressNote?: string
  contactPhone?: string
  contactName?: string
}

/**
 * The provider must be listed in the venue's settings. What the body says about the courier counts
 * only if that entry is 'mixed'; otherwise the entry decides.
 */
function courierSide(venue: Venue, { provider, courier }: ExternalOrderBody) {
  const entry = settingsOf(venue).aggregatorProviders?.find(({ key }) => key === provider)
  if (!entry) throw new Refusal(400, 'BAD_REQUEST')
  const side = entry.courier === 'mixed' ? courier : entry.courier
  return { provider: entry.key, side: choiceOf(side, ['theirs', 'ours']) }
}

function checkNotEntered(venue: Venue, provider: string, externalNo: string) {
  // Sessions of every status count, so an order closed or cancelled earlier today still blocks its
  // number. The same number is accepted on another business day or from another provider.
  const today = serviceOf(venue)
    .sessions.filter(isTakeout)
    .filter(({ openedAt }) => businessDay(venue, new Date(openedAt)) === businessDay(venue))
  const isSame = today.some(
    ({ takeout }) => takeout.provider === provider && takeout.externalNo === externalNo,
  )
  if (isSame) throw new Refusal(409, 'EXTERNAL_DUPLICATE')
}

/** An order that a guest placed and paid elsewhere. It is taken whatever the stock says. */
function takeExternal(call: StaffCall<ExternalOrderBody>): ExternalOrderReply {
  const { venue, body, publish } = call
  const lines = orderedLines(body)
  const externalNo = textOf(body.externalId, 'EXTERNAL_NO_REQUIRED')
  const { provider, side } = courierSide(venue, body)
  checkNotEntered(venue, provider, externalNo)
  checkNoAlcohol(venue, lines)
  const isOurs = side === 'ours'
  const { contactName, addressLine, addressCity, addressNote, contactPhone } = body
  // Only the two fees are taken from this quote. Packing is priced in only when the venue's own
  // courier delivers.
  const { packagingTotal, bagFee } = quoteLines(venue, lines, { packed: isOurs })
  // Stock and couriers are read before the order is opened, so the new order can't influence its
  // own warnings.
  const short = shortDishes(venue, lines)
  const noCourier = isOurs && couriersReadyOf(venue).size === 0
  const session = openTakeout(
    call,
    {
      channel: isOurs ? 'delivery' : 'pickup',
      serveMode: 'togo',
      pickupCode: nextNumber(venue),
      slotAt: new Date().toISOString(),
      payment: 'aggregator',
      provider,
      externalNo,
      contactName,
      packagingTotal,
      bagFee,
      ...(isOurs && {
        addressLine: textOf(addressLine),
        addressCity: textOf(addressCity),
        addressNote,
        contactPhone: textOf(contactPhone),
      }),
    },
    lines,
  )
  // Marks the lines as paid but doesn't set takeout.paidAt. The order can still leave, because
  // 'aggregator' isn't paid at the counter, and giveOut prints no second receipt, as it does so
  // only for 'online'.
  printTakeoutReceipt(call, session, 'card')
  const { id: sessionId, takeout } = session
  if (noCourier) publish('delivery.unclaimed', { sessionId, pickupCode: takeout.pickupCode })
  const city = settingsOf(venue).city
  // The bag is reported on its own, so it is taken out of the total: dishes 40, packaging 2 and
  // bag 1 give an orderTotal of 42 and a bagFee of 1. A venue without a city in its settings never
  // warns of outOfRange.
  return {
    sessionId,
    pickupCode: takeout.pickupCode,
    orderTotal: takeoutTotal(session) - (bagFee ?? 0),
    deliveryFee: 0,
    bagFee,
    warnings: {
      outOfRange: isOurs && !!city && addressCity?.toLowerCase() !== city.toLowerCase(),
      noCourier,
      stockShort: short.map(({ name }) => name),
    },
  }
}

export const counterEndpoints: Endpoint[] = [
  staff<CounterOrder>('POST', '/counter/quote', (call) => quoteOrder(call, discountRules(call))),
  staff('POST', '/counter/sale', sell),
  staff('POST', '/takeout/external', takeExternal),
]
