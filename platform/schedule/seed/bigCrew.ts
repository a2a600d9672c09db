/*
 * Fills a venue with generated people for trying out a large crew. Everything is derived from the
 * running index, so roles, pay, hours and free days come out the same for the same count; only the
 * ids and the dates differ.
 */
import { monthRangeOf } from '../../../src/core/time/days.ts'
import { newId, newMembership, type User, type Venue, type World } from '../../server/world.ts'
import { arrive } from '../../staff/attendance.ts'
import { newEmployment } from '../../staff/employment.ts'
import { businessDay, dayLater } from '../../venue/clock.ts'
import { plannedTimeOf, type StoredShift } from '../plannedTime.ts'
import { daysOf } from '../scheduleState.ts'
import { hasBegun, venueNow } from '../shiftClock.ts'
import { demoPassword } from '../../seed/people.ts'

/**
 * Repeats set the proportions: of five people two are waiters, two work in the kitchen and one at
 * the bar.
 */
const roles = ['waiter', 'kitchen', 'waiter', 'bar', 'kitchen'] as const
const surnames = ['Nowak', 'Wiśniewska', 'Kamiński', 'Szymańska-Dąbrowska']
const workDays = 5

/**
 * More people who work in the venue, each with a published shift on five days of seven, in this month
 * and in the next one.
 */
export function hireMany(world: World, venue: Venue, count: number) {
  const { from, to } = monthRangeOf(businessDay(venue))
  // The day after the end of this month lies in the next one, whose last day closes the range.
  const days = daysOf({ from, to: monthRangeOf(dayLater(to, 1)).to })
  for (let index = 0; index < count; index++) {
    const role = roles[index % roles.length] ?? 'waiter'
    // Rates run from 32 to 40 and then start again.
    const employment = newEmployment(role, { hourlyRate: 32 + (index % 9) })
    const person: User = {
      id: newId(),
      email: `crew${index + 1}@demo.pl`,
      password: demoPassword,
      firstName: `${index + 1}. ${surnames[index % surnames.length]}`,
      phone: null,
      gender: null,
      language: 'pl',
      isPlatformAdmin: false,
      isSupportConsultant: false,
      memberships: [{ ...newMembership(venue, role), employment }],
    }
    // Shifts start at 9:00, 12:00 or 15:00 and last eight hours, so the latest ends at 23:00,
    // before midnight.
    const start = (9 + (index % 3) * 3) * 60
    // The index shifts the free days: person 0 is off on the sixth and seventh day of the range,
    // person 1 on the fifth and sixth, so they are not all away together.
    const shifts = days
      .filter((_, day) => (day + index) % 7 < workDays)
      .map((day): StoredShift => {
        const hours = { start, end: start + 8 * 60 }
        return { id: newId(), day, skill: role, ...hours, userId: person.id, published: true }
      })
    const planned = plannedTimeOf(venue)
    planned.shifts = [...planned.shifts, ...shifts]
    world.users.push(person)
    // All of them are on time: nobody has to be asked where they are.
    const now = venueNow(venue)
    // Only a shift of today that has already begun needs an arrival; this comes after the person
    // and their shifts are stored.
    if (shifts.some((shift) => shift.day === now.day && hasBegun(shift, now))) {
      arrive(venue, person.id, { inSource: 'plan' })
    }
  }
}
