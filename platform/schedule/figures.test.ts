/*
 * Signs test browsers in, sends them through the schedule's calls and checks the figures that come
 * back: demand plans, the balance of a month, leave days and target hours. Every test begins with
 * office(), which puts owner and manager into one world, so what one of them changes the other can
 * read. The clock is held at a fixed day, because leaves and past days are judged against today.
 * Only Date is faked, so real timers still run while calls are awaited.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { MySchedule } from '../../src/me/records.ts'
import type { ScheduleTimesheet } from '../../src/roster/attendance/records.ts'
import type { StaffingBalance } from '../../src/schedule/balance/records.ts'
import type { DemandPlanContext, TrafficComparison } from '../../src/schedule/demand/records.ts'
import type { DemandRow, ScheduleState } from '../../src/schedule/records.ts'
import type { LeaveSpan } from '../../src/staff/records.ts'
import { personAt } from '../account/people.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { worldAt } from '../server/worlds.ts'

// A Wednesday before Easter.
beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-24T10:00:00Z') }))
// Without this the frozen date would stay in place for whatever runs next in the same process.
afterEach(() => vi.useRealTimers())

/**
 * The manager's browser is opened on the owner's world; the ids that idOf finds there are
 * therefore valid in the calls of both.
 */
async function office() {
  const owner = openBrowser()
  const manager = openBrowser({ world: owner.world })
  await owner.signIn('owner')
  await manager.signIn('manager')
  const idOf = (account: string) => personAt(worldAt(owner.world), `${account}@demo.pl`).id
  return { owner, manager, idOf }
}

/**
 * From 15:00 to 23:00, in minutes from midnight.
 */
const evening: DemandRow = { weekday: 0, skill: 'crew', start: 900, end: 1380, count: 3 }

// Limits from both sides: a row of 960 minutes is kept, even one that starts at 22:00 and runs
// into the next day (end 2280), while 961 minutes are refused. So are a count of 21, a weekday of
// 7 and a skill that the plan doesn't know.
test.each([
  [null, { ...evening, start: 1320, end: 1320 + 960 }],
  ['SCHEDULE_BAD_INPUT', { ...evening, end: 900 + 961 }],
  ['SCHEDULE_BAD_INPUT', { ...evening, count: 21 }],
  ['SCHEDULE_BAD_INPUT', { ...evening, weekday: 7 }],
  ['SCHEDULE_BAD_INPUT', { ...evening, skill: 'kitchen' }],
])('of a demand plan nothing or all is kept: %s', async (error, row) => {
  const { manager } = await office()
  // The good evening goes along with each row under test, so a refusal has to keep out the valid
  // row as well.
  const reply = await manager.call<ScheduleState>('PUT /schedule/demand', { rows: [evening, row] })
  expect(reply.error).toBe(error)
  const { data } = await manager.call<ScheduleState>('GET /schedule')
  expect(data.demand.length === 2).toBe(error === null)
})

test('a plan is measured against what was sold, and against the owner’s word on what people manage', async () => {
  const { owner, manager } = await office()
  const compare = async (capacity?: object) => {
    const body = { rows: [evening], capacity }
    return (await manager.call<TrafficComparison>('POST /schedule/plan/traffic', body)).data
  }
  // The plan has a single row, so other hours may well be short of people. Only those of its
  // weekday, from its start on, say anything about it.
  const shortEvenings = ({ short }: TrafficComparison) =>
    short.filter(({ weekday, start }) => weekday === 0 && start >= evening.start)
  const first = await compare()
  expect(shortEvenings(first).length).toBeGreaterThan(0)
  for (const { need, planned } of first.short) expect(need).toBeGreaterThan(planned)
  // With 100 for each function, the three people planned are enough for the whole evening, and no
  // shortage may be left there.
  const quick = await compare({ kitchen: 100, bar: 100, waiter: 100 })
  expect(shortEvenings(quick)).toEqual([])
  expect(quick.functions.map(({ source }) => source)).toEqual(['manual', 'manual', 'manual'])
  // Null takes the manual value back: the answer must equal the one without any capacity, even
  // right after a call that gave 100.
  expect(await compare({ kitchen: null, bar: null, waiter: null })).toEqual(first)

  await owner.call('PATCH /stats/targets', { laborTarget: 28 })
  // Both ask for the same context, but the manager gets null for the rate and for the target that
  // the owner has just set.
  const costs = [owner, manager].map(async (who) => {
    const { data } = await who.call<DemandPlanContext>('GET /schedule/plan/context')
    return [data.rate, data.laborTarget]
  })
  // Promise.all keeps the order of the list, so the owner's pair comes first whichever reply
  // arrives sooner.
  expect(await Promise.all(costs)).toEqual([
    [expect.any(Number), 28],
    [null, null],
  ])
})

