/*
 * Lets the owners of a venue run its crew, from the first invitation to removal, password help and
 * handing over the founder's place. A handler finds the person through crewOf, checks what may be
 * done, writes to the membership itself and often answers with the row that staffMember builds
 * from it. Nothing here rolls back after a Refusal, so the checks stand before the first write.
 * Whatever stops somebody from working goes through endWork, and whatever must shut them out goes
 * through signOutEverywhere.
 */
import { sameInviteEmail } from '../../src/account/invitation/inviteEmail.ts'
import { venueRoles, type VenueRole } from '../../src/core/session/roles.ts'
import { scheduleSkills, type ScheduleSkill } from '../../src/schedule/records.ts'
import type { StaffMember } from '../../src/staff/records.ts'
import { inviteTo, invitationsOf } from '../account/invitations.ts'
import { checkPassword, newPassword } from '../account/passwords.ts'
import { endAllSessions, workplaces, type Session } from '../account/sessions.ts'
import { endTraining } from '../account/training.ts'
import { declineOffer } from '../schedule/answering.ts'
import { plannedTimeOf } from '../schedule/plannedTime.ts'
import { releaseShifts } from '../schedule/planning.ts'
import { Refusal, staffWho, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, textOf } from '../server/inputs.ts'
import { nextEdit } from '../server/staleEdit.ts'
import type { User, World } from '../server/world.ts'
import { businessDay } from '../venue/clock.ts'
import { owners } from '../venue/rights.ts'
import { leave, runningWork } from './attendance.ts'
import { crewOf, keepName, type CrewMember } from './crew.ts'
import { postsOf } from './posts.ts'

/** Whoever asks for the whole list without being an owner hears that in other words. */
const listReaders = staffWho(({ role }) => role === 'owner', 'Forbidden resource')

/** By the account's id, or by the membership's. */
export function findMember({ world, venue, params }: StaffCall): CrewMember {
  // Only this venue's crew is searched, so the id of somebody who works elsewhere ends in the 404
  // below.
  const person = crewOf(world, venue).find(
    ({ id, membership }) => id === params.id || membership.id === params.id,
  )
  if (!person) throw new Refusal(404, 'ROSTER_NOT_A_MEMBER')
  // The object around it is built anew on each call, but its membership is the stored one: what is
  // written to person.membership lasts, what is written to person is lost.
  return person
}

/**
 * For steps that need a real account: somebody who is only invited has no user and counts as not
 * found.
 */
function findAccount(call: StaffCall): CrewMember & { user: User } {
  const person = findMember(call)
  const { user } = person
  if (!user) throw new Refusal(404, 'ROSTER_NOT_A_MEMBER')
  return { ...person, user }
}

/** Nobody takes the venue from its first owner, or their own place from themselves. */
function checkCanLose({ venue, user }: StaffCall, { id }: CrewMember) {
  // Ids of accounts are compared here, so the founder's place can only change hands through
  // handOver.
  if (id === venue.founderId || id === user.id) throw new Refusal(403, 'FORBIDDEN')
}

function staffMember({ venue }: Pick<StaffCall, 'venue'>, person: CrewMember): StaffMember {
  const { id, email, firstName, user, membership } = person
  const { role, status, trainingOnly, trainingRole, opensDay, buysAnytime, employment } = membership
  const { workFrom, workUntil } = employment
  // An invitation has no userId, and its name goes to inviteName instead of firstName. The status
  // 'training' is worked out here from an active membership: a blocked trainee still shows as
  // 'blocked'. Owners can open the venue whatever opensDay says.
  return {
    userId: user?.id,
    membershipId: membership.id,
    email,
    firstName: user ? firstName : '',
    inviteName: user ? '' : firstName,
    role,
    status: status === 'active' && trainingOnly ? 'training' : status,
    isPrimary: id === venue.founderId,
    trainingOnly,
    trainingRole,
    canOpenVenue: role === 'owner' || opensDay,
    buysAnytime,
    workFrom,
    workUntil,
  }
}

/** On every device, also where they practise. */
function signOutEverywhere(world: World, user: User, except?: Session) {
  // Only logout-all hands over a session as the exception, namely the caller's own. Blocking,
  // removal and a new password name none.
  endAllSessions(world, user, except)
  endTraining(world, user)
}

/** Somebody who can't work here any more goes off duty, and hears no more of it. */
function endWork({ venue, publish }: StaffCall, { id }: CrewMember) {
  // Must be read before leave, which closes the running record; afterwards everybody would seem to
  // have been away.
  const isAtWork = runningWork(venue, id) !== undefined
  leave(venue, id)
  postsOf(venue).delete(id)
  publish('roster.changed')
  return isAtWork ? { endedWorkAt: new Date().toISOString() } : {}
}

