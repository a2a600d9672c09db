import { quietUntil } from '../messages/quietHours.ts'
import { sendMessage } from '../messages/unread.ts'
import { Refusal, type StaffCall } from '../server/endpoint.ts'
import { colleagues } from '../staff/crew.ts'
import { businessDay } from '../venue/clock.ts'
import { plannedTimeOf } from './plannedTime.ts'
import { publishDays } from './publications.ts'
import type { Period } from './scheduleState.ts'
import { periodWords } from './shiftWords.ts'

/** Shows a period to the crew, from today on, and tells everybody who works in it. */
export function publishSchedule(call: StaffCall, { from, to }: Period) {
  const { world, venue, user, publish } = call
  const today = businessDay(venue)
  if (to < today) throw new Refusal(409, 'SCHEDULE_PAST_LOCKED')
  const begins = from > today ? from : today
  const { shifts } = plannedTimeOf(venue)
  const skippedPast = shifts.filter(
    ({ day, published }) => from <= day && day < today && !published,
  ).length
  const { id } = publishDays(venue, begins, to, user.firstName)
  if (begins === today) publish('roster.changed')

  const planned = new Set(
    shifts.filter(({ day }) => begins <= day && day <= to).map(({ userId }) => userId),
  )
  const told = colleagues(world, venue).filter(
    (one) => planned.has(one.user.id) && one.user !== user,
  )
  const text = `Nowy grafik: ${periodWords(begins, to)}.`
  for (const one of told) sendMessage(call, one.user.id, { text, action: { kind: 'pub', id } })
  const at = quietUntil(venue)
  const notice = at ? { now: 0, later: told.length, at } : { now: told.length, later: 0, at }
  return { notice, skippedPast }
}
