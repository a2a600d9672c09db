/*
 * Checks the sums of a staffing plan: hours, cost, share of the revenue, and how they compare with
 * the crew's hours.
 */
import { expect, test } from 'vitest'
import { planSums } from './planSums'
import type { DemandPlanContext } from './records'

const context: DemandPlanContext = {
  lead: { on: false, managers: 1 },
  courier: false,
  supply: false,
  minPeople: 3,
  needs: [],
  rate: 30,
  revenueWeek: 10_000,
  laborTarget: null,
  crew: { hours: 120, uopHours: 80, people: 4 },
}
/** Ten hours for so many people. */
const planFor = (count: number) => [
  { weekday: 0, skill: 'crew' as const, start: 600, end: 1200, count },
]

// Ten people for ten hours are 100 hours, at 30 each 3000, which is 30% of 10,000. Thirteen make
// 130 hours, more than the crew's 120; seven make 70 and leave 10 of the 80 in uopHours unused.
test.each<[number, Partial<DemandPlanContext>, object]>([
  [10, {}, { hours: 100, cost: 3000, share: 30, isDear: false, isOver: false, unused: 0 }],
  [10, { laborTarget: 25 }, { share: 30, isDear: true }],
  [11, {}, { share: 33, isDear: true }],
  [11, { laborTarget: 35 }, { isDear: false }],
  [13, {}, { isOver: true, unused: 0 }],
  [7, {}, { isOver: false, unused: 10 }],
  [13, { crew: { hours: 0, uopHours: 0, people: 0 } }, { isOver: false, unused: 0 }],
  [10, { rate: null }, { cost: undefined, share: undefined, isDear: false }],
  [10, { revenueWeek: null }, { cost: 3000, share: undefined, isDear: false }],
])('%s people for ten hours, with %j', (count, known, sums) => {
  // Compares just the sums that a case names; the others may be anything.
  expect(planSums(planFor(count), { ...context, ...known })).toMatchObject(sums)
})

// With no context at all, hours are still counted and no warning is raised.
test('without knowing the venue, hours are hours', () => {
  expect(planSums(planFor(2))).toMatchObject({ hours: 20, isDear: false, isOver: false, unused: 0 })
})
