/*
 * Brings the venue into situations that otherwise need time or other people: an unpublished day, a
 * late colleague, an absence, a call to wake up. The first two change stored schedule, posts or
 * attendance and then publish events so that open pages read them again. The absence goes through
 * reportAbsence, and the wake-up sends an event without storing anything here.
 */
import { sim, type Simulation } from '../server/simulation.ts'
import { newId } from '../server/world.ts'
import { personAt } from '../account/people.ts'
import { reportAbsence } from '../schedule/absences.ts'
import { publishDays, withdrawPublication } from '../schedule/publications.ts'
import { plannedTimeOf, shiftsOn } from '../schedule/plannedTime.ts'
import { minutesSince, venueNow } from '../schedule/shiftClock.ts'
import { businessDay, dayLater } from '../venue/clock.ts'
import { attendanceOf } from './attendance.ts'
import { plannable } from './crew.ts'
import { postsOf, todayPosts } from './posts.ts'
import { presentMembers, workOf } from './roster.ts'

export const staffSimulations: Simulation[] = [
  /** Today's schedule was never published, or is now. */
  sim<{ on?: boolean }>('/schedule-gap', ({ venue, body: { on = true }, publish }) => {
    const today = businessDay(venue)
    // Without a body `on` is true and the publication is withdrawn; sending false publishes today
    // alone.
    if (on) withdrawPublication(venue, today)
    else publishDays(venue, today, today)
    publish('schedule.changed')
    publish('roster.changed')
  }),

  /** Somebody's shift began ten minutes ago, and they aren't here. */
  sim<{ email?: string }>('/late', ({ world, venue, body, publish }) => {
    const { id } = personAt(world, body.email ?? 'waiter@demo.pl')
    const today = businessDay(venue)
    // At minute 605 of the day the shift began at 595. In the first ten minutes it is held at 0,
    // so that it doesn't fall into the day before.
    const start = Math.max(0, minutesSince(today, venueNow(venue)) - 10)
    // The hours are replaced as a whole, so an end set earlier for today is dropped. Posts and
    // role stay.
    postsOf(venue).set(id, { ...todayPosts(venue, id), hours: { start } })
    const skill = plannable(world, venue).find((one) => one.id === id)?.membership.employment
      .skills[0]
    // Somebody already planned today keeps their shifts, and the hours above are enough. Otherwise
    // an eight-hour shift is added, provided that they have a skill to plan them for.
    if (skill && !shiftsOn(venue, id, today).length) {
      const hours = { start, end: start + 8 * 60 }
      const shift = { id: newId(), day: today, skill, ...hours, userId: id, published: true }
      const planned = plannedTimeOf(venue)
      planned.shifts = [...planned.shifts, shift]
      // The same shift goes into both lists, as it is already published.
      planned.shown = [...planned.shown, shift]
    }
    const attendance = attendanceOf(venue)
    // Today's records have to go, or somebody who has already been here would not count as
    // missing. Other days and other people keep theirs.
    attendance.records = attendance.records.filter(
      ({ userId, day }) => userId !== id || day !== today,
    )
    publish('roster.changed')
    publish('presence.changed')
  }),

  /** Somebody can't come tomorrow, and says so. */
  sim<{ email?: string; reason?: string }>('/absence', ({ world, venue, body, publish }) => {
    const user = personAt(world, body.email ?? 'waiter@demo.pl')
    const { reason = 'sick' } = body
    const from = dayLater(businessDay(venue), 1)
    reportAbsence({ world, venue, user, publish }, { from, reason })
  }),

  /** A tablet is to be lit up for one role, or for everybody. */
  sim<{ to?: string; kind?: string }>('/wake', ({ world, venue, body, publish }) => {
    // `to` picks the people and isn't sent. What remains in the body is spread last below, so a
    // sent kind replaces "call".
    const { to, ...alert } = body
    const people = presentMembers(world, venue).filter((one) => !to || workOf(one) === to)
    publish('staff.wake', {
      userIds: people.map(({ userId }) => userId),
      alert: { key: newId(), kind: 'call', table: '4', at: new Date().toISOString(), ...alert },
    })
  }),
]
