/*
 * Keeps each venue's staff discounts, decides who may give which one today, and turns a discount
 * into a rule that prices a bill. The array behind staffDiscountsOf is the shared state: the
 * owners' endpoints edit it, countGiven and countTakenBack keep its totals, and findStaffDiscount
 * and the staff endpoint read it. A found discount can go to lineDiscountRule or billDiscountRule,
 * whose result is called later with the priced lines. Edits replace a record in the array instead
 * of changing it, so a record fetched before an edit still shows the old values.
 */
import type {
  StaffDiscountOffer,
  StaffDiscountOffers,
} from '../../../src/payment/discounts/records.ts'
import { staffLineDiscount } from '../../../src/payment/discounts/staffLineDiscount.ts'
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import type { VenueRole } from '../../../src/core/session/roles.ts'
import {
  discountGivers,
  type StaffDiscount,
  type StaffDiscountInput,
} from '../../../src/offers/staffDiscounts/records.ts'
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import { choiceOf, numberOf, textOf, textsOf } from '../../server/inputs.ts'
import { newId, stateOf, type Venue } from '../../server/world.ts'
import { pastUses } from '../../stats/book/promotionUses.ts'
import { businessDay } from '../../venue/clock.ts'
import { owners } from '../../venue/rights.ts'
import { findDish, type Dish } from '../menu.ts'
import type { DiscountRule, PricedLine } from './quote.ts'
import { shareAmount } from './share.ts'

interface StoredDiscount extends StaffDiscount {
  /** Deleted after it was given: reports still name it. */
  isDeleted?: boolean
}

export const staffDiscountsOf = stateOf((venue: Venue): StoredDiscount[] => {
  // A new venue starts without the sample discounts, and so without any past uses.
  if (venue.isNew) return []
  // What pastUses holds for an id overrides the seed's own fields. An id it doesn't know spreads
  // undefined, which changes nothing, so the zero totals stay.
  const uses = pastUses(venue)
  return seedStaffDiscounts().map((discount) => ({ ...discount, ...uses.get(discount.id) }))
})

/**
 * Base for the seeds and for discounts that owners create. The seeds share its categoryIds array,
 * so replace that array instead of pushing to it.
 */
const usual: Omit<StaffDiscount, 'id' | 'name'> = {
  description: null,
  benefit: 'percent',
  value: 10,
  scope: 'item',
  categoryIds: [],
  roles: ['manager', 'waiter', 'bar'],
  dateFrom: null,
  dateTo: null,
  isActive: true,
  showToGuests: false,
  notifyFavorites: false,
  notifiedAt: null,
  notifiedCount: null,
  usesCount: 0,
  amountUsed: 0,
}

const seedStaffDiscounts = (): StoredDiscount[] => [
  {
    ...usual,
    id: 'na-przeprosiny',
    name: 'Na przeprosiny',
    description: 'Danie się spóźniło albo nie smakowało.\nNajpierw przeproś, potem daj upust.',
    value: 50,
  },
  {
    ...usual,
    id: 'od-szefa-kuchni',
    name: 'Od szefa kuchni',
    benefit: 'amount',
    value: 5,
    roles: ['manager', 'waiter', 'kitchen'],
  },
  {
    ...usual,
    id: 'staly-gosc',
    name: 'Stały gość',
    description: 'Dla gości, których znasz z imienia.',
    scope: 'order',
  },
]

/** The discount, if this person may give it today. */
export function findStaffDiscount(venue: Venue, role: VenueRole, id: unknown): StaffDiscount {
  // Deleted discounts are searched too. One that was kept for reports is inactive, so it ends in
  // the 409 below, while one that was removed outright gets the 403.
  const found = staffDiscountsOf(venue).find((discount) => discount.id === id)
  // An unknown id and a role without the right get the same answer.
  if (!found || !mayGive(role, found)) throw new Refusal(403, 'FORBIDDEN')
  // The owner may have ended it while the waiter was choosing.
  if (!isGivenNow(venue, found)) throw new Refusal(409, 'STAFF_DISCOUNT_UNAVAILABLE')
  return found
}

/**
 * An owner may give any discount, even one whose roles don't name owners.
 */
function mayGive(role: VenueRole, { roles }: StaffDiscount): boolean {
  return role === 'owner' || roles.some((giver) => giver === role)
}

/** Its last day ends with the evening, not at midnight. */
function isGivenNow(venue: Venue, { isActive, dateFrom, dateTo }: StaffDiscount): boolean {
  // Days are compared as year-first text of fixed width, where alphabetical order is date order. A
  // missing bound becomes today, so it passes, and both end days count as valid.
  const today = businessDay(venue)
  return isActive && (dateFrom ?? today) <= today && today <= (dateTo ?? today)
}

