import { crewSeeds, shiftKinds } from '../../../schedule/seed/crew.ts'
import { allPeople, nameOf, type DemoVenue } from '../../../seed/people.ts'

type Skill = 'waiter' | 'bar' | 'courier'

/** First names of those who do this work at a minute of the day. */
export type Crew = (skill: Skill, minute: number) => string[]

/** Where somebody mainly works. */
function venueOf(account: string): string | undefined {
  const person = allPeople.find(({ email }) => email === `${account}@demo.pl`)
  return Object.keys(person?.works ?? {})[0]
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
    return kind ? [{ name: nameOf(account), skill: skills[0], ...kind }] : []
  })
  const onShift: Crew = (skill, minute) =>
    shifts
      .filter((shift) => shift.skill === skill && shift.start <= minute && minute < shift.end)
      .map(({ name }) => name)
  return (skill, minute) => {
    const crew = onShift(skill, minute)
    if (crew.length || skill === 'courier') return crew
    const others = onShift('waiter', minute)
    return others.length ? others : [owner?.firstName ?? '']
  }
}
