import { crewSeeds, shiftKinds } from '../../../schedule/seed/crew.ts'
import { demoPeople, nameOf, type DemoVenue } from '../../../seed/people.ts'

type Skill = 'waiter' | 'bar' | 'courier'

/** First names of those who do this work at a minute of the day. */
export type Crew = (skill: Skill, minute: number) => string[]

const firstVenue: DemoVenue = 'Demo'

/**
 * Who had a shift so many days ago. Before the first one begins, and in the smaller venues, owners
 * serve their guests themselves; they deliver nothing.
 */
export function crewOfDay(venue: string, daysAgo: number): Crew {
  const owner = demoPeople.find(({ founded }) => founded?.includes(venue as DemoVenue))
  const weekday = (7 - (daysAgo % 7)) % 7
  const shifts = Object.entries(crewSeeds).flatMap(([account, { week, skills }]) => {
    const kind = venue === firstVenue ? shiftKinds[week[weekday] ?? ''] : undefined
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
