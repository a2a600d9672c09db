/*
 * Tests staff discounts through the server's endpoints, from the owner who sets them up to the
 * waiter who gives them on a line. `evening` prepares each test: an owner who has just created a
 * discount, and a second browser signed in to the same world. The tests then check who is offered
 * it, which changes are refused, how its uses are counted and what remains after it is deleted.
 */
import { expect, test } from 'vitest'
import type {
  StaffDiscount,
  StaffDiscountInput,
} from '../../../src/offers/staffDiscounts/records.ts'
import type { StaffDiscountOffers } from '../../../src/payment/discounts/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'
import { dayLater, businessDay } from '../../venue/clock.ts'

/**
 * Taken from the clock, so that the cases with a first or last day hold whenever the tests run.
 */
const today = businessDay({ timeZone: 'Europe/Warsaw' })

/**
 * A valid discount that the cases change in one or two fields.
 */
const soups: StaffDiscountInput = {
  name: 'Dzień Chłopaka',
  benefit: 'percent',
  value: 20,
  scope: 'category',
  categoryIds: ['zupy'],
  roles: ['waiter'],
  dateFrom: null,
  dateTo: null,
  isActive: true,
  description: null,
  showToGuests: false,
  notifyFavorites: false,
}

/** The owner with a discount of their own, and somebody who wants to give it. */
async function evening(more: Partial<StaffDiscountInput> = {}, giver = 'waiter') {
  const owner = openBrowser()
  await owner.signIn('owner')
  const { data } = await owner.call<{ id: string }>('POST /promotions/staff', { ...soups, ...more })
  // Shares the owner's world, or the discount just created would not be there to give.
  const staff = openBrowser({ world: owner.world })
  await staff.signIn(giver)
  // Looks for this one discount by its id, so others on offer do not disturb the answer. Without a
  // dish the question is about no line in particular.
  const offered = async (dish?: string) => {
    const query = dish ? `?menuItemId=${dish}` : ''
    const reply = await staff.call<StaffDiscountOffers>(`GET /staff-discounts${query}`)
    return reply.data.discounts.some(({ id }) => id === data.id)
  }
  // Asked as the owner, since others may not read this list. Undefined once the discount is
  // deleted.
  const record = async () => {
    const all = (await owner.call<StaffDiscount[]>('GET /promotions/staff')).data
    return all.find(({ id }) => id === data.id)
  }
  return { owner, staff, id: data.id, offered, record }
}

// Each row holds the case, whether the discount is offered, what differs from `soups`, who asks
// and for which dish. Both the first and the last day count as days on which it runs.
test.each<[string, boolean, Partial<StaffDiscountInput>, string, string?]>([
  ['on a dish of its categories', true, {}, 'waiter', 'zurek-na-zakwasie'],
  ['on another dish', false, {}, 'waiter', 'cola'],
  ['on any line', true, { scope: 'item' }, 'waiter', 'cola'],
  ['to a role that may not give it', false, {}, 'bar'],
  ['to the owner, whom nobody has to allow it', true, { roles: [] }, 'owner'],
  ['when it is switched off', false, { isActive: false }, 'owner'],
  ['on its only day', true, { dateFrom: today, dateTo: today }, 'waiter'],
  ['before its first day', false, { dateFrom: dayLater(today, 1) }, 'waiter'],
  ['after its last day', false, { dateTo: dayLater(today, -1) }, 'waiter'],
])('%s a staff discount is offered: %s', async (_, isOffered, more, giver, dish) => {
  const { offered } = await evening(more, giver)
  expect(await offered(dish)).toBe(isOffered)
})

// Each row spoils an otherwise valid change. For a percentage, both 0 and 101 are out of range.
test.each<[string, object]>([
  ['PROMO_VALUE_INVALID', { value: 101 }],
  ['PROMO_VALUE_INVALID', { value: 0 }],
  ['STAFF_DISCOUNT_DATES', { dateFrom: today, dateTo: dayLater(today, -1) }],
  ['BAD_REQUEST', { roles: ['courier'] }],
])('%s refuses %j, and what was stored stays', async (code, wrong) => {
  const { owner, id, record } = await evening()
  const reply = await owner.call(`PUT /promotions/staff/${id}`, { ...soups, ...wrong })
  expect(reply.error).toBe(code)
  // Nothing of a refused change may be stored, not even the fields that were in order.
  expect(await record()).toMatchObject(soups)
})

test('only the owner sees and changes them', async () => {
  const { staff, id } = await evening({}, 'manager')
  const asked = [
    'GET /promotions/staff',
    `PUT /promotions/staff/${id}`,
    `DELETE /promotions/staff/${id}`,
  ]
  // The body is a valid discount, so the 403 comes from the role and not from the data. Even a
  // manager is refused.
  for (const request of asked) expect((await staff.call(request, soups)).status).toBe(403)
})

test('a line costs what the owner said last, and each use is counted until it is taken back', async () => {
  const { owner, staff, id, record } = await evening()
  // Changed before anything is given, so the sums below have to follow the new terms and not the
  // 20 percent.
  await owner.call(`PUT /promotions/staff/${id}`, { ...soups, benefit: 'amount', value: 3 })
  const session = (await staff.call<{ id: string }>('POST /sessions/open', { tableId: 'sala-1' }))
    .data
  const lines = [
    { menuItemId: 'zurek-na-zakwasie', qty: 2 },
    { menuItemId: 'cola', qty: 1 },
  ]
  const path = `/sessions/${session.id}`
  const order = await staff.call<{ items: { id: string }[] }>(`POST ${path}/order`, { lines })
  // Relies on the items coming back in the order of the lines.
  const [soup, cola] = order.data.items
  const give = (line?: { id: string }) =>
    staff.call(`POST ${path}/staff-discount`, { promotionId: id, orderItemId: line?.id })

  // 3 off each of two soups.
  expect((await give(soup)).data).toEqual({ discount: 6 })
  // Cola is not in the category `zupy`. The refusal must not count as a use, which the next check
  // confirms.
  expect((await give(cola)).error).toBe('STAFF_DISCOUNT_NOT_FOR_ITEM')
  expect(await record()).toMatchObject({ usesCount: 1, amountUsed: 6 })
  await staff.call(`DELETE ${path}/staff-discount/${soup?.id}`)
  // Taking it back undoes both the count and the amount, not just one of them.
  expect(await record()).toMatchObject({ usesCount: 0, amountUsed: 0 })

  // The soup has no discount at this point, so the refusal comes from the switch alone.
  await owner.call(`PUT /promotions/staff/${id}`, { ...soups, isActive: false })
  expect((await give(soup)).error).toBe('STAFF_DISCOUNT_UNAVAILABLE')
})

test('a deleted discount is gone for the owner and for whoever wants to give it', async () => {
  const { owner, id, record, offered } = await evening()
  // Besides the one created here, a discount that the world has from the start.
  for (const deleted of [id, 'na-przeprosiny']) {
    expect((await owner.call(`DELETE /promotions/staff/${deleted}`)).status).toBe(200)
    // A change must not bring a deleted discount back.
    const again = await owner.call(`PUT /promotions/staff/${deleted}`, soups)
    expect(again).toMatchObject({ status: 404, error: 'STAFF_DISCOUNT_UNAVAILABLE' })
  }
  expect(await record()).toBeUndefined()
  expect(await offered()).toBe(false)
})
