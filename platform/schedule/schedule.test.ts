/*
 * Drives the schedule endpoints through signed-in test browsers and checks the error codes, the
 * returned state and the messages that follow. Each test starts with office(), which gives an
 * owner and a manager in the same world, along with shortcuts for reading and planning shifts.
 * Many expectations rest on the seeded crew, shifts, absence and swap, and on the faked date, so
 * changing either moves the expected numbers.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { StaffMessage } from '../../src/messages/records.ts'
import type {
  ScheduleReplies,
  ScheduleState,
  ShiftInput,
  SubstituteCandidate,
} from '../../src/schedule/records.ts'
import { personAt } from '../account/people.ts'
import { nameOf } from '../seed/people.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { worldAt } from '../server/worlds.ts'

// A Wednesday evening before the night on which the clocks go forward.
beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-24T18:00:00Z') }))
// Vitest keeps the faked date until it is told otherwise; one test also moves it on, and
// beforeEach sets it anew.
afterEach(() => vi.useRealTimers())

/**
 * Monday to Sunday around the faked Wednesday, so it holds two past days, today and the Sunday on
 * which the clocks change.
 */
const week = 'from=2027-03-22&to=2027-03-28'

/**
 * The owner's browser comes first because the manager joins its world. Reading defaults to the
 * owner and planning to the manager; a test passes another browser where the difference matters.
 */
async function office() {
  const owner = openBrowser()
  const manager = openBrowser({ world: owner.world })
  await owner.signIn('owner')
  await manager.signIn('manager')
  const idOf = (account: string) => personAt(worldAt(owner.world), `${account}@demo.pl`).id
  const state = async (period = week, who = owner) =>
    (await who.call<ScheduleState>(`GET /schedule?${period}`)).data
  // Asks for a single day and throws if the person has no shift there, so a changed seed fails
  // with a clear message and not later on an undefined id.
  const shiftOf = async (account: string, day: string) => {
    const { shifts } = await state(`from=${day}&to=${day}`)
    const shift = shifts.find(({ userId }) => userId === idOf(account))
    if (!shift) throw new Error(`${account} has no shift on ${day}`)
    return shift
  }
  // Times are minutes from midnight: by default an open waiter shift from 10:00 (600) to 18:00
  // (1080). The input is spread last, so a test names only what it wants different.
  const plan = (input: Partial<ShiftInput>, who = manager) => {
    const body = { skill: 'waiter', also: [], start: 600, end: 1080, userId: null, ...input }
    return who.call<ScheduleState>(`POST /schedule/shifts?${week}`, body)
  }
  return { owner, manager, idOf, state, shiftOf, plan }
}

// The first row lasts 961 minutes, one more than sixteen hours, and is refused, while the last one
// ends at 1800, which is 6:00 the next morning, and passes: length is what counts, not crossing
// midnight. Today's rows lie one minute on either side of the present time.
test.each([
  ['SCHEDULE_BAD_HOURS', { day: '2027-03-26', start: 600, end: 1561 }],
  ['SCHEDULE_BAD_HOURS', { day: '2027-03-26', start: 600, end: 600 }],
  ['SCHEDULE_NOT_A_MEMBER', { day: '2027-03-26', userId: 'nobody' }],
  // It is 19:00 at the venue.
  ['SCHEDULE_PAST_LOCKED', { day: '2027-03-24', start: 18 * 60 + 59, end: 1380 }],
  ['SCHEDULE_PAST_LOCKED', { day: '2027-03-23' }],
  [null, { day: '2027-03-24', start: 19 * 60 + 1, end: 1380 }],
  [null, { day: '2027-03-26', start: 22 * 60, end: 30 * 60 }],
])('a new shift meets %s with %o', async (error, input) => {
  const { plan } = await office()
  expect((await plan(input)).error).toBe(error)
})