function invite(call: StaffCall<{ email?: string; role?: string }>): StaffMember {
  const { world, venue, body } = call
  const email = textOf(body.email, 'EMAIL_INVALID').toLowerCase()
  if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) throw new Refusal(400, 'EMAIL_INVALID')
  const role = choiceOf(body.role, venueRoles)
  // The crew includes blocked people and waiting invitations, so a second invitation to the same
  // person is refused, too.
  if (crewOf(world, venue).some((one) => sameInviteEmail(one.email, email))) {
    throw new Refusal(409, 'EMAIL_TAKEN')
  }
  const { membership } = inviteTo(world, venue, email, role)
  call.publish('schedule.changed', { by: call.user.id })
  // Nobody has an account yet, so the membership's id stands in for it, just as crewOf will give
  // it for the waiting invitation.
  return staffMember(call, { id: membership.id, firstName: '', email, membership })
}

/** A cook who becomes a waiter can serve from now on, and still cook. */
function skillsWith(skills: readonly ScheduleSkill[], role: VenueRole): ScheduleSkill[] | null {
  // A role that is no skill by itself finds nothing and leads to null, which means that the skills
  // stay as they are.
  const skill = scheduleSkills.find((one) => one === role)
  // The new skill goes first because the first one is what somebody mainly does: ['cook'] with the
  // role 'waiter' becomes ['waiter', 'cook']. A skill already on the list isn't moved.
  return skill && !skills.includes(skill) ? [skill, ...skills] : null
}

function changeRole(call: StaffCall<{ role?: string }>) {
  const { user, body, publish } = call
  const person = findMember(call)
  const { membership } = person
  checkCanLose(call, person)
  const role = choiceOf(body.role, venueRoles)
  const { employment } = membership
  const skills = skillsWith(employment.skills, role)
  const isOwner = role === 'owner'
  // Reads the old role, so it has to come before the write below. Only crossing the line between
  // owner and crew resets the flag: an owner who becomes a waiter enters the schedule, a waiter
  // who becomes an owner leaves it, and a waiter who becomes a cook keeps what was set.
  const inSchedule = isOwner === (membership.role === 'owner') ? employment.inSchedule : !isOwner
  membership.role = role
  membership.employment = { ...employment, inSchedule }
  if (skills) {
    // The edit is stamped only when the skills change. It spreads over the employment just stored,
    // so the new inSchedule is kept.
    membership.employment = { ...membership.employment, ...nextEdit(employment, user), skills }
  }
  publish('roster.changed')
  publish('schedule.changed', { by: user.id })
  return { ...staffMember(call, person), ...(skills && { skills }) }
}

function changeTraining(call: StaffCall<{ trainingOnly?: boolean; trainingRole?: string }>) {
  const { body } = call
  const person = findMember(call)
  const { membership } = person
  checkCanLose(call, person)
  const trainingRole = body.trainingRole
    ? choiceOf(body.trainingRole, venueRoles)
    : membership.trainingRole
  // Anything but true, a missing value too, ends the training mode.
  const trainingOnly = body.trainingOnly === true
  // There are no streets in the training copy.
  if (trainingOnly && [membership.role, trainingRole].includes('courier')) {
    throw new Refusal(409, 'TRAIN_NO_COURIER')
  }
  // Written only after the courier check, so a refused request changes nothing.
  Object.assign(membership, { trainingOnly, trainingRole })
  const ended = trainingOnly ? endWork(call, person) : {}
  return { ...staffMember(call, person), ...ended }
}

function changeBlock(call: StaffCall<{ blocked?: boolean }>) {
  const person = findAccount(call)
  checkCanLose(call, person)
  const isBlocked = call.body.blocked === true
  // Unblocking leads to 'active' whatever the status was before. findAccount has already turned
  // away invitations without an account.
  person.membership.status = isBlocked ? 'blocked' : 'active'
  const ended = isBlocked ? endWork(call, person) : {}
  if (isBlocked) signOutEverywhere(call.world, person.user)
  call.publish('schedule.changed', { by: call.user.id })
  return { ...staffMember(call, person), ...ended }
}

/** Whoever has asked them to take a shift needn't wait for an answer. */
function answerForLeaver(leaver: StaffCall) {
  const { venue, user } = leaver
  for (const { id, status, asked, declined } of plannedTimeOf(venue).offers) {
    // Only an open offer that asked this person and has no refusal from them still waits; the
    // others are left alone.
    const isWaiting = status === 'open' && asked.includes(user.id) && !declined.includes(user.id)
    if (isWaiting) declineOffer(leaver, id)
  }
}

