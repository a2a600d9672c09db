import { crewSeeds, shiftKinds } from '../../../schedule/seed/crew.ts'
import { missing } from '../../../staff/seedAttendance.ts'
import { allPeople, nameOf, type DemoVenue } from '../../../seed/people.ts'

type Skill = 'waiter' | 'bar' | 'courier'

/** First names of those who do this work at a minute of the day. */
export type Crew = (skill: Skill, minute: number) => string[]

/** Where somebody mainly works. */
function venueOf(account: string): string | undefined {
  const person = allPeople.find(({ email }) => email === `${account}@demo.pl`)
  return Object.keys(person?.works ?? {})[0]
}

/** Minutes in which somebody who may come late serves nobody yet, and takes no new guests any more. */
const settlesIn = 30
const leavesSoon = 15

/** Their weeks repeat, so that one of the last seven days had their last shift. */
function hasMissed(account: string, week: string, daysAgo: number): boolean {
  const lastShift = [1, 2, 3, 4, 5, 6, 7].find((days) => shiftKinds[week[7 - days] ?? ''])
  return account === missing && daysAgo === lastShift
}

/**
 * Who had a shift so many days ago. Before the first one begins, owners serve their guests
 * themselves; they deliver nothing.
 */
export function crewOfDay(venue: string, daysAgo: number): Crew {
  const owner = allPeople.find(({ founded }) => founded?.includes(venue as DemoVenue))
  const weekday = (7 - (daysAgo % 7)) % 7
  const shifts = Object.entries(crewSeeds).flatMap(([account, { week, skills }]) => {
    const kind = venue === venueOf(account) ? shiftKinds[week[weekday] ?? ''] : undefined
    if (hasMissed(account, week, daysAgo)) return []
    return kind ? [{ name: nameOf(account), skill: skills[0], ...kind }] : []
  })
  const onShift: Crew = (skill, minute) =>
    shifts
      .filter(({ start, end }) => start + settlesIn <= minute && minute < end - leavesSoon)
      .filter((shift) => shift.skill === skill)
      .map(({ name }) => name)
  return (skill, minute) => {
    const crew = onShift(skill, minute)
    if (crew.length || skill === 'courier') return crew
    const others = onShift('waiter', minute)
    return others.length ? others : [owner?.firstName ?? '']
  }
}