test('an owner enters only themselves, and only where somebody is missing', async () => {
  const { owner, manager, idOf, plan, state } = await office()
  const day = '2027-03-26'
  expect((await plan({ day, userId: idOf('owner') }, owner)).error).toBe('SCHEDULE_RESERVE_SELF')
  // No userId is given, so this leaves an open shift for the steps below.
  await plan({ day })
  const open = (await state()).shifts.find((shift) => shift.day === day && !shift.userId)
  const give = { userId: idOf('owner') }
  // The rule holds from the other side too: a manager cannot assign the owner, nor use the reserve
  // endpoint for themselves.
  expect((await manager.call(`PATCH /schedule/shifts/${open?.id}`, give)).error).toBe(
    'SCHEDULE_RESERVE_SELF',
  )
  expect((await manager.call(`POST /schedule/shifts/${open?.id}/reserve`)).error).toBe(
    'SCHEDULE_NOT_RESERVE',
  )
  await owner.call(`POST /schedule/shifts/${open?.id}/reserve`)
  // Even the same owner is refused the second time, because the shift is no longer open.
  const again = await owner.call(`POST /schedule/shifts/${open?.id}/reserve`)
  expect(again.error).toBe('SCHEDULE_SHIFT_TAKEN')
})

test('of two people who plan at once nobody brings back what the other has deleted', async () => {
  const { owner, manager, shiftOf } = await office()
  const { id } = await shiftOf('waiter', '2027-03-27')
  // Both requests are under way together, with the deletion sent first. The move must then find no
  // shift; writing back a copy read earlier would revive it.
  const [deleted, moved] = await Promise.all([
    manager.call(`DELETE /schedule/shifts/${id}?${week}`),
    owner.call(`PATCH /schedule/shifts/${id}?${week}`, { day: '2027-03-28' }),
  ])
  expect([deleted.error, moved.error]).toEqual([null, 'SCHEDULE_SHIFT_NOT_FOUND'])
})

test('an impossible period is refused before anything changes', async () => {
  const { manager, shiftOf } = await office()
  const { id } = await shiftOf('waiter', '2027-03-27')
  // These days are 92 apart, well beyond what checkedPeriod allows. The period only shapes the
  // reply, yet it has to be checked before the deletion; otherwise the caller would see an error
  // although the shift was gone.
  const long = 'from=2027-03-01&to=2027-06-01'
  const reply = await manager.call(`DELETE /schedule/shifts/${id}?${long}`)
  expect(reply.error).toBe('SCHEDULE_BAD_RANGE')
  expect((await shiftOf('waiter', '2027-03-27')).id).toBe(id)
})

test('whoever is away has no shift; of one that runs, the rest goes to others', async () => {
  const { manager, idOf, shiftOf } = await office()
  // Marks the bar person sick and returns the shifts which the reply lists as freed, looked up by
  // id in the same reply.
  const mark = async (day: string) => {
    const body = { userId: idOf('bar'), day, kind: 'sick' }
    const { data } = await manager.call<ScheduleState & { freed: string[] }>(
      `PUT /schedule/marks?${week}`,
      body,
    )
    return data.shifts.filter(({ id }) => data.freed.includes(id))
  }
  // A shift that has not begun is freed whole: it keeps its id, loses its person and remembers
  // their name.
  const tomorrow = await shiftOf('bar', '2027-03-25')
  expect(await mark('2027-03-25')).toMatchObject([
    { id: tomorrow.id, userId: null, formerName: nameOf('bar') },
  ])
  // Today's shift is already running at 19:00, so it is split at 19:30. The open part lasts until
  // 23:30, and the part before it stays with the person who fell ill.
  expect(await mark('2027-03-24')).toMatchObject([
    { userId: null, start: 19 * 60 + 30, end: 23 * 60 + 30 },
  ])
  expect(await shiftOf('bar', '2027-03-24')).toMatchObject({ end: 19 * 60 + 30, started: true })
})

