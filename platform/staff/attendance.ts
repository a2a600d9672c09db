import { shiftsOn } from '../schedule/plannedTime.ts'
import { hasBegun, momentOf, venueNow } from '../schedule/shiftClock.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { businessDay } from '../venue/clock.ts'
import { workingDayOf } from '../venue/workingDay.ts'

/** At four in the morning, in minutes of the evening before. */
const dayTurns = 28 * 60

/** Who set a time right, and when. */
export interface Correction {
  byName: string
  at: string
  /** Set by an owner: managers leave it as it is. */
  byOwner: boolean
}

/** One person's real working time on one business day. */
export interface WorkRecord {
  userId: string
  day: string
  inAt: string
  /** Missing while the person is at work. */
  outAt?: string
  /** "venue": since the doors opened, "plan": since the shift was to begin. Nobody said otherwise. */
  inSource: 'plan' | 'venue' | 'clock' | 'auto'
  /** "plan": left when the shift was to end. */
  outSource?: 'plan' | 'clock' | 'auto'
  /** Who marked it, unless the person did. */
  inBy?: string
  outBy?: string
  inAdjusted?: Correction
  outAdjusted?: Correction
  /** Between two shifts of the day, which nobody is paid for. */
  away?: readonly { from: string; to: string }[]
  /** Nobody wakes or writes to a person on a break. */
  onBreak: boolean
}

interface Attendance {
  /** The business day that the book is open at. */
  day: string
  records: WorkRecord[]
  /** By business day. */
  approvals: Map<string, { byName: string; at: string }>
}

type PresenceStatus = 'present' | 'break' | 'away'

const bookOf = stateOf((_venue: Venue): Attendance => ({
  day: '',
  records: [],
  approvals: new Map(),
}))

/** The one store of real working time. Its records are replaced, never changed. */
export function attendanceOf(venue: Venue): Attendance {
  const book = bookOf(venue)
  const today = businessDay(venue)
  if (book.day !== today) {
    book.day = today
    book.records = book.records.flatMap((record) =>
      record.outAt || record.day >= today ? [record] : turnedDay(venue, record, today),
    )
  }
  return book
}

/** When somebody leaves who doesn't say so: as planned, else when the venue closes. */
function usualEnd(venue: Venue, { userId, day }: WorkRecord): Date {
  const shift = shiftsOn(venue, userId, day).at(-1)
  const { closedAt } = workingDayOf(venue)
  const hasClosed = closedAt && businessDay(venue, closedAt) === day
  return !shift && hasClosed ? closedAt : momentOf(venue, day, shift?.end ?? dayTurns)
}

/** What nobody has ended is over. While nobody closes the venue, its crew stays on. */
function turnedDay(venue: Venue, record: WorkRecord, today: string): WorkRecord[] {
  const { userId, inAt } = record
  const planned = usualEnd(venue, record).toISOString()
  const outAt = planned > inAt ? planned : inAt
  const ended: WorkRecord = { ...record, outAt, outSource: 'plan', onBreak: false }
  if (!workingDayOf(venue).open) return [ended]
  const now = new Date().toISOString()
  return [ended, { userId, day: today, inAt: now, inSource: 'venue', onBreak: false }]
}

/** The record of somebody who is at work now, maybe since before midnight. */
export function runningWork(venue: Venue, userId: string): WorkRecord | undefined {
  return attendanceOf(venue).records.find((one) => one.userId === userId && !one.outAt)
}

export function presenceOf(venue: Venue, userId: string): PresenceStatus {
  const work = runningWork(venue, userId)
  if (!work) return 'away'
  return work.onBreak ? 'break' : 'present'
}

/** Has begun their own working time, and isn't only counted as here since the doors opened. */
export function isClockedIn(venue: Venue, userId: string): boolean {
  return runningWork(venue, userId)?.inSource === 'clock'
}

/** Puts a record in the place of the person's one of that day. */
export function keepRecord(venue: Venue, record: WorkRecord) {
  const attendance = attendanceOf(venue)
  const others = attendance.records.filter(
    ({ userId, day }) => userId !== record.userId || day !== record.day,
  )
  attendance.records = [...others, record]
}

/** Whoever is back sooner (ms) was marked as gone by mistake. */
const shortestAbsence = 10 * 60_000

/** Somebody is here, maybe for their second shift today. */
export function arrive(venue: Venue, userId: string, arrival: Partial<WorkRecord> = {}) {
  if (runningWork(venue, userId)) return
  const day = businessDay(venue)
  const before = attendanceOf(venue).records.find((one) => one.userId === userId && one.day === day)
  const inAt = new Date().toISOString()
  const begun = before ?? { userId, day, inAt, inSource: 'clock', onBreak: false, ...arrival }
  const { outAt: from = inAt, away = [] } = begun
  const wasAway = Date.parse(inAt) - Date.parse(from) >= shortestAbsence
  keepRecord(venue, {
    ...begun,
    away: wasAway ? [...away, { from, to: inAt }] : away,
    outAt: undefined,
    outSource: undefined,
    outBy: undefined,
  })
}

/** The person says so, or somebody for them. */
export function clockIn(venue: Venue, userId: string) {
  arrive(venue, userId)
  const work = runningWork(venue, userId)
  if (work) keepRecord(venue, { ...work, inSource: 'clock' })
}

/** Ends somebody's work, if they are at work at all. */
export function leave(venue: Venue, userId: string, departure: Partial<WorkRecord> = {}) {
  const work = runningWork(venue, userId)
  if (!work) return
  const outAt = new Date().toISOString()
  keepRecord(venue, { ...work, outAt, outSource: 'clock', onBreak: false, ...departure })
}

/**
 * Somebody is away today. Until their shift begins, only the opened doors count them as here: then
 * they never came. Else they go home now.
 */
export function stayAway(venue: Venue, userId: string) {
  const work = runningWork(venue, userId)
  if (!work) return
  const now = venueNow(venue)
  const hasCome =
    work.inSource === 'clock' || shiftsOn(venue, userId, work.day).some((one) => hasBegun(one, now))
  if (hasCome) return leave(venue, userId)
  const attendance = attendanceOf(venue)
  attendance.records = attendance.records.filter((one) => one !== work)
}
