/*
 * Opens a question to the crew about when they can work in a coming period, and messages each
 * person asked. The venue holds one such question at a time, so a new one overwrites the stored
 * request with its answers. Input and recipients are checked before anything is withdrawn or
 * stored.
 */
import { daysBetween } from '../../src/core/time/days.ts'
import { quietUntil } from '../messages/quietHours.ts'
import { sendMessage, withdrawQuestions } from '../messages/unread.ts'
import { Refusal, type StaffCall } from '../server/endpoint.ts'
import { newId } from '../server/world.ts'
import { plannable } from '../staff/crew.ts'
import { businessDay } from '../venue/clock.ts'
import { dayOf } from './inputs.ts'
import { messageText } from './messageTexts.ts'
import { plannedTimeOf } from './plannedTime.ts'
import { dayWords, periodWords } from './shiftWords.ts'

const longestPeriod = 31

export interface AvailabilityInput {
  from?: unknown
  to?: unknown
  deadline?: unknown
}

/** Asks the crew when they can work. A new question takes the place of the one before. */
export function askAvailability(call: StaffCall<AvailabilityInput>) {
  const { world, venue, user, body } = call
  const [from, to, deadline] = [dayOf(body.from), dayOf(body.to), dayOf(body.deadline)]
  const today = businessDay(venue)
  // Both ends count, so the difference has to stay below the limit: 1 to 31 March is 30 days apart
  // and passes, 1 March to 1 April is 31 and is refused.
  const isPeriod = today <= from && from <= to && daysBetween(from, to) < longestPeriod
  if (!isPeriod || deadline < today || deadline > to) throw new Refusal(400, 'SCHEDULE_BAD_INPUT')
  const asked = plannable(world, venue)
    .filter((one) => one.user && one.user !== user && one.membership.employment.inSchedule)
    .map(({ id }) => id)
  if (!asked.length) throw new Refusal(409, 'SCHEDULE_AVAIL_NOBODY')

  // Has to run before the new messages are sent: it picks by kind alone and would match those too.
  withdrawQuestions(call, ({ kind }) => kind === 'avail')
  const sendAt = quietUntil(venue)
  const id = newId()
  const request = { id, from, to, deadline, asked, done: [], declined: [], byUserId: user.id }
  plannedTimeOf(venue).availability = { ...request, ...(sendAt && { sendAt }) }
  const places = { days: periodWords(from, to), deadline: dayWords(deadline) }
  const text = messageText('availability', places)
  for (const one of asked) sendMessage(call, one, { text, action: { kind: 'avail', id } })
  return { availAt: sendAt }
}
