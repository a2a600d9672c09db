import type {
  StaffDiscountOffer,
  StaffDiscountOffers,
} from '../../../src/payment/discounts/records.ts'
import { staffLineDiscount } from '../../../src/payment/discounts/staffLineDiscount.ts'
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import type { VenueRole } from '../../../src/core/session/roles.ts'
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { findDish } from '../menu.ts'
import type { DiscountRule, PricedLine } from './quote.ts'
import { shareAmount } from './share.ts'

interface StaffDiscount extends StaffDiscountOffer {
  /** Who may give it. The owner always may. */
  roles: VenueRole[]
}

const staffDiscountsOf = stateOf((venue: Venue) => (venue.isNew ? [] : seedStaffDiscounts()))

const seedStaffDiscounts = (): StaffDiscount[] => [
  {
    id: 'na-przeprosiny',
    name: 'Na przeprosiny',
    description: 'Danie się spóźniło albo nie smakowało.\nNajpierw przeproś, potem daj upust.',
    benefit: 'percent',
    value: 50,
    scope: 'item',
    roles: ['manager', 'waiter', 'bar'],
  },
  {
    id: 'od-szefa-kuchni',
    name: 'Od szefa kuchni',
    benefit: 'amount',
    value: 5,
    scope: 'item',
    roles: ['manager', 'waiter', 'kitchen'],
  },
  {
    id: 'staly-gosc',
    name: 'Stały gość',
    description: 'Dla gości, których znasz z imienia.',
    benefit: 'percent',
    value: 10,
    scope: 'order',
    roles: ['manager', 'waiter', 'bar'],
  },
]

/** The discount, if this person may give it. */
export function findStaffDiscount(venue: Venue, role: VenueRole, id: unknown): StaffDiscount {
  const found = staffDiscountsOf(venue).find((discount) => discount.id === id)
  if (!found || !mayGive(role, found)) throw new Refusal(403, 'FORBIDDEN')
  return found
}

function mayGive(role: VenueRole, { roles }: StaffDiscount): boolean {
  return role === 'owner' || roles.includes(role)
}

/** Off so many pieces of the line at this place. */
export function lineDiscountRule(discount: StaffDiscount, place: number, qty?: number) {
  return rule(discount, (lines) =>
    lines.map((line, index) =>
      index === place && !line.item.isAlcohol ? staffLineDiscount(discount, line, qty) : 0,
    ),
  )
}

/** Off the whole bill, but for alcohol and for what is cheaper already. */
export function billDiscountRule(discount: StaffDiscount) {
  const { benefit, value } = discount
  return rule(discount, (lines) => {
    const costs = lines.map((line) => (isFullPrice(line) && !line.item.isAlcohol ? line.due : 0))
    const sum = sumMoney(costs)
    const amount = benefit === 'percent' ? roundMoney((sum * value) / 100) : Math.min(value, sum)
    return shareAmount(amount, costs)
  })
}

function rule(
  { id, name, scope }: StaffDiscount,
  amountsOf: (lines: readonly PricedLine[]) => number[],
): DiscountRule {
  const lineLevel = scope !== 'order'
  return (lines) => ({
    promotionId: id,
    kind: 'staff',
    name,
    lineLevel,
    amounts: amountsOf(lines),
  })
}

function isFullPrice({ due, unitPrice, qty }: PricedLine): boolean {
  return due === roundMoney(unitPrice * qty)
}

export const staffDiscountEndpoints: Endpoint[] = [
  staff('GET', '/staff-discounts', ({ venue, role, query }): StaffDiscountOffers => {
    const menuItemId = query.get('menuItemId')
    if (menuItemId && findDish(venue, menuItemId).item.isAlcohol) {
      return { discounts: [], refusal: 'PROMO_ALCOHOL' }
    }
    return { discounts: staffDiscountsOf(venue).filter((discount) => mayGive(role, discount)) }
  }),
]
