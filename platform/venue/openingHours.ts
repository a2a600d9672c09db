import { staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { venueTime, venueWeekday } from './clock.ts'

/** A closing time at or before the opening time is on the next day. */
export interface OpeningInterval {
  /** 0 is Monday. */
  dayOfWeek: number
  opensAt: string
  closesAt: string
}

export interface HoursStatus {
  status: 'open' | 'reserved' | 'closed'
  until?: string
  nextOpen?: string
  weekday: number
}

interface OpeningHours {
  weekly: OpeningInterval[]
  /** Stands in for the clock when a closed evening is to be tried at noon. */
  forcedStatus?: HoursStatus['status']
}

export const openingHoursOf = stateOf((_venue: Venue): OpeningHours => ({
  weekly: [0, 1, 2, 3, 4, 5, 6].map((dayOfWeek) => ({
    dayOfWeek,
    opensAt: '10:00',
    closesAt: dayOfWeek === 4 || dayOfWeek === 5 ? '01:00' : '23:00',
  })),
}))

/** Whether the venue is open by its plan alone, whatever anybody has decided for today. */
export function hoursStatus(venue: Venue): HoursStatus {
  const { weekly, forcedStatus } = openingHoursOf(venue)
  const weekday = venueWeekday(venue)
  const time = venueTime(venue)
  const today = weekly.filter(({ dayOfWeek }) => dayOfWeek === weekday)
  const running = intervalAt(venue)

  const status = forcedStatus ?? (running ? 'open' : 'closed')
  if (status === 'open') return { status, until: (running ?? today[0])?.closesAt, weekday }
  const next =
    today.find(({ opensAt }) => opensAt > time) ??
    weekly.find(({ dayOfWeek }) => dayOfWeek === (weekday + 1) % 7)
  return { status, nextOpen: next?.opensAt, weekday }
}

/** Whether guests can be expected at this moment. */
export function isOpenAt(venue: Venue, moment: Date): boolean {
  return intervalAt(venue, moment) !== undefined
}

function intervalAt(venue: Venue, moment = new Date()): OpeningInterval | undefined {
  const weekday = venueWeekday(venue, moment)
  const time = venueTime(venue, moment)
  return openingHoursOf(venue).weekly.find((interval) => {
    const { dayOfWeek, opensAt, closesAt } = interval
    if (dayOfWeek === weekday && time >= opensAt) return isOvernight(interval) || time < closesAt
    return dayOfWeek === (weekday + 6) % 7 && isOvernight(interval) && time < closesAt
  })
}

function isOvernight({ opensAt, closesAt }: OpeningInterval): boolean {
  return closesAt <= opensAt
}

export const openingHoursEndpoints: Endpoint[] = [
  staff('GET', '/venue/hours/status', ({ venue }) => hoursStatus(venue)),
]
