/*
 * Drives attendance, roster and timesheets through their endpoints, with signed-in test browsers
 * that share one world. The date is faked and stands at 17:00 on a fixed day before each test.
 * Because marks take the current moment, tests move the clock before each step and then read the
 * sheet or the timesheet back. Expected moments are in UTC, an hour behind the venue's winter
 * time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { StaffMessage } from '../../../src/messages/records.ts'
import type { MeReply } from '../../../src/core/session/records.ts'
import type { WorkdaySheet, WorktimeTimesheet } from '../../../src/roster/attendance/records.ts'
import type { RosterState } from '../../../src/roster/records.ts'
import type { ScheduleState } from '../../../src/schedule/records.ts'
import { personAt } from '../../account/people.ts'
import { openBrowser } from '../../server/testBrowser.ts'
import { worldAt } from '../../server/worlds.ts'
import { dayLater } from '../../venue/clock.ts'

/**
 * Four days before the clocks go forward, so the offset of +01:00 holds on this day and on the
 * next ones that the tests move to.
 */
const today = '2027-03-24'

/** The venue's clock, which is an hour ahead. */
function itIs(time: string, day = today) {
  vi.setSystemTime(new Date(`${day}T${time}:00+01:00`))
}

beforeEach(() => {
  // Only Date is faked. Real timers keep running, so a request that waits for one can still
  // finish.
  vi.useFakeTimers({ toFake: ['Date'] })
  itIs('17:00')
})
afterEach(() => vi.useRealTimers())

async function office() {
  const owner = openBrowser()
  // Shares the owner's world, so that what one of them changes is there for the other.
  const manager = openBrowser({ world: owner.world })
  await owner.signIn('owner')
  await manager.signIn('manager')
  const idOf = (account: string) => personAt(worldAt(owner.world), `${account}@demo.pl`).id
  // The default is the constant day and not the faked one: after the clock has moved to the 25th,
  // a call without a day still reads the 24th.
  const sheet = async (day = today) =>
    (await manager.call<WorkdaySheet>(`GET /worktime/day?day=${day}`)).data
  const rowOf = async (account: string, day?: string) =>
    (await sheet(day)).rows.find(({ userId }) => userId === idOf(account))
  /** Wojtek is off today, until somebody plans him for the evening. */
  const planCook = async () => {
    // Times are minutes since midnight, so the shift runs from 1080 to 1380.
    const shift = { day: today, skill: 'kitchen', also: [], start: 18 * 60, end: 23 * 60 }
    const userId = idOf('cook')
    await manager.call('POST /schedule/shifts', { ...shift, userId })
    await manager.call('POST /schedule/publish', { from: today, to: today })
  }
  return { owner, manager, idOf, sheet, rowOf, planCook }
}

test('managers are asked about a colleague who is late until somebody says that they are here', async () => {
  const { manager, idOf, rowOf, planCook } = await office()
  await planCook()
  const questions = async () => {
    const { data } = await manager.call<StaffMessage[]>('GET /staff-messages/pending')
    // Questions about other colleagues may be pending at the same time, so only those that name
    // the cook are kept.
    return data.flatMap(({ action }) => (action?.id === idOf('cook') ? [action.kind] : []))
  }
  const seen: unknown[] = []
  // Two pairs of neighbouring minutes around a start at 18:00 pin down both limits: five minutes
  // late raises no question and six do, thirty are still 'late' and thirty-one are a no-show.
  for (const time of ['18:05', '18:06', '18:30', '18:31']) {
    itIs(time)
    seen.push([time, await questions(), (await rowOf('cook'))?.noShow])
  }
  expect(seen).toEqual([
    ['18:05', [], false],
    ['18:06', ['late'], false],
    ['18:30', ['late'], false],
    ['18:31', ['noshow'], true],
  ])
  // The arrival is taken from the clock, which the loop left at 18:31, hence the 31 minutes.
  await manager.call(`POST /worktime/arrived/${idOf('cook')}`)
  expect(await questions()).toEqual([])
  expect(await rowOf('cook')).toMatchObject({ lateMin: 31, open: true, inBy: 'Marek' })
})

