/*
 * Tests the staff schedule through its endpoints, with several signed-in people sharing one demo
 * world. crew signs them in, and person adds shortcuts for reading somebody's schedule, shifts and
 * pending messages. shiftGivenAway goes further and leaves a giveaway open with two colleagues
 * asked, which is the starting point for the tests about answers, links and illness. The tests act
 * as one person and then read the schedule of another, since the effect on the others is what
 * matters. Steps have to run in order, as each changes the shared world.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { StaffMessage } from '../../../src/messages/records.ts'
import type { GiveCandidate, MySchedule, ShiftLink, SwapOption } from '../../../src/me/records.ts'
import type { ScheduleState } from '../../../src/schedule/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'
import { dayLater } from '../../venue/clock.ts'

// By day, when people can be asked.
beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-24T16:00:00Z') }))
// Just Date is faked, so real timers and promises go on working during a test.
afterEach(() => vi.useRealTimers())

/** The demo's crew; the names are those that they sign in with. */
async function crew<Name extends string>(...names: Name[]) {
  // This browser serves to get a world. The people then join it one after the other, each with a
  // browser and a sign-in of their own.
  const { world } = openBrowser()
  const people = {} as Record<Name, Awaited<ReturnType<typeof person>>>
  for (const name of names) people[name] = await person(name, world)
  return people
}

async function person(name: string, world: string) {
  const browser = openBrowser({ world })
  await browser.signIn(name)
  const mine = async () => (await browser.call<MySchedule>('GET /schedule/me')).data
  // Counts from the schedule's own today, not from the clock. It gives undefined when the person
  // has no shift on that day, which the tests use to see that a shift hasn't arrived yet.
  const shiftIn = async (days: number) => {
    const { today, shifts } = await mine()
    return shifts.find(({ day }) => day === dayLater(today, days))
  }
  // Pending messages without an action are dropped by the optional chaining.
  const messages = async (kind: string) => {
    const { data } = await browser.call<StaffMessage[]>('GET /staff-messages/pending')
    return data.filter(({ action }) => action?.kind === kind)
  }
  return { ...browser, mine, shiftIn, messages }
}

/** Piotr asks both who could cook tomorrow in his place: one is below 18, and may only come by day. */
async function shiftGivenAway() {
  const people = await crew('kitchen', 'cook', 'apprentice', 'manager')
  const { kitchen, manager } = people
  const shiftId = (await kitchen.shiftIn(1))?.id
  // The hours become 10:00 to 18:00 (600 to 1080 minutes). As planned, the shift ends after 22:00,
  // and the apprentice wouldn't be among the candidates.
  await manager.call(`PATCH /schedule/shifts/${shiftId}`, { start: 600, end: 1080 })
  const { data } = await kitchen.call<GiveCandidate[]>(
    `GET /schedule/me/shifts/${shiftId}/give-candidates`,
  )
  const userIds = data.map(({ userId }) => userId)
  await kitchen.call('POST /schedule/me/giveaway', { shiftId, userIds })
  // The giveaway's id is read back from the sender's own requests.
  const [request] = (await kitchen.mine()).requests
  return { ...people, shiftId, id: request?.id }
}

test('a shift that is given away goes to the first who wants it, once a manager allows it', async () => {
  const { kitchen, cook, apprentice, manager, shiftId, id } = await shiftGivenAway()
  expect((await cook.mine()).offers).toMatchObject([{ id, kind: 'giveaway', fromName: 'Piotr' }])
  expect(await cook.call(`POST /schedule/me/offers/${id}/take`)).toMatchObject({ error: null })
  // The first yes closes the question: the offer is no longer open, so a second one comes too late
  // and the message is withdrawn as well.
  expect(await apprentice.call(`POST /schedule/me/offers/${id}/take`)).toMatchObject({
    error: 'SCHEDULE_OFFER_GONE',
  })
  expect(await apprentice.messages('offer')).toEqual([])
  expect((await kitchen.mine()).requests).toMatchObject([
    { status: 'pending', takenByName: 'Wojtek' },
  ])

  const [question] = await manager.messages('approve')
  // Taking an offer doesn't move the shift. It stays with its holder until a manager approves.
  expect(await cook.shiftIn(1)).toBeUndefined()
  await manager.call(`POST /schedule/offers/${question?.action?.id}/approve`)
  expect(await cook.shiftIn(1)).toMatchObject({ id: shiftId })
  expect((await kitchen.mine()).requests).toMatchObject([
    { status: 'taken', decidedByName: 'Marek' },
  ])
})