test('what speaks against a shift is told, also past midnight and on the night the clocks change', async () => {
  const { idOf, plan } = await office()
  const userId = idOf('apprentice')
  // Six hours are planned for her on the 26th and the 27th, from 10:00 on.
  const { data } = await plan({ day: '2027-03-27', start: 22 * 60, end: 28 * 60, userId })
  // Picks the codes of one person on one day, so warnings about the rest of the crew do not
  // disturb the comparison.
  const codes = ({ warnings }: ScheduleState, day: string) =>
    warnings.filter((one) => one.userId === userId && one.day === day).map(({ code }) => code)
  // Six hours from 22:00 to 4:00 come on top of the six already planned, twelve in all. The list
  // is compared in order, so a change in the order of the warnings fails here as well.
  expect(codes(data, '2027-03-27')).toEqual(['long_day', 'no_skill', 'minor_night'])
  // The night shift ends at minute 1680 of the 27th, which is 4:00 on the 28th, and this one
  // starts at 3:00. The overlap shows only if shifts of neighbouring days are compared.
  const { data: next } = await plan({ day: '2027-03-28', start: 180, end: 600, userId })
  expect(codes(next, '2027-03-28')).toContain('overlap')
})

test('only owners see what the work costs', async () => {
  const { manager, state } = await office()
  const costs = ({ pay }: ScheduleState) => pay.filter(({ cost }) => cost)
  const [owners, managers] = [await state(), await state(week, manager)]
  expect([owners.money, managers.money]).toEqual([true, false])
  // Shows that there are costs to hide; without it the empty list for the manager would prove
  // nothing.
  expect(costs(owners).length).toBeGreaterThan(5)
  expect(costs(managers)).toEqual([])
})

test('a manager without the key plans only while the day is open', async () => {
  const { owner, shiftOf } = await office()
  const keyless = openBrowser({ world: owner.world })
  await keyless.signIn('admin')
  const { id } = await shiftOf('waiter', '2027-03-27')
  // The same change is sent twice, so only the closing of the day in between can explain the
  // different answers.
  const change = () => keyless.call<ScheduleState>(`PATCH /schedule/shifts/${id}`, { start: 960 })
  expect((await change()).data.canEdit).toBe(true)
  await owner.simulate('/day', { open: false })
  expect((await change()).error).toBe('FORBIDDEN')
  // Reading still works after closing; only the right to edit is gone.
  expect((await keyless.call<ScheduleState>('GET /schedule')).data.canEdit).toBe(false)
})

test('what is published is seen from today on; whoever may sleep hears of it in the morning', async () => {
  const { owner, manager, state } = await office()
  const nextWeek = { from: '2027-03-29', to: '2027-04-04' }
  // Gives either the error code or the notice, so that refusals and successes can be checked in
  // the same way.
  const publish = async (period: object) => {
    const reply = await manager.call<ScheduleReplies['publish']>(
      `POST /schedule/publish?${week}`,
      period,
    )
    return reply.error ?? reply.data.notice
  }
  // A period that ends yesterday has nothing left to publish.
  expect(await publish({ from: '2027-03-15', to: '2027-03-23' })).toBe('SCHEDULE_PAST_LOCKED')
  expect(await publish({ from: '2027-03-22', to: '2027-03-28' })).toMatchObject({ later: 0 })
  // The request began on Monday the 22nd, but the publication begins today. The newest publication
  // comes first in the state, hence index 0.
  expect((await state()).publications[0]).toMatchObject({ fromDay: '2027-03-24' })

  // Half past ten in the evening of the night in which 2:00 becomes 3:00.
  vi.setSystemTime(new Date('2027-03-27T21:30:00Z'))
  const waiter = openBrowser({ world: owner.world })
  await waiter.signIn('waiter')
  const told = async () => {
    const { data } = await waiter.call<StaffMessage[]>('GET /staff-messages/pending')
    // Next week begins on the 29th, which keeps messages about the earlier publication out of the
    // count.
    return data.filter(({ text }) => text.includes('29.03'))
  }
  // The message waits until 6:00 in the morning. After the change of clocks that is 4:00 UTC;
  // reckoned with the winter offset it would be 5:00.
  expect(await publish(nextWeek)).toMatchObject({ now: 0, at: '2027-03-28T04:00:00.000Z' })
  expect(await told()).toEqual([])
  // Nothing is sent again here: moving the clock past the hour is enough for the waiting message
  // to appear.
  vi.setSystemTime(new Date('2027-03-28T04:01:00Z'))
  expect(await told()).toHaveLength(1)
})