test('somebody whom nobody has marked leaves when the shift was to end', async () => {
  const { manager, idOf, rowOf, planCook } = await office()
  await planCook()
  // The shift ended twenty minutes ago and there is still no record, so the row shows the plan,
  // already closed.
  itIs('23:20')
  expect(await rowOf('cook')).toMatchObject({ plannedIn: '18:00', inSource: 'plan', open: false })
  // Both ends come from the plan. The earlier of 23:00 and 23:20 is 23:00, or 22:00 in UTC, so the
  // difference is 0.
  await manager.call(`POST /worktime/left/${idOf('cook')}`, { at: 'plan' })
  expect(await rowOf('cook')).toMatchObject({
    inAt: '2027-03-24T17:00:00.000Z',
    outAt: '2027-03-24T22:00:00.000Z',
    outDiffMin: 0,
    outSource: 'plan',
  })
})

// Yesterday's evening began at 15:00; the day that is sent along is the device's own.
test.each([
  ['out', '2027-03-24T01:30:00+01:00', { outAt: '2027-03-24T00:30:00.000Z' }],
  ['out', '2027-03-26T01:30:00+01:00', { outAt: '2027-03-24T00:30:00.000Z' }],
  ['out', '2027-03-23T14:00:00+01:00', { outAt: '2027-03-24T13:00:00.000Z' }],
  ['in', '2027-03-24T14:40:00+01:00', { inAt: '2027-03-23T13:40:00.000Z', lateMin: 0 }],
  ['in', '2027-03-23T23:59:00+01:00', 'WORKTIME_TIME_IMPOSSIBLE'],
] as const)('yesterday’s %s set to %s', async (field, at, outcome) => {
  // An hour of 01:30 lands in the night after the 23rd, whichever date came with it. A departure
  // at 14:00 lies before the arrival at 15:00 and so moves to the 24th, which is already past at
  // 17:00. An arrival at 23:59 is refused, because the recorded departure isn't later than that.
  const { manager, idOf, rowOf } = await office()
  const yesterday = '2027-03-23'
  const body = { userId: idOf('courier'), field, at, day: yesterday }
  const { error } = await manager.call('POST /worktime/adjust', body)
  // A text is the code of the expected refusal; an object is the part of the row that must match.
  if (typeof outcome === 'string') expect(error).toBe(outcome)
  else expect(await rowOf('courier', yesterday)).toMatchObject(outcome)
})

test.each([
  ['2027-03-27', '02:00', 6],
  ['2027-10-30', '01:00', 8],
])(
  'a night shift from %s on lasts as long as it did when the clocks change',
  async (day, offset, hours) => {
    // Comes before office(), so that the world is opened on the day under test.
    itIs('17:00', day)
    const { manager, idOf } = await office()
    const userId = idOf('manager')
    const adjust = (field: string, at: string) =>
      manager.call('POST /worktime/adjust', { userId, field, at, day })
    // By noon of the next day both corrected hours are past; an hour still to come would be
    // refused.
    vi.setSystemTime(new Date(`${dayLater(day, 1)}T12:00+${offset}`))
    await adjust('out', `${dayLater(day, 1)}T03:30+${offset}`)
    // The evening before the change has the other offset. From 20:30 to 03:30 the clock face shows
    // 7 hours: the night in March loses one and lasts 6, the night in October gains one and lasts
    // 8.
    await adjust('in', `${day}T20:30+${offset === '02:00' ? '01:00' : '02:00'}`)
    const path = `GET /worktime/timesheet?month=${day.slice(0, 7)}`
    const { data } = await manager.call<WorktimeTimesheet>(path)
    const days = data.staff.find((one) => one.userId === userId)?.days
    expect(days?.find((one) => one.day === day)?.hours).toBe(hours)
  },
)

test('what the owner has set right, only the owner changes', async () => {
  const { owner, manager, idOf } = await office()
  const at = '2027-03-23T14:40:00+01:00'
  const body = { userId: idOf('courier'), field: 'in', at, day: '2027-03-23' }
  const adjust = async (who = manager) => (await who.call('POST /worktime/adjust', body)).error
  // The three calls run in this order with the same body. The manager succeeds at first, the
  // owner's correction then locks the arrival, and the manager's second try is refused.
  const refusals = [await adjust(), await adjust(owner), await adjust()]
  expect(refusals).toEqual([null, null, 'WORKTIME_SET_BY_OWNER'])
})