/** Their hours stay on record under their name; what was planned for them goes to others. */
function remove(call: StaffCall) {
  const { world, venue, user, publish } = call
  const person = findMember(call)
  checkCanLose(call, person)
  const released = releaseShifts(call, person, { evenBegun: true })
  // The call is copied with the leaver as its user, so that the offers are declined in their name
  // and not in the owner's. Somebody only invited has no account to answer with.
  if (person.user) answerForLeaver({ ...call, user: person.user })
  const planned = plannedTimeOf(venue)
  const today = businessDay(venue)
  // Marks of past days stay for the books; those of today and later go. Days are compared as text.
  planned.marks = planned.marks.filter(({ userId, day }) => userId !== person.id || day < today)
  const ended = endWork(call, person)
  if (person.user) {
    const { memberships } = person.user
    // Takes out this venue's membership alone; those in other venues stay. The object itself lives
    // on in person, which keepName still needs.
    person.user.memberships = memberships.filter((one) => one !== person.membership)
    // Stores a copy that is out of the schedule and ends today, from which crewOfAllTimes can go
    // on naming them.
    keepName(venue, person, today)
    signOutEverywhere(world, person.user)
  } else {
    const invitations = invitationsOf(world)
    // Without a user, the person came out of this very list, and crewOf passes the membership on
    // uncopied, so comparing by identity finds the entry.
    const gone = invitations.findIndex(({ membership }) => membership === person.membership)
    invitations.splice(gone, 1)
  }
  publish('schedule.changed', { by: user.id })
  return { released, ...ended }
}

/** One account opens all the venues that somebody works in: a new password is a way into each. */
function checkMayEnterAs({ venue, user }: StaffCall, person: User) {
  // The platform's own people answer to no venue, and its first owner to nobody in it.
  if (person.isPlatformAdmin || person.isSupportConsultant || person.id === venue.founderId) {
    throw new Refusal(403, 'FORBIDDEN')
  }
  const owned = workplaces(user).filter(({ role }) => role === 'owner')
  // Each workplace of the person must be one that the caller owns. If they work in venues A and B
  // and the caller owns only A, B fails the test and the reset is refused.
  const isOpen = workplaces(person).every((one) => owned.some((own) => own.venue === one.venue))
  if (!isOpen) throw new Refusal(403, 'STAFF_PASS_ELSEWHERE')
}

/** For whoever has forgotten theirs and can't read their mail. */
function resetPassword(call: StaffCall<{ newPassword?: string; myPassword?: string }>) {
  const { world, user, body } = call
  const person = findAccount(call)
  checkMayEnterAs(call, person.user)
  // The caller proves who they are with their own password before anything is changed.
  checkPassword(user, body.myPassword)
  person.user.password = newPassword(body.newPassword)
  signOutEverywhere(world, person.user)
}

function handOver(call: StaffCall) {
  const { venue, user } = call
  if (venue.founderId !== user.id) throw new Refusal(403, 'FOUNDER_ONLY')
  const { id, membership } = findAccount(call)
  // The founder's place goes only to another active owner of this venue. A blocked owner or a
  // manager is refused, and so is the founder themselves.
  const isOtherOwner =
    id !== user.id && membership.role === 'owner' && membership.status === 'active'
  if (!isOtherOwner) throw new Refusal(409, 'FOUNDER_TRANSFER_TARGET')
  venue.founderId = id
}

export const administrationEndpoints: Endpoint[] = [
  listReaders('GET', '/venue/staff', (call) =>
    crewOf(call.world, call.venue).map((person) => staffMember(call, person)),
  ),
  owners('POST', '/venue/staff', invite),
  owners('PATCH', '/venue/staff/:id/role', changeRole),
  owners('PATCH', '/venue/staff/:id/training', changeTraining),
  owners('PATCH', '/venue/staff/:id/block', changeBlock),
  owners('DELETE', '/venue/staff/:id', remove),

  owners<{ canOpen?: boolean }>('PATCH', '/venue/staff/:id/opener', (call) => {
    const person = findMember(call)
    // Only a literal true grants this; leaving the value out takes it away.
    person.membership.opensDay = call.body.canOpen === true
    call.publish('presence.changed')
    return staffMember(call, person)
  }),
  owners<{ buysAnytime?: boolean }>('PATCH', '/venue/staff/:id/buys-anytime', (call) => {
    const person = findMember(call)
    person.membership.buysAnytime = call.body.buysAnytime === true
    return staffMember(call, person)
  }),

  owners('POST', '/venue/staff/:id/logout-all', (call) =>
    signOutEverywhere(call.world, findAccount(call).user, call.session),
  ),
  owners('POST', '/venue/staff/:id/reset-password', resetPassword),
  owners('POST', '/venue/staff/:id/make-founder', handOver),
]