test('the automatic plan fills what is missing once, and is cleared unless somebody has seen it', async () => {
  const { manager, state } = await office()
  const days = { from: '2027-04-05', to: '2027-04-11' }
  const period = 'from=2027-04-05&to=2027-04-11'
  // The days go in the body as what to act on and in the query as the period of the reply, so the
  // counts below concern the same week.
  const act = async (what: string) =>
    (
      await manager.call<ScheduleState & { cleared?: number }>(
        `POST /schedule/${what}?${period}`,
        days,
      )
    ).data
  const { shifts, coverage, warnings } = await act('auto')
  // Three a day, four before free days, and a courier.
  expect(shifts).toHaveLength(5 * 3 + 2 * 4 + 7)
  // Days without any functions count as having nothing missing.
  expect(coverage.flatMap(({ funcs = [] }) => funcs.flatMap(({ missing }) => missing))).toEqual([])
  expect(warnings).toEqual([])
  // A second run finds every place filled and adds no shift.
  expect((await act('auto')).shifts).toHaveLength(shifts.length)

  const [first] = shifts
  // A change by hand takes the shift out of what may be cleared. Of the 30 shifts, 29 go and this
  // one stays.
  await manager.call(`PATCH /schedule/shifts/${first?.id}`, { start: 960 })
  expect(await act('clear')).toMatchObject({ cleared: shifts.length - 1, clearable: 0 })
  expect((await state(period)).shifts).toMatchObject([{ id: first?.id }])
})

test('a swap happens once somebody else who runs the venue allows it, and only as it was agreed', async () => {
  const { owner, manager, idOf, shiftOf } = await office()
  // Takes the swap that the seed leaves waiting for approval; the fallback to an empty id keeps
  // the types simple and would make the next request fail.
  const ask = async () =>
    (await owner.call<ScheduleState>('GET /schedule')).data.approvals[0]?.id ?? ''
  const id = await ask()
  expect((await manager.call(`POST /schedule/offers/${id}/approve`)).error).toBeNull()
  // Approving moves both shifts at once: the kitchen person now has the 27th and the cook the
  // 26th.
  expect((await shiftOf('kitchen', '2027-03-27')).userId).toBe(idOf('kitchen'))
  expect((await shiftOf('cook', '2027-03-26')).userId).toBe(idOf('cook'))
  // A decision is final, also for another person who runs the venue.
  expect((await owner.call(`POST /schedule/offers/${id}/reject`)).error).toBe(
    'SCHEDULE_REQUEST_DECIDED',
  )

  // Starts over with a fresh office, since the swap above is already decided.
  const other = await office()
  const { id: moved } = await other.shiftOf('cook', '2027-03-27')
  // A new start for one of the two shifts is enough: the swap is no longer what both agreed on, so
  // it leaves the approvals.
  await other.manager.call(`PATCH /schedule/shifts/${moved}`, { start: 960 })
  const { data } = await other.owner.call<ScheduleState>('GET /schedule')
  expect(data.approvals).toEqual([])
})

test('who could take an open shift is asked once, and the first answer counts', async () => {
  const { owner, manager, idOf, state } = await office()
  // Uses the absence from the seed, whose freed shift still needs somebody.
  const [absence] = (await state()).absences
  const [open] = absence?.freed ?? []
  const { data: candidates } = await manager.call<SubstituteCandidate[]>(
    `POST /schedule/shifts/${open?.id}/candidates`,
  )
  expect(candidates.map(({ name }) => name)).toEqual([nameOf('rider')])
  // The waiter is no candidate for this shift. The request is accepted all the same, but only the
  // rider ends up being asked.
  const body = { shiftId: open?.id, userIds: [idOf('rider'), idOf('waiter')] }
  const { data } = await manager.call<ScheduleState>('POST /schedule/offers', body)
  expect(data.offers).toMatchObject([{ shiftId: open?.id, asked: [idOf('rider')] }])
  // A shift has one open question at a time, whoever asks; another one is refused until the first
  // is closed.
  expect((await owner.call('POST /schedule/offers', body)).error).toBe('SCHEDULE_REQUEST_EXISTS')
  await manager.call(`POST /schedule/absences/${absence?.id}/ack`)
  expect((await state()).absences).toMatchObject([{ ackByName: nameOf('manager') }])
  const withdraw = () => owner.call(`DELETE /schedule/offers/${data.offers[0]?.id}`)
  // The array is evaluated in order, so the second withdrawal starts after the first has finished
  // and finds no offer.
  expect([(await withdraw()).error, (await withdraw()).error]).toEqual([
    null,
    'SCHEDULE_OFFER_NOT_FOUND',
  ])
})