test('a month holds what was recorded, and what nobody recorded as planned', async () => {
  const { manager, owner, idOf } = await office()
  const { data } = await manager.call<WorktimeTimesheet>('GET /worktime/timesheet?month=2027-03')
  const sums = data.staff.map(({ hours, days }) => [
    hours,
    Math.round(days.reduce((sum, day) => sum + day.hours, 0) * 1000) / 1000,
  ])
  // A person's total is rounded once and the rows one by one, so the two sums may differ by
  // thousandths; the tolerance allows for that and no more than 0.01.
  expect(sums.every(([hours, sum]) => Math.abs((hours ?? 0) - (sum ?? 0)) < 0.01)).toBe(true)
  const absent = await owner.call('GET /schedule/timesheet?month=2027-03')
  // Other people may stand in the list in any order; what matters is that the rider's missed day
  // is counted as absent and not as leave or illness.
  expect(absent.data).toMatchObject({
    people: expect.arrayContaining([
      expect.objectContaining({
        userId: idOf('rider'),
        absences: { leave: 0, sick: 0, absent: 1 },
      }),
    ]),
  })
})

// The doors have been open since 14:00, and her shift begins at 15:00.
test.each([
  ['14:50', 'nothing'],
  ['17:00', 'until then'],
])('a bartender who is ill at %s has worked %s', async (time, worked) => {
  // At 14:50 the shift hasn't begun, at 17:00 two hours of it are over. The time is set before the
  // world is opened.
  itIs(time)
  const { manager, idOf } = await office()
  const userId = idOf('bar')
  const hours = async () => {
    const { data } = await manager.call<WorktimeTimesheet>('GET /worktime/timesheet?month=2027-03')
    const days = data.staff.find((one) => one.userId === userId)?.days
    return days?.find(({ day }) => day === today)
  }
  const body = { userId, day: today, kind: 'sick' }
  await manager.call(`PUT /schedule/marks?from=${today}&to=${today}`, body)
  const roster = await manager.call<RosterState>('GET /venue/roster')
  expect(roster.data.members.find((one) => one.userId === userId)?.status).toBe('away')
  expect(roster.data.coverage.ok).toBe(false)
  // Undefined means that the day has no row at all; false means that it has one and that it is
  // closed, so the illness has ended the work.
  expect((await hours())?.open).toBe(worked === 'nothing' ? undefined : false)
})

test('a cook who is put behind the bar is a bartender until they are back', async () => {
  const { manager, idOf } = await office()
  const cook = openBrowser({ world: manager.world })
  await cook.signIn('kitchen')
  // Read from the cook's own session, so it shows the role that the cook gets and not just what
  // the manager's roster says.
  const role = async () => (await cook.call<MeReply>('GET /auth/me')).data.venueRole
  const patch = (body: object) =>
    manager.call<RosterState>(`PATCH /venue/roster/${idOf('kitchen')}`, body)
  const post = { status: 'present', assignedStationIds: ['bar'], tempRole: 'bar' }
  const { data } = await patch(post)
  expect(data.members.find(({ userId }) => userId === idOf('kitchen'))?.posts).toEqual([
    { kind: 'station', stationId: 'bar' },
  ])
  expect(await role()).toBe('bar')
  await patch({ clearWorkplace: true })
  expect(await role()).toBe('kitchen')

  // Nobody has to remember to put them back.
  await patch(post)
  // The post isn't cleared by hand this time. Closing the venue and opening it on the next day
  // must be enough to end it.
  await manager.simulate('/day', { open: false })
  itIs('12:00', '2027-03-25')
  await manager.simulate('/day', { open: true, openedAt: new Date() })
  expect(await role()).toBe('kitchen')
})

test.each([
  ['manager', 'owner', { status: 'away' }, 'FORBIDDEN'],
  ['manager', 'waiter', { tempRole: 'manager' }, 'FORBIDDEN'],
  ['manager', 'waiter', { tempRole: 'owner' }, 'BAD_REQUEST'],
  ['manager', 'none', { status: 'present' }, 'ROSTER_NOT_A_MEMBER'],
  ['owner', 'waiter', { tempRole: 'manager' }, null],
  ['manager', 'waiter', { plannedStart: '25:00' }, 'TIME_INVALID'],
  ['manager', 'waiter', { plannedStart: '16:30' }, null],
] as const)('%s changes the roster of %s with %o: %s', async (by, account, body, error) => {
  // The names in the first column are keys of what office() returns, so each case picks its
  // browser by name. The account 'none' has an id but no place in the crew, which gives the
  // refusal of a person who isn't a member.
  const people = await office()
  const reply = await people[by].call(`PATCH /venue/roster/${people.idOf(account)}`, body)
  // Null stands for success: the owner may make a waiter a manager for a time, which the manager
  // may not.
  expect(reply.error).toBe(error)
})

