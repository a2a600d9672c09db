/*
 * Tests what an owner can do with staff: invite, change roles, block, remove, reset passwords,
 * hand over the venue and edit employment cards. Each test opens a fresh office, signs others in
 * on browsers of their own in the same world, and then checks both the owner's reply and what
 * those browsers can still do. The date is fixed, because shifts and terms are judged by whether
 * their day has passed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { MeReply, SignInReply } from '../../src/core/session/records.ts'
import type { WorkdaySheet } from '../../src/roster/attendance/records.ts'
import type { ScheduleState } from '../../src/schedule/records.ts'
import type { EmploymentCard, StaffMember } from '../../src/staff/records.ts'
import { personAt } from '../account/people.ts'
import { openBrowser } from '../server/testBrowser.ts'
import { worldAt } from '../server/worlds.ts'

const today = '2027-03-24'
// Only Date is faked. Timers keep running for real, so awaited calls still finish.
beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${today}T18:00:00Z`) }))
afterEach(() => vi.useRealTimers())

const demoId = (world: string) => worldAt(world).venues[0]?.id

async function office() {
  const owner = openBrowser()
  await owner.signIn('owner')
  // Reads the world directly instead of asking the server, so an id can be had without any rights.
  const idOf = (account: string) => personAt(worldAt(owner.world), `${account}@demo.pl`).id
  // A second browser in the owner's world: the data is shared, but the sign-in is separate, so one
  // person's access can end while the owner's goes on.
  const as = async (account: string) => {
    const browser = openBrowser({ world: owner.world })
    await browser.signIn(account)
    return browser
  }
  const shiftsOf = async (id: string) => {
    const period = `from=${today}&to=2027-04-04`
    // Sees only shifts from today to 4 April; one outside that period would look as if it didn't
    // exist.
    const { shifts } = (await owner.call<ScheduleState>(`GET /schedule?${period}`)).data
    return shifts.filter(({ userId }) => userId === id)
  }
  return { owner, idOf, as, shiftsOf }
}

test('what is planned for somebody invited is theirs once they have accepted', async () => {
  const { owner, as, idOf, shiftsOf } = await office()
  // The capital and the trailing space are deliberate: the mail is looked for below under the
  // tidied address.
  const body = { email: 'None@demo.pl ', role: 'waiter' }
  const { data } = await owner.call<StaffMember>('POST /venue/staff', body)
  expect(data).toMatchObject({ status: 'pending', role: 'waiter' })
  // An invited person has no userId yet, so the shift is planned under the membershipId.
  expect(data.userId).toBeUndefined()
  expect((await owner.call('POST /venue/staff', body)).error).toBe('EMAIL_TAKEN')
  const shift = { day: '2027-03-26', skill: 'waiter', start: 600, end: 1080 }
  await owner.call('POST /schedule/shifts', { ...shift, userId: data.membershipId })

  const mails = (await owner.simulate('/mail')) as { email: string; link: string }[]
  // Takes the latest mail to this address; the token is what follows the '=' in its link.
  const token = mails.findLast(({ email }) => email === 'none@demo.pl')?.link.split('=')[1]
  const joining = await as('none')
  expect((await joining.call(`POST /invite/${token}/accept`)).error).toBeNull()
  // The shift has moved from the membership to the person: it is found under the new id and no
  // longer under the old one.
  expect(await shiftsOf(idOf('none'))).toMatchObject([shift])
  expect(await shiftsOf(data.membershipId)).toEqual([])
})

test('a new role holds at once, and brings what the person has to be able to do', async () => {
  const { owner, as, idOf } = await office()
  const cook = await as('kitchen')
  const change = (role: string) =>
    owner.call<{ skills?: string[] }>(`PATCH /venue/staff/${idOf('kitchen')}/role`, { role })
  // The new role adds its skill and the old one stays.
  expect((await change('bar')).data.skills).toEqual(['bar', 'kitchen'])
  // Asked from the browser signed in before the change, so the new role holds without signing in
  // again.
  expect((await cook.call<MeReply>('GET /auth/me')).data.venueRole).toBe('bar')
  // The kitchen skill is there already, so going back adds none and the reply carries no skills.
  expect((await change('kitchen')).data.skills).toBeUndefined()
})

test('whoever is blocked stops work and is a stranger on every device', async () => {
  const { owner, as, idOf, shiftsOf } = await office()
  const waiter = await as('waiter')
  const id = idOf('waiter')
  const planned = await shiftsOf(id)
  const { data } = await owner.call(`PATCH /venue/staff/${id}/block`, { blocked: true })
  expect(data).toMatchObject({ status: 'blocked', endedWorkAt: expect.any(String) })
  // Two different refusals: the old sign-in is no longer known (401), while a new one is known but
  // has no right to the venue (403).
  expect((await waiter.call('GET /sessions/floor')).status).toBe(401)
  expect((await (await as('waiter')).call('GET /sessions/floor')).status).toBe(403)
  // Blocking leaves the planned shifts with the person, unlike removal, which releases them.
  expect(await shiftsOf(id)).toEqual(planned)
  await owner.call(`PATCH /venue/staff/${id}/block`, { blocked: false })
  expect((await (await as('waiter')).call('GET /sessions/floor')).status).toBe(200)
})

test('whoever is removed leaves their shifts to others, and their work on record under their name', async () => {
  const { owner, as, idOf, shiftsOf } = await office()
  const id = idOf('waiter')
  const waiter = await as('waiter')
  const namesOn = async (day: string) => {
    const { rows } = (await owner.call<WorkdaySheet>(`GET /worktime/day?day=${day}`)).data
    return rows.map(({ userName }) => userName)
  }
  // Read before the removal, to compare with the same day afterwards.
  const yesterday = await namesOn('2027-03-23')
  // Counts only days after today. With 3 such shifts, released has to be 4, as tonight's remainder
  // is counted too.
  const ahead = (await shiftsOf(id)).filter(({ day }) => day > today)
  const { data } = await owner.call(`DELETE /venue/staff/${id}`)
  // The rest of tonight is one more.
  expect(data).toMatchObject({ released: ahead.length + 1 })
  expect((await shiftsOf(id)).filter(({ day }) => day > today)).toEqual([])
  expect((await namesOn('2027-03-23')).sort()).toEqual(yesterday.sort())
  const { people } = (await owner.call<ScheduleState>('GET /schedule')).data
  // The person stays in the list, marked as out of the schedule.
  expect(people).toContainEqual(expect.objectContaining({ userId: id, inSchedule: false }))
  expect((await waiter.call('GET /auth/me')).status).toBe(401)
})

test('whoever is blocked doesn’t go on in the practice copy either', async () => {
  const { owner, as, idOf } = await office()
  const waiter = await as('waiter')
  const practise = () =>
    waiter.call<{ ticket: string }>('POST /train/ticket', { venueId: demoId(owner.world) })
  const { ticket } = (await practise()).data
  // The practice copy is a world of its own, named after the main one with '-train' added, and is
  // entered with a ticket issued in the main world.
  const school = openBrowser({ world: `${owner.world}-train` })
  const { token } = (await school.call<SignInReply>('POST /train/enter', { ticket })).data
  // The token from entering is sent by hand, as this browser never signed in.
  const headers = { Authorization: `Bearer ${token}` }
  const look = async () => (await school.call('GET /sessions/floor', {}, headers)).status
  expect(await look()).toBe(200)
  await owner.call(`PATCH /venue/staff/${idOf('waiter')}/block`, { blocked: true })
  // The block was made in the main world, yet it ends access in the copy.
  expect(await look()).toBe(401)
  // The block ended the old sign-in, so a fresh one is needed to show that the ticket itself is
  // refused with 403.
  await waiter.signIn('waiter')
  expect((await practise()).status).toBe(403)
})

test.each(['removed', 'blocked'])(
  'a link to a shift is worth nothing to somebody who was %s',
  async (how) => {
    const { owner, idOf, shiftsOf } = await office()
    const id = idOf('waiter')
    const shift = (await shiftsOf(id)).find(({ day }) => day > today)
    // The shift is taken off the waiter first, so that it is open when offered back.
    await owner.call(`PATCH /schedule/shifts/${shift?.id}`, { userId: null })
    await owner.call('POST /schedule/offers', { shiftId: shift?.id, userIds: [id] })
    const mails = (await owner.simulate('/mail')) as { email: string; link: string }[]
    // '/shift/abc' splits into an empty part, 'shift' and 'abc', so the code is at index 2.
    const code = mails.findLast(({ link }) => link.startsWith('/shift/'))?.link.split('/')[2]
    const look = () => owner.call(`GET /public/shift-link/${code}`)
    expect((await look()).data).toMatchObject({ state: 'open' })
    await (how === 'removed'
      ? owner.call(`DELETE /venue/staff/${id}`)
      : owner.call(`PATCH /venue/staff/${id}/block`, { blocked: true }))
    // Looking and taking fail alike, with the error of a link that doesn't exist.
    expect((await look()).error).toBe('SHIFT_LINK_NOT_FOUND')
    expect((await owner.call(`POST /public/shift-link/${code}/take`)).error).toBe(
      'SHIFT_LINK_NOT_FOUND',
    )
  },
)

test('owners take the role neither from the first of them nor from themselves', async () => {
  const { owner, as, idOf } = await office()
  const change = (who: typeof owner, account: string) =>
    who.call(`PATCH /venue/staff/${idOf(account)}/role`, { role: 'waiter' })
  // Makes a second owner, so the refusals below come from who the target is and not from a lack of
  // the owner role.
  await owner.call(`PATCH /venue/staff/${idOf('manager')}/role`, { role: 'owner' })
  const second = await as('manager')
  expect((await change(second, 'owner')).error).toBe('FORBIDDEN')
  expect((await change(second, 'manager')).error).toBe('FORBIDDEN')
  const passwords = { newPassword: 'temporary1', myPassword: 'morenta1' }
  const enter = `POST /venue/staff/${idOf('owner')}/reset-password`
  expect((await second.call(enter, passwords)).error).toBe('FORBIDDEN')
  // The other way round it works: the first owner can take the role from the second.
  expect((await change(owner, 'manager')).error).toBeNull()
})

test.each([
  ['waiter', 'wrong-one', 'PASS_WRONG_CURRENT'],
  ['waiter', 'morenta1', null],
  ['admin', 'morenta1', 'FORBIDDEN'],
  ['two', 'morenta1', 'STAFF_PASS_ELSEWHERE'],
])('the owner gives %s a new password with the own one: %s', async (account, myPassword, error) => {
  const { owner, as, idOf } = await office()
  const person = await as(account)
  const body = { newPassword: 'temporary1', myPassword }
  const path = `POST /venue/staff/${idOf(account)}/reset-password`
  expect((await owner.call(path, body)).error).toBe(error)
  // A successful reset signs the person out everywhere they were; a refused one leaves their
  // sign-in as it was.
  expect((await person.call('GET /auth/me')).status).toBe(error ? 200 : 401)
})

test('the venue goes to another owner only, and its first owner can’t be sent away', async () => {
  const { owner, as, idOf } = await office()
  const id = idOf('manager')
  const make = () => owner.call(`POST /venue/staff/${id}/make-founder`)
  // Refused while the target is still a manager; the same call succeeds once they are an owner.
  expect((await make()).error).toBe('FOUNDER_TRANSFER_TARGET')
  await owner.call(`PATCH /venue/staff/${id}/role`, { role: 'owner' })
  const second = await as('manager')
  expect((await second.call(`DELETE /venue/staff/${idOf('owner')}`)).error).toBe('FORBIDDEN')
  expect((await make()).error).toBeNull()
  // The venue has already passed on, so the former founder can't give it away again.
  expect((await make()).error).toBe('FOUNDER_ONLY')
  // The same removal that was forbidden above now succeeds, as the protection went with the venue.
  expect((await second.call(`DELETE /venue/staff/${idOf('owner')}`)).error).toBeNull()
})

/**
 * What the saved terms have in common; each save adds its own first day and rate.
 */