/**
 * The category list matters only for the scope 'category'. There an empty list fits no dish, while
 * the other scopes ignore it.
 */
function isForCategory({ scope, categoryIds }: StaffDiscount, { category }: Dish): boolean {
  return scope !== 'category' || categoryIds.includes(category.id)
}

/** Why no piece of this dish may become cheaper by it, whatever the line has cost so far. */
export function staffDiscountRefusal(discount: StaffDiscount, dish: Dish): string | undefined {
  // Exclusion is checked first, so an excluded dish from the wrong category is reported as
  // excluded.
  if (dish.item.excludeFromPromotions) return 'STAFF_DISCOUNT_EXCLUDED'
  return isForCategory(discount, dish) ? undefined : 'STAFF_DISCOUNT_NOT_FOR_ITEM'
}

/** Off so many pieces of the line at this place, unless something else makes it cheaper already. */
export function lineDiscountRule(discount: StaffDiscount, place: number, qty?: number) {
  // Gives one amount per line in the order of the lines, with 0 everywhere but at place. That
  // index must therefore refer to the same list the rule is later called with.
  return rule(discount, (lines) =>
    lines.map((line, index) =>
      index === place && isDiscountable(line) && isForCategory(discount, line)
        ? staffLineDiscount(discount, line, qty)
        : 0,
    ),
  )
}

/** Off the whole bill, but for what no discount covers and what is cheaper already. */
export function billDiscountRule(discount: StaffDiscount) {
  const { benefit, value } = discount
  return rule(discount, (lines) => {
    // Lines that can't be discounted stay in the list as 0 instead of being filtered out, so the
    // costs keep their line positions when the amount is shared.
    const costs = lines.map((line) => (isDiscountable(line) ? line.due : 0))
    const sum = sumMoney(costs)
    // With lines of 40 and 60 and a beer of 17, the costs are 40, 60 and 0, so 10 percent takes
    // off 10. A fixed amount stops at the sum: 5 off a discountable 3 is only 3.
    const amount = benefit === 'percent' ? roundMoney((sum * value) / 100) : Math.min(value, sum)
    return shareAmount(amount, costs)
  })
}

function rule(
  { id, name, scope }: StaffDiscount,
  amountsOf: (lines: readonly PricedLine[]) => number[],
): DiscountRule {
  // Only the scope 'order' works on the bill as a whole; 'item' and 'category' both count as line
  // level.
  const lineLevel = scope !== 'order'
  return (lines) => ({
    promotionId: id,
    kind: 'staff',
    name,
    lineLevel,
    amounts: amountsOf(lines),
  })
}

/**
 * A line whose due differs from unit price times quantity already has another price. Two pieces at
 * 32 must be due 64; at 60 the line gets nothing more from a staff discount.
 */
function isDiscountable({ item, due, unitPrice, qty }: PricedLine): boolean {
  const isFullPrice = due === roundMoney(unitPrice * qty)
  return isFullPrice && !item.isAlcohol && !item.excludeFromPromotions
}

export function countGiven(venue: Venue, id: string, amount: number) {
  // With 3 uses worth 40 so far, giving 5.50 makes it 4 uses worth 45.50.
  change(venue, id, ({ usesCount, amountUsed }) => ({
    usesCount: usesCount + 1,
    amountUsed: sumMoney([amountUsed, amount]),
  }))
}

/** Off the whole bill it is one use, and stays one while it holds for other lines. */
export function countTakenBack(venue: Venue, id: string, amount: number, holdsElsewhere: boolean) {
  // The money always goes down, the count not always. If a bill discount of 10 loses a line's
  // share of 4 but holds elsewhere, the amount drops by 4 and the use stays.
  change(venue, id, ({ scope, usesCount, amountUsed }) => ({
    usesCount: scope === 'order' && holdsElsewhere ? usesCount : usesCount - 1,
    amountUsed: sumMoney([amountUsed, -amount]),
  }))
}

/**
 * Swaps in a merged copy, so fields that changed doesn't return keep their values. An unknown id
 * gives index -1, finds no record and does nothing, without an error.
 */
function change(
  venue: Venue,
  id: unknown,
  changed: (discount: StoredDiscount) => Partial<StoredDiscount>,
) {
  const all = staffDiscountsOf(venue)
  const index = all.findIndex((one) => one.id === id)
  const discount = all[index]
  if (discount) all[index] = { ...discount, ...changed(discount) }
}

/**
 * The owners' view, without the deleted ones. It is a new array holding the stored records
 * themselves.
 */
function listed(venue: Venue): StoredDiscount[] {
  return staffDiscountsOf(venue).filter(({ isDeleted }) => !isDeleted)
}

