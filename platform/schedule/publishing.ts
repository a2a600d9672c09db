/*
 * Publishes a period and works out whom to tell by comparing each person's hours before and after.
 * The old `shown` list is read first, publishDays then replaces it, and the messages carry the id
 * of the new publication.
 */
import { quietUntil } from '../messages/quietHours.ts'
import { sendMessage } from '../messages/unread.ts'
import { Refusal, type StaffCall } from '../server/endpoint.ts'
import { colleagues } from '../staff/crew.ts'
import { businessDay } from '../venue/clock.ts'
import { messageText } from './messageTexts.ts'
import { plannedTimeOf, type StoredShift } from './plannedTime.ts'
import { publishDays } from './publications.ts'
import type { Period } from './scheduleState.ts'
import { periodWords } from './shiftWords.ts'

/** Who works when, in a form that can be compared. */
function hoursByPerson(shifts: readonly StoredShift[], from: string, to: string) {
  const hours = new Map<string, string>()
  const meant = shifts.filter(({ day }) => from <= day && day <= to)
  const words = ({ day, start, end, skill }: StoredShift) => `${day} ${start} ${end} ${skill};`
  // Sorting makes the text independent of the order of the list, which publishDays changes in
  // `shown`.
  for (const shift of meant.toSorted((a, b) => words(a).localeCompare(words(b)))) {
    if (shift.userId) hours.set(shift.userId, (hours.get(shift.userId) ?? '') + words(shift))
  }
  return hours
}

/**
 * Shows a period to the crew, from today on, and tells those for whom it brings something new: a
 * plan is published again after each correction.
 */
export function publishSchedule(call: StaffCall, { from, to }: Period) {
  const { world, venue, user, publish } = call
  const today = businessDay(venue)
  if (to < today) throw new Refusal(409, 'SCHEDULE_PAST_LOCKED')
  const begins = from > today ? from : today
  // Has to be read before publishDays, which swaps in a new `shown`; read later, nobody's hours
  // would differ.
  const { shifts, shown } = plannedTimeOf(venue)
  const skippedPast = shifts.filter(
    ({ day, published }) => from <= day && day < today && !published,
  ).length
  const { id } = publishDays(venue, begins, to, user.firstName)
  if (begins === today) publish('roster.changed')

  const before = hoursByPerson(shown, begins, to)
  const now = hoursByPerson(shifts, begins, to)
  // Somebody without hours on either side compares undefined with undefined and is not told.
  // Somebody who lost all their shifts is, and reads 'changed'.
  const told = colleagues(world, venue).filter(
    (one) => one.user !== user && now.get(one.user.id) !== before.get(one.user.id),
  )
  const days = periodWords(begins, to)
  for (const one of told) {
    const text = messageText(before.has(one.user.id) ? 'changed' : 'published', { days })
    sendMessage(call, one.user.id, { text, action: { kind: 'pub', id } })
  }
  // When this gives a time, the notice counts everybody told as reached later, otherwise as
  // reached now.
  const at = quietUntil(venue)
  const notice = at ? { now: 0, later: told.length, at } : { now: told.length, later: 0, at }
  return { notice, skippedPast }
}
