import { monthRangeOf } from '../../../src/core/time/days.ts'
import type { MySchedule } from '../../../src/me/records.ts'
import type { StaffCall } from '../../server/endpoint.ts'
import { termsOn } from '../../staff/employment.ts'
import { businessDay } from '../../venue/clock.ts'
import { periodWork } from '../hours.ts'
import { fullTime, labourFigures } from '../labour.ts'

/** How long the person has worked this month, and how long it should be by its end. */
export function monthSoFar({ venue, user, workplace }: StaffCall): MySchedule['month'] {
  const today = businessDay(venue)
  const month = monthRangeOf(today)
  const { spans } = periodWork(venue, user.id, month)
  const terms = termsOn(workplace.employment, month.to)
  const { minutes, targetMinutes } = labourFigures(spans, terms, fullTime(month.from, month.to))
  return { minutes, targetMinutes }
}