function findListed(venue: Venue, id: unknown): StoredDiscount {
  const found = listed(venue).find((one) => one.id === id)
  if (!found) throw new Refusal(404, 'STAFF_DISCOUNT_UNAVAILABLE')
  return found
}

type Body = Partial<Record<keyof StaffDiscountInput, unknown>>

/**
 * Turns an untyped body into a complete input, or throws. Flags are on only when they are
 * literally true, so a missing one or the text "true" means off.
 */
function readDiscount(body: Body): StaffDiscountInput {
  const benefit = choiceOf(body.benefit, ['percent', 'amount'])
  const value = numberOf(body.value)
  // The limit of 100 holds for percentages only: 100 percent passes, 101 doesn't, and an amount of
  // 150 is fine.
  if (value <= 0 || (benefit === 'percent' && value > 100)) {
    throw new Refusal(400, 'PROMO_VALUE_INVALID')
  }
  const dateFrom = dayOf(body.dateFrom)
  const dateTo = dayOf(body.dateTo)
  // Equal days are allowed and make a discount for one day. The check needs both bounds, since a
  // null one is open.
  if (dateFrom && dateTo && dateTo < dateFrom) throw new Refusal(400, 'STAFF_DISCOUNT_DATES')
  return {
    name: textOf(body.name),
    benefit,
    value,
    scope: choiceOf(body.scope, ['item', 'category', 'order']),
    categoryIds: textsOf(body.categoryIds),
    roles: textsOf(body.roles).map((role) => choiceOf(role, discountGivers)),
    dateFrom,
    dateTo,
    isActive: body.isActive === true,
    description: typeof body.description === 'string' ? body.description : null,
    showToGuests: body.showToGuests === true,
    notifyFavorites: body.notifyFavorites === true,
  }
}

/**
 * Null and undefined mean no bound, but empty text is refused. The fixed shape is what lets days
 * be compared as text.
 */
function dayOf(value: unknown): string | null {
  if (value === null || value === undefined) return null
  if (typeof value !== 'string' || !/^\d{4}-\d\d-\d\d$/.test(value)) {
    throw new Refusal(400, 'BAD_REQUEST')
  }
  return value
}

/**
 * Staff get neither roles, dates nor totals. A null or empty description is left out altogether.
 */
function offerOf({ id, name, description, benefit, value, scope }: StaffDiscount) {
  const offer: StaffDiscountOffer = { id, name, benefit, value, scope }
  return description ? { ...offer, description } : offer
}

export const staffDiscountEndpoints: Endpoint[] = [
  staff('GET', '/staff-discounts', ({ venue, role, query }): StaffDiscountOffers => {
    const menuItemId = query.get('menuItemId')
    // Without a dish in the query the category test below is skipped, so discounts of every scope
    // are listed.
    const dish = menuItemId ? findDish(venue, menuItemId) : undefined
    if (dish?.item.isAlcohol) return { discounts: [], refusal: 'PROMO_ALCOHOL' }
    if (dish?.item.excludeFromPromotions) {
      return { discounts: [], refusal: 'STAFF_DISCOUNT_EXCLUDED' }
    }
    const discounts = staffDiscountsOf(venue).filter(
      (discount) =>
        mayGive(role, discount) &&
        isGivenNow(venue, discount) &&
        (!dish || isForCategory(discount, dish)),
    )
    return { discounts: discounts.map(offerOf) }
  }),

  owners('GET', '/promotions/staff', ({ venue }): StaffDiscount[] => listed(venue)),

  owners<Body>('POST', '/promotions/staff', ({ venue, body }) => {
    // The order of the spreads matters: the input overrides the defaults, which still supply the
    // zero totals and empty notification fields, and the new id comes last.
    const discount = { ...usual, ...readDiscount(body), id: newId() }
    staffDiscountsOf(venue).push(discount)
    return { id: discount.id }
  }),

  owners<Body>('PUT', '/promotions/staff/:id', ({ venue, params, body }) => {
    // Looking among the listed ones answers 404 for a deleted discount, so an edit can't make it
    // active again.
    const { id } = findListed(venue, params.id)
    const input = readDiscount(body)
    // The input has no totals or notification fields, so an edit keeps those already stored.
    change(venue, id, () => input)
  }),

  owners('DELETE', '/promotions/staff/:id', ({ venue, params }) => {
    const discount = findListed(venue, params.id)
    const all = staffDiscountsOf(venue)
    // A used discount stays in the array for reports, and isActive false keeps it from being
    // given. An unused one is cut out by indexOf, which works because findListed returns the
    // stored object, not a copy.
    if (discount.usesCount > 0) {
      change(venue, discount.id, () => ({ isActive: false, isDeleted: true }))
    } else all.splice(all.indexOf(discount), 1)
  }),
]