const terms = { contract: 'uop', fte: 1, timeSystem: 'basic', maxWeekHours: null }

test('new terms wait for their day, and those of the same day take each other’s place', async () => {
  const { owner, idOf } = await office()
  const path = `/venue/staff/${idOf('kitchen')}/card`
  const save = (validFrom: string, hourlyRate: number) =>
    owner.call<EmploymentCard>(`PUT ${path}`, { terms: { ...terms, validFrom, hourlyRate } })
  expect((await save('2027-03-23', 50)).error).toBe('EMPLOYMENT_DATE_PAST')
  await save(today, 44)
  // Replaces the 44 saved just before: the current rate becomes 45, and 44 doesn't turn up in the
  // history, which starts at 41.
  await save(today, 45)
  const { data } = await save('2027-04-01', 50)
  expect(data).toMatchObject({
    current: { hourlyRate: 45, createdByName: 'Olga' },
    planned: [{ hourlyRate: 50 }],
    history: [{ hourlyRate: 41 }, { hourlyRate: 38 }],
  })
  const drop = (day: string) =>
    owner.call<EmploymentCard>(`DELETE /venue/staff/${idOf('kitchen')}/terms/${day}`)
  // Terms already in force can't be dropped, only those still planned.
  expect((await drop(today)).status).toBe(404)
  expect((await drop('2027-04-01')).data).toMatchObject({
    planned: [],
    current: { hourlyRate: 45 },
  })
})

test('a card that somebody else has changed meanwhile isn’t overwritten', async () => {
  const { owner, idOf } = await office()
  const path = `/venue/staff/${idOf('kitchen')}/card`
  // The version is read before the other change and sent after it. Had it been 3, the card would
  // be at 4 by then, and a save that still says 3 is refused.
  const { editVersion } = (await owner.call<EmploymentCard>(`GET ${path}`)).data
  // The schedule changes the same card.
  const skills = ['kitchen', 'bar']
  await owner.call(`PATCH /schedule/people/${idOf('kitchen')}`, { skills, inSchedule: true })
  const reply = await owner.call(`PUT ${path}`, { skills: ['kitchen'], editVersion })
  // The refusal brings the current card along, with the skills set through the schedule still in
  // place.
  expect(reply).toMatchObject({
    error: 'STALE_EDIT',
    data: { version: editVersion + 1, current: { skills }, editedBy: 'Olga' },
  })
})