test('nobody below 18 is asked to work at night', async () => {
  const { kitchen, apprentice } = await crew('kitchen', 'apprentice')
  const shift = await kitchen.shiftIn(1)
  // Makes sure of the premise: if the demo's shift ended before 22:00, the check below would prove
  // nothing.
  expect(shift?.end).toBeGreaterThan(22 * 60)
  const asked = await kitchen.call<GiveCandidate[]>(
    `GET /schedule/me/shifts/${shift?.id}/give-candidates`,
  )
  const { userId } = (await apprentice.mine()).me
  expect(asked.data.map((one) => one.userId)).not.toContain(userId)
})

test('two who swap shifts each have the other’s', async () => {
  const { waiter, manager, owner } = await crew('waiter', 'manager', 'owner')
  // The shifts lie on different days, so the days alone show at the end who has which.
  const [given, wanted] = [await waiter.shiftIn(3), await manager.shiftIn(1)]
  const options = await waiter.call<SwapOption[]>(
    `GET /schedule/me/shifts/${given?.id}/swap-options`,
  )
  expect(options.data.map(({ otherShiftId }) => otherShiftId)).toContain(wanted?.id)

  await waiter.call('POST /schedule/me/swap', { shiftId: given?.id, otherShiftId: wanted?.id })
  const [offer] = (await manager.mine()).offers
  // The one who is asked sees the shift on offer as the main one, and their own, which they would
  // give for it, under mine.
  expect(offer).toMatchObject({ kind: 'swap', day: given?.day, mine: { day: wanted?.day } })
  // The manager's shift is busy because somebody else's question is about it.
  expect(await manager.shiftIn(1)).toMatchObject({ busy: true })
  await manager.call(`POST /schedule/me/offers/${offer?.id}/take`)
  // The manager is a party to this swap and agrees by taking it; the approval comes from the
  // owner.
  await owner.call(`POST /schedule/offers/${offer?.id}/approve`)
  expect([await waiter.shiftIn(1), await manager.shiftIn(3)]).toMatchObject([
    { id: wanted?.id },
    { id: given?.id },
  ])
})

test('who can’t come hears who took note of it, and the day is the managers’ to change', async () => {
  const { kitchen, manager } = await crew('kitchen', 'manager')
  // Read before the absence is reported, because the shift is no longer the person's afterwards.
  const shift = await kitchen.shiftIn(1)
  const { day } = shift ?? {}
  await kitchen.call('POST /schedule/me/absence', { from: day, to: day, reason: 'sick' })
  // The freed shift has no taker yet, hence the empty name. The mark is locked, and the next call
  // shows that the person can't overwrite it.
  expect(await kitchen.mine()).toMatchObject({
    released: [{ id: shift?.id, takenByName: '' }],
    marks: [{ day, kind: 'sick', locked: true }],
  })
  expect(await kitchen.call('PUT /schedule/me/availability', { day, kind: 'want' })).toMatchObject({
    error: 'SCHEDULE_MARK_LOCKED',
  })

  // Picks out this person's notice, as the manager may have others of the same kind waiting.
  const notice = (await manager.messages('absence')).find(({ fromName }) => fromName === 'Piotr')
  await manager.call(`POST /schedule/absences/${notice?.action?.id}/ack`)
  expect((await kitchen.mine()).absences).toMatchObject([{ reason: 'sick', ackByName: 'Marek' }])
})

type Given = Awaited<ReturnType<typeof shiftGivenAway>>

