import { daysBetween } from '../../../src/core/time/days.ts'
import type { DemandRow } from '../../../src/schedule/records.ts'
import { newId, type User, type Venue } from '../../server/world.ts'
import { businessDay, dayLater, weekdayOf } from '../../venue/clock.ts'
import { plannedTimeOf, type PlannedTime, type StoredShift } from '../plannedTime.ts'
import { venueNow } from '../shiftClock.ts'
import { crewSeeds, shiftKinds } from './crew.ts'

/** The demo's people by the name that each signs in with. */
export type People = ReadonlyMap<string, User>

interface Weeks {
  today: string
  monday: string
  /** The last day that everybody can see. */
  publishedTo: string
  /** Up to here somebody has already planned. */
  plannedTo: string
}

function weeksAround(venue: Venue): Weeks {
  const today = businessDay(venue)
  const monday = dayLater(today, -weekdayOf(today))
  const sunday = dayLater(monday, 6)
  // At the end of a week people know the next days, too, and some are still left to be published.
  const soon = dayLater(today, 3)
  const publishedTo = soon > sunday ? soon : sunday
  return { today, monday, publishedTo, plannedTo: dayLater(sunday, 5) }
}

/** As far back as anybody asks for figures, in whole weeks. */
const weeksBehind = 13

function plannedShifts({ today, monday, publishedTo, plannedTo }: Weeks, people: People) {
  const from = dayLater(monday, -7 * weeksBehind)
  const days = Array.from({ length: daysBetween(from, plannedTo) + 1 }, (_, i) => dayLater(from, i))
  return days.flatMap((day) =>
    usualWork(people, today, day).map((work): StoredShift => {
      return { id: newId(), ...work, published: day <= publishedTo }
    }),
  )
}

/** Who of these people works on a day, and from when until when. */
export function usualWork(people: People, today: string, day: string) {
  return Object.entries(crewSeeds).flatMap(([account, { week, skills }]) => {
    const userId = people.get(account)?.id
    const kind = userId && shiftKinds[weekLetter(week, today, day)]
    return kind ? [{ day, skill: skills[0], ...kind, userId }] : []
  })
}

function weekLetter(week: string, today: string, day: string): string {
  return week.at(daysBetween(today, day) % 7) ?? ''
}

/** An evening has three people and a courier, and one more before a free day. */
function usualDemand(): DemandRow[] {
  const evening = { start: 15 * 60, end: 23 * 60 }
  return [0, 1, 2, 3, 4, 5, 6].flatMap((weekday): DemandRow[] => [
    { weekday, skill: 'crew', ...evening, count: weekday === 4 || weekday === 5 ? 4 : 3 },
    { weekday, skill: 'courier', start: 17 * 60, end: 22 * 60, count: 1 },
  ])
}

function publications({ monday, publishedTo }: Weeks, people: People): PlannedTime['publications'] {
  const seenBy = ['waiter', 'kitchen', 'bar'].flatMap((account) => people.get(account)?.id ?? [])
  return Array.from({ length: weeksBehind + 1 }, (_, index) => {
    const fromDay = dayLater(monday, 7 * (index - weeksBehind))
    return {
      id: newId(),
      fromDay,
      toDay: index < weeksBehind ? dayLater(fromDay, 6) : publishedTo,
      publishedAt: `${dayLater(fromDay, -4)}T12:00:00.000Z`,
      publishedByName: people.get('manager')?.firstName,
      acks: seenBy,
    }
  })
}

/** Tonight one more waiter would help. */
function openShift(venue: Venue, { today }: Weeks): StoredShift {
  const { day, min } = venueNow(venue)
  // Somebody can still take it, however late the demo is looked at.
  const soon = day === today ? (Math.floor(min / 60) + 2) * 60 : 0
  const start = Math.min(Math.max(18 * 60, soon), 23 * 60)
  const hours = { start, end: start + 5 * 60 }
  return { id: newId(), day: today, skill: 'waiter', ...hours, userId: null, published: true }
}

/** A courier stays with a sick child tomorrow, and nobody has taken note of it yet. */
function reportAbsence(planned: PlannedTime, day: string, absent: User) {
  const freed = planned.shifts.filter((shift) => shift.day === day && shift.userId === absent.id)
  const { id: userId, firstName: formerName } = absent
  planned.shifts = planned.shifts.map((shift) =>
    freed.includes(shift)
      ? { ...shift, userId: null, formerUserId: userId, formerName, absentUserId: userId }
      : shift,
  )
  planned.marks = [...planned.marks, { userId, day, kind: 'absent', own: false }]
  planned.absences = [
    {
      id: newId(),
      userId,
      fromDay: day,
      toDay: day,
      reason: 'child',
      reportedAt: new Date(Date.now() - 40 * 60_000).toISOString(),
      freedIds: freed.map(({ id }) => id),
    },
  ]
}

/** Two cooks have agreed to swap evenings; somebody who runs the venue has to say yes. */
function askToSwap(
  planned: PlannedTime,
  [from, fromDay]: [User, string],
  [to, toDay]: [User, string],
) {
  const shiftOf = ({ id }: User, day: string) =>
    planned.shifts.find((shift) => shift.userId === id && shift.day === day)
  const [given, wanted] = [shiftOf(from, fromDay), shiftOf(to, toDay)]
  if (!given || !wanted) return
  const createdAt = new Date(Date.now() - 3 * 3_600_000).toISOString()
  planned.offers = [
    {
      id: newId(),
      kind: 'swap',
      status: 'pending',
      shiftId: given.id,
      otherShiftId: wanted.id,
      fromUserId: from.id,
      takerId: to.id,
      asked: [to.id],
      declined: [],
      sentAt: createdAt,
      asOf: [given, wanted],
      codes: {},
      createdAt,
    },
  ]
}

/** A quarter behind, this week for everybody to see, and the next one half planned. */
export function seedSchedule(venue: Venue, people: People) {
  const weeks = weeksAround(venue)
  const planned = plannedTimeOf(venue)
  const { today } = weeks
  planned.shifts = [...plannedShifts(weeks, people), openShift(venue, weeks)]
  planned.publications = publications(weeks, people)
  planned.shown = planned.shifts.filter(({ published }) => published)
  planned.demand = usualDemand()

  const [courier, cook, otherCook] = ['courier', 'cook', 'kitchen'].map((one) => people.get(one))
  if (courier) reportAbsence(planned, dayLater(today, 1), courier)
  if (cook && otherCook) {
    askToSwap(planned, [cook, dayLater(today, 3)], [otherCook, dayLater(today, 2)])
  }
  // Kasia has a shift on a day on which she can't come: whoever plans is told.
  const wishes = [
    ['waiter', 'off', 5],
    ['two', 'want', 8],
  ] as const
  planned.marks = [
    ...planned.marks,
    ...wishes.flatMap(([account, kind, days]) => {
      const userId = people.get(account)?.id
      return userId ? [{ userId, day: dayLater(today, days), kind, own: true }] : []
    }),
  ]
}