test('the balance of a month is the owner’s, and counts everybody where they mainly work', async () => {
  const { owner, manager } = await office()
  const month = 'GET /schedule/balance?month=2027-03'
  expect((await manager.call(month)).error).toBe('SCHEDULE_OWNER_ONLY')
  const { data } = await owner.call<StaffingBalance>(month)
  // 23 weekdays, less Easter Monday.
  expect(data.normMinutes).toBe(22 * 480)
  // The skill is passed as the message, so a failure says which function doesn't add up.
  for (const { skill, net, under, open, over, reserve } of data.functions) {
    expect(net, skill).toBe(under - open - over - reserve)
  }
  // Each person is counted under one skill only. The waiters' own minutes must therefore add up to
  // the total of their function, with nobody missing or counted twice.
  const sumOf = (field: 'under' | 'free') =>
    data.people.filter((one) => one.skill === 'waiter').reduce((sum, one) => sum + one[field], 0)
  expect(data.functions.find(({ skill }) => skill === 'waiter')).toMatchObject({
    under: sumOf('under'),
    free: sumOf('free'),
  })
})

test('a leave counts its working days, frees its shifts and ends with its marks', async () => {
  const { manager, idOf } = await office()
  const path = `/schedule/people/${idOf('waiter')}/leave`
  const add = (from: string, to: string) =>
    manager.call<{ leaves: LeaveSpan[]; freed: number; firstDay: string }>(`POST ${path}`, {
      from,
      to,
    })
  // Today is 24 March, so this leave would begin yesterday.
  expect((await add('2027-03-23', '2027-03-25')).error).toBe('SCHEDULE_LEAVE_PAST')
  expect((await add('2027-03-25', '2027-03-24')).error).toBe('SCHEDULE_LEAVE_BAD_DATES')
  // These dates are 366 days apart, as 29 February 2028 lies between them, and checkedLeave takes
  // only fewer than that.
  expect((await add('2027-03-25', '2028-03-25')).error).toBe('SCHEDULE_LEAVE_TOO_LONG')

  // The first day in the answer is that of the first freed shift, here Saturday the 27th, and not
  // the day on which the leave begins.
  const { data } = await add('2027-03-26', '2027-03-30')
  // Friday and Tuesday: between them lies Easter.
  expect(data).toMatchObject({
    leaves: [{ from: '2027-03-26', to: '2027-03-30', days: 2 }],
    firstDay: '2027-03-27',
  })
  const gone = await manager.call(`DELETE ${path}?from=2027-03-26&to=2027-03-30`)
  expect(gone.data).toEqual({ leaves: [] })
})

test('terms that change within a month ask for the same hours on every screen', async () => {
  const { owner, idOf } = await office()
  // The cook needs a browser of their own in the same world, since the last of the three screens
  // answers for whoever is signed in.
  const cook = openBrowser({ world: owner.world })
  await cook.signIn('kitchen')
  const userId = idOf('kitchen')
  const half = { contract: 'uop', fte: 0.5, timeSystem: 'basic', maxWeekHours: null }
  // Half time begins on the 29th, yet it halves the target of the whole month, because payOf takes
  // the terms of the period's last day: 22 × 480 / 2 = 5280 minutes.
  const terms = { ...half, validFrom: '2027-03-29', hourlyRate: 40 }
  await owner.call(`PUT /venue/staff/${userId}/card`, { terms })

  const month = 'from=2027-03-01&to=2027-03-31'
  const schedule = (await owner.call<ScheduleState>(`GET /schedule?${month}`)).data
  const sheet = (await owner.call<ScheduleTimesheet>('GET /schedule/timesheet?month=2027-03')).data
  const own = (await cook.call<MySchedule>('GET /schedule/me')).data
  // A person missing from a screen gives undefined here, which fails the comparison below.
  const targets = [
    schedule.pay.find((one) => one.userId === userId)?.targetMinutes,
    sheet.people.find((one) => one.userId === userId)?.fact.targetMinutes,
    own.month?.targetMinutes,
  ]
  // 22 working days after Easter Monday is taken off.
  expect(targets).toEqual(Array(3).fill((22 * 8 * 60) / 2))
})