test('once everybody asked has said no, whoever plans hears of it and can ask again', async () => {
  const { owner, manager, idOf, state } = await office()
  const [open] = (await state()).absences[0]?.freed ?? []
  const body = { shiftId: open?.id, userIds: [idOf('rider')] }
  const ask = () => manager.call<ScheduleState>('POST /schedule/offers', body)
  const asked = (await ask()).data.offers[0]
  const rider = openBrowser({ world: owner.world })
  await rider.signIn('rider')
  // The rider was the only one asked, so this single refusal closes the question and sets off the
  // message to the planner.
  await rider.call(`POST /schedule/me/offers/${asked?.id}/decline`)
  const { data: told } = await manager.call<StaffMessage[]>('GET /staff-messages/pending')
  expect(told.at(-1)).toMatchObject({
    text: expect.stringContaining('Nikt z zapytanych nie może'),
    action: { kind: 'sched', id: open?.day },
  })
  // The only one who could is left in peace, but may still change their mind.
  const left = await manager.call(`POST /schedule/shifts/${open?.id}/candidates`)
  expect(left.data).toEqual([])
  // The same question was just declined, so asking again is not held back as a duplicate.
  expect((await ask()).error).toBeNull()
})

test('everybody reads in their own language what the platform writes', async () => {
  const { owner, manager, idOf, state } = await office()
  await owner.call('POST /auth/language', { lang: 'de' })
  const [open] = (await state()).absences[0]?.freed ?? []
  const body = { shiftId: open?.id, userIds: [idOf('rider')] }
  const { data } = await manager.call<ScheduleState>('POST /schedule/offers', body)
  const rider = openBrowser({ world: owner.world })
  await rider.signIn('rider')
  await rider.call(`POST /schedule/me/offers/${data.offers[0]?.id}/decline`)
  // Reads the last pending message, the one which the refusal has just caused.
  const told = async (who: typeof owner) =>
    (await who.call<StaffMessage[]>('GET /staff-messages/pending')).data.at(-1)
  // One refusal reaches both people who plan, each in their own language. The pattern covers the
  // weekday too, since a translated sentence with a Polish day in it would be wrong.
  expect(await told(owner)).toMatchObject({
    lang: 'de',
    text: expect.stringMatching(/^Keiner der Gefragten .*: (Mo|Di|Mi|Do|Fr|Sa|So)\., /),
  })
  expect(await told(manager)).toMatchObject({
    lang: 'pl',
    text: expect.stringMatching(/^Nikt z zapytanych .*: (pon|wt|śr|czw|pt|sob|niedz)\., /),
  })
})

test('a schedule that is published again tells only those whose hours have changed', async () => {
  const { manager, shiftOf, idOf } = await office()
  const day = '2027-03-26'
  const publish = async () => {
    const body = { from: day, to: day }
    const reply = await manager.call<ScheduleReplies['publish']>(
      `POST /schedule/publish?${week}`,
      body,
    )
    // It is 19:00, outside the quiet hours, so everybody told is counted under `now`.
    return reply.data.notice?.now
  }
  // The seeded day is already shown as it is planned, so publishing it again concerns nobody.
  expect(await publish()).toBe(0)
  const { id } = await shiftOf('kitchen', day)
  await manager.call(`PATCH /schedule/shifts/${id}?${week}`, { userId: idOf('cook') })
  // Whoever had it, and whoever has it now.
  expect(await publish()).toBe(2)
  // The previous call has made the shown state equal to the plan, so nobody's hours differ any
  // more.
  expect(await publish()).toBe(0)
})
