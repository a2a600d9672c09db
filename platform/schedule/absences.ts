/*
 * Records that somebody is away for a span of days. The input is checked first; then their shifts
 * are freed, open questions about those shifts are withdrawn, the days are marked, and the report
 * is stored before managers are told. The ids of the freed shifts link these steps.
 */
import { daysBetween, isDay } from '../../src/core/time/days.ts'
import { absenceReasons } from '../../src/schedule/records.ts'
import { Refusal } from '../server/endpoint.ts'
import { choiceOf } from '../server/inputs.ts'
import { newId } from '../server/world.ts'
import { businessDay, dayLater } from '../venue/clock.ts'
import { settleQuestions } from './answering.ts'
import type { Author } from './asking.ts'
import { markDay } from './marks.ts'
import { messageText } from './messageTexts.ts'
import { plannedTimeOf } from './plannedTime.ts'
import { freeShifts } from './shifts.ts'
import { periodWords } from './shiftWords.ts'
import { scheduleChanged, tellManagers } from './telling.ts'

const longest = 31

interface AbsenceInput {
  from?: string
  to?: string
  reason?: string
}

/** Somebody can't come: their shifts of these days go to others, and a manager hears of it. */
export function reportAbsence(call: Author, { from = '', to = from, reason: why }: AbsenceInput) {
  const { venue, user } = call
  const reason = choiceOf(why, absenceReasons)
  // The days are tested before daysBetween runs, so it never gets a text that isn't a day. Without
  // an end, the absence is a single day.
  const isPeriod = isDay(from) && isDay(to) && from <= to && daysBetween(from, to) < longest
  // Whoever fell ill the day before yesterday may still say so.
  if (!isPeriod || from < dayLater(businessDay(venue), -2)) {
    throw new Refusal(400, 'SCHEDULE_BAD_RANGE')
  }
  const isMeant = ({ day }: { day: string }) => from <= day && day <= to
  const freedIds = freeShifts(venue, user, { isMeant, absent: true })
  for (const id of freedIds) settleQuestions(call, id)
  const kind = reason === 'sick' ? 'sick' : 'absent'
  // Both ends are included, and days without a shift are marked too.
  for (let day = from; day <= to; day = dayLater(day, 1)) markDay(venue, user, { day, kind })

  const planned = plannedTimeOf(venue)
  const reportedAt = new Date().toISOString()
  const report = { id: newId(), userId: user.id, fromDay: from, toDay: to, reason, reportedAt }
  // The freed ids are kept with the report, so it stays known which shifts this absence gave up.
  planned.absences = [...planned.absences, { ...report, freedIds }]
  const text = messageText(reason, { days: periodWords(from, to) })
  tellManagers(call, { text, action: { kind: 'absence', id: report.id } }, user.id)
  scheduleChanged(call, { asOf: planned.shifts.filter(({ id }) => freedIds.includes(id)) })
}
