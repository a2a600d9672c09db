import { plannedTimeOf, type StoredMark, type StoredShift } from '../schedule/plannedTime.ts'
import { usualWork, type People } from '../schedule/seed/seedSchedule.ts'
import { momentOf } from '../schedule/shiftClock.ts'
import type { User, Venue } from '../server/world.ts'
import { businessDay, dayLater } from '../venue/clock.ts'
import { workingDayOf } from '../venue/workingDay.ts'
import { attendanceOf, type WorkRecord } from './attendance.ts'

function minutesLater(moment: string, minutes: number): string {
  return new Date(Date.parse(moment) + minutes * 60_000).toISOString()
}

type Work = Pick<StoredShift, 'userId' | 'day' | 'start' | 'end'>

/** When each day of this work began. */
function midnightsOf(venue: Venue, work: readonly Work[]): (day: string) => string {
  const midnights = new Map(work.map(({ day }) => [day, '']))
  // On the night when the clocks change, shifts are counted back from noon.
  for (const day of midnights.keys()) {
    midnights.set(day, minutesLater(momentOf(venue, day, 12 * 60).toISOString(), -12 * 60))
  }
  return (day) => midnights.get(day) ?? ''
}

/** Who didn't come to their last shift. */
export const missing = 'rider'

/** Nearly what was planned: a few minutes more or less, and now and then a tram that didn't come. */
function workedShift(midnight: string, { userId, day, start, end }: Work, index: number) {
  const late = index % 23 ? 0 : 8 + (index % 11)
  return {
    userId: userId ?? '',
    day,
    inAt: minutesLater(midnight, start - 4 + (index % 7) + late),
    outAt: minutesLater(midnight, end - 3 + (index % 9)),
    inSource: 'clock',
    outSource: 'clock',
    onBreak: false,
  } satisfies WorkRecord
}

const daysBehind = 90

/** Who was away in the last weeks, how many days ago that ended, and how long it took. */
const awaySpells = [
  ['cook', 'sick', 9, 3],
  ['supply', 'leave', 24, 5],
  ['kitchen', 'leave', 48, 7],
] as const

/** Nobody worked on these days, and nobody was planned for them in the end. */
function seedAbsences(venue: Venue, people: People) {
  const planned = plannedTimeOf(venue)
  const today = businessDay(venue)
  const marks = awaySpells.flatMap(([account, kind, ended, days]): StoredMark[] => {
    const userId = people.get(account)?.id
    if (!userId) return []
    return Array.from({ length: days }, (_, index) => {
      return { userId, day: dayLater(today, index - ended - days + 1), kind, own: false }
    })
  })
  const isAway = ({ userId, day }: StoredShift) =>
    marks.some((mark) => mark.userId === userId && mark.day === day)
  planned.marks = [...planned.marks, ...marks]
  planned.shifts = planned.shifts.filter((shift) => !isAway(shift))
}

/**
 * The days behind: somebody came late, somebody's evening was set right, and somebody didn't come
 * at all.
 */
export function seedPastWork(venue: Venue, people: People) {
  seedAbsences(venue, people)
  const planned = plannedTimeOf(venue)
  const past = planned.shifts.filter(({ day }) => day < businessDay(venue))
  const lastShiftOf = (account: string) =>
    past.findLast(({ userId }) => userId === people.get(account)?.id)
  const [late, corrected, missed] = ['two', 'bar', missing].map(lastShiftOf)
  if (missed?.userId) {
    const { userId, day } = missed
    planned.marks = [...planned.marks, { userId, day, kind: 'absent', own: false }]
  }

  const midnightOf = midnightsOf(venue, past)
  const records = past
    .filter((shift) => shift !== missed)
    .map((shift, index): WorkRecord => {
      const record = workedShift(midnightOf(shift.day), shift, index)
      if (shift === late) return { ...record, inAt: minutesLater(record.inAt, 25) }
      if (shift !== corrected) return record
      const byName = people.get('manager')?.firstName ?? ''
      const outAt = minutesLater(record.outAt, 40)
      return {
        ...record,
        outAt,
        outAdjusted: { byName, at: minutesLater(outAt, 30), byOwner: false },
      }
    })
  attendanceOf(venue).records = records
}

/** The same days where nobody plans: people only say when they come and go. */
export function seedUnplannedWork(venue: Venue, people: People) {
  const today = businessDay(venue)
  const work = Array.from({ length: daysBehind }, (_, index) =>
    usualWork(people, today, dayLater(today, index - daysBehind)),
  ).flat()
  const midnightOf = midnightsOf(venue, work)
  attendanceOf(venue).records = work.map((one, index) =>
    workedShift(midnightOf(one.day), one, index),
  )
}

/** These people have been here since the doors opened, or since their shift began. */
export function seedPresence(venue: Venue, crew: readonly User[]) {
  const day = businessDay(venue)
  const openedAt = workingDayOf(venue).openedAt.getTime()
  const [firstShift] = plannedTimeOf(venue).shifts.filter((shift) => shift.day === day)
  // Whoever looks at the demo late in the evening finds nobody who came late.
  const begun = firstShift ? momentOf(venue, day, firstShift.start).getTime() : openedAt
  const inAt = new Date(Math.min(openedAt, begun)).toISOString()
  const arrivals = crew.map(({ id: userId }): WorkRecord => {
    return { userId, day, inAt, inSource: 'venue', onBreak: false }
  })
  attendanceOf(venue).records = [...attendanceOf(venue).records, ...arrivals]
}