test('the hours between two shifts of a day are nobody’s work, a slip of the finger is', async () => {
  const { manager, idOf } = await office()
  const visits = [
    ['12:00', 'arrived'],
    ['15:00', 'left'],
    ['15:04', 'arrived'],
    ['16:00', 'left'],
    ['18:00', 'arrived'],
    ['22:30', 'left'],
  ] as const
  // The four minutes from 15:00 to 15:04 are the slip and are bridged, so the first row runs from
  // 12:00 to 16:00. The two hours before 18:00 are a real gap and split the day.
  for (const [time, mark] of visits) {
    itIs(time)
    // The same body goes with both marks; an arrival doesn't read it.
    await manager.call(`POST /worktime/${mark}/${idOf('cook')}`, { at: 'now' })
  }
  const { data } = await manager.call<WorktimeTimesheet>('GET /worktime/timesheet?month=2027-03')
  const own = data.staff.find(({ userId }) => userId === idOf('cook'))
  expect(own?.days.filter(({ day }) => day === today)).toMatchObject([
    { inAt: `${today}T11:00:00.000Z`, outAt: `${today}T15:00:00.000Z`, hours: 4 },
    { inAt: `${today}T17:00:00.000Z`, outAt: `${today}T21:30:00.000Z`, hours: 4.5 },
  ])
  itIs('09:00', '2027-03-25')
  const schedule = await manager.call<ScheduleState>(`GET /schedule?from=${today}&to=${today}`)
  // The schedule must reach the same sum as the two rows: 4 and 4.5 hours are 510 minutes, without
  // the gap between them.
  expect(schedule.data.pay.find(({ userId }) => userId === idOf('cook'))?.minutes).toBe(8.5 * 60)
})

test('hours and lateness are those between the times that are shown, whatever the seconds', async () => {
  const { manager, idOf, rowOf, planCook } = await office()
  await planCook()
  const marks = [
    ['18:05:40', 'arrived'],
    ['23:00:10', 'left'],
  ] as const
  for (const [time, mark] of marks) {
    // Set directly, because itIs adds the seconds itself as 00.
    vi.setSystemTime(new Date(`${today}T${time}+01:00`))
    await manager.call(`POST /worktime/${mark}/${idOf('cook')}`, { at: 'now' })
  }
  // Seconds are dropped from each time before the difference is taken: 18:05:40 is five minutes
  // late and not six, and 23:00:10 is no later than 23:00.
  expect(await rowOf('cook')).toMatchObject({ lateMin: 5, outDiffMin: 0 })
  const { data } = await manager.call<WorktimeTimesheet>('GET /worktime/timesheet?month=2027-03')
  const days = data.staff.find(({ userId }) => userId === idOf('cook'))?.days
  // From 18:05 to 23:00.
  expect(days?.find(({ day }) => day === today)?.hours).toBe(4.917)
})

test('whoever came without a shift has left when the venue closed', async () => {
  const { owner, manager, idOf, rowOf } = await office()
  // The cook hasn't been planned in this test, so no planned end could close the record.
  await manager.call(`POST /worktime/arrived/${idOf('cook')}`)
  itIs('22:40')
  await owner.simulate('/last-guests-leave')
  await owner.call('POST /venue/presence/close', { force: true })
  itIs('09:00', '2027-03-25')
  // The departure is the moment of closing, 22:40 at the venue, and not the next morning when the
  // sheet is read.
  expect(await rowOf('cook', today)).toMatchObject({ outAt: `${today}T21:40:00.000Z`, open: false })
})

test('what nobody has ended is over as planned, and an open venue keeps its crew', async () => {
  const { owner, rowOf } = await office()
  const next = '2027-03-25'
  itIs('09:00', next)
  // Nobody marked the waiter as gone, yet on the next morning yesterday's row has ended at 23:30
  // venue time.
  expect(await rowOf('waiter')).toMatchObject({ outAt: `${today}T22:30:00.000Z`, open: false })
  // The venue was never closed overnight, so the waiter has an open row on the new day as well.
  expect(await rowOf('waiter', next)).toMatchObject({ open: true })
  await owner.simulate('/day', { open: false })
  itIs('09:00', '2027-03-26')
  const { data } = await owner.call<RosterState>('GET /venue/roster')
  // Once the venue has been closed, nobody from the earlier days still counts as present.
  expect(data.presentCount).toBe(0)
})