// A row holds what has happened, the states expected for the cook's and the apprentice's link in
// that order, and the step that brings it about. One step can give two states: after the cook
// takes the shift, the cook reads pending and the apprentice claimed.
test.each<[string, [string, string], (given: Given & { link: string }) => Promise<unknown>]>([
  ['nobody has answered', ['open', 'open'], async () => {}],
  ['one has taken it', ['pending', 'claimed'], ({ cook, link }) => cook.call(`POST ${link}/take`)],
  ['one has declined', ['declined', 'open'], ({ cook, link }) => cook.call(`POST ${link}/decline`)],
  [
    'the manager allows it',
    ['yours', 'gone'],
    async ({ cook, manager, link, id }) => {
      // The take has to come first, since there is nothing to approve while the offer is open.
      await cook.call(`POST ${link}/take`)
      await manager.call(`POST /schedule/offers/${id}/approve`)
    },
  ],
  [
    'the manager doesn’t allow it',
    ['rejected', 'rejected'],
    async ({ cook, manager, link, id }) => {
      await cook.call(`POST ${link}/take`)
      await manager.call(`POST /schedule/offers/${id}/reject`)
    },
  ],
  [
    'it isn’t given away any more',
    ['cancelled', 'cancelled'],
    ({ kitchen, id }) => kitchen.call(`POST /schedule/me/offers/${id}/cancel`),
  ],
  [
    'the shift begins at another hour',
    ['cancelled', 'cancelled'],
    ({ manager, shiftId }) => manager.call(`PATCH /schedule/shifts/${shiftId}`, { start: 960 }),
  ],
])('when %s, the links say so to both without a sign-in', async (_what, states, answer) => {
  const given = await shiftGivenAway()
  const mails = (await given.cook.simulate('/mail')) as { email: string; link: string }[]
  // The links follow the order of the names, which is the order of the expected states. The last
  // part of a mailed link is the code, which is put behind the public address here.
  const links = ['cook', 'apprentice'].map((name) => {
    const mail = mails.find(
      ({ email, link }) => email === `${name}@demo.pl` && /^.shift/.test(link),
    )
    return `/public/shift-link/${mail?.link.split('/').at(-1)}`
  })
  // Rows that answer by link use the cook's, the first of the two.
  await answer({ ...given, link: links[0] ?? '' })
  // Shares the world but doesn't sign in, so the code in the link is all that identifies the
  // person.
  const stranger = openBrowser({ world: given.cook.world })
  const shown = links.map(
    async (link) => (await stranger.call<ShiftLink>(`GET ${link}`)).data.state,
  )
  expect(await Promise.all(shown)).toEqual(states)
})

test('who falls ill after offering a shift leaves nobody with the question', async () => {
  const { kitchen, cook, shiftId } = await shiftGivenAway()
  // The day is needed for the report, and shiftIn wouldn't find the shift once the absence has
  // freed it.
  const { day } = (await kitchen.shiftIn(1)) ?? {}
  await kitchen.call('POST /schedule/me/absence', { from: day, to: day, reason: 'sick' })
  // Both places are checked: the message that was sent and the offer in the colleague's schedule.
  expect([await cook.messages('offer'), (await cook.mine()).offers]).toEqual([[], []])
  expect((await kitchen.mine()).released).toMatchObject([{ id: shiftId }])
})

test('at night nobody is asked, and in the morning everybody', async () => {
  const { manager, rider } = await crew('manager', 'rider')
  await manager.simulate('/night')
  const { data } = await manager.call<ScheduleState>('GET /schedule?from=2027-03-24&to=2027-03-24')
  // Uses an absence that the demo has on that day, whose freed shift can be offered for cover.
  const freed = data.absences[0]?.freed[0]?.id
  const userIds = [(await rider.mine()).me.userId]
  await manager.call('POST /schedule/offers', { shiftId: freed, userIds })
  // The offer exists already but hasn't gone out, so the rider's schedule leaves it out. Once the
  // night is over the same offer appears without being sent again.
  expect((await rider.mine()).offers).toEqual([])
  await manager.simulate('/night', { on: false })
  expect((await rider.mine()).offers).toMatchObject([{ kind: 'cover' }])
})
