import { crewSeeds, shiftKinds } from '../../../schedule/seed/crew.ts'
import { daysBetween } from '../../../schedule/shiftClock.ts'
import { demoPeople, nameOf, type DemoVenue } from '../../../seed/people.ts'

/** Whoever is there when nobody else has a shift. */
function ownerOf(venue: string): string {
  const owner = demoPeople.find(({ founded }) => founded?.includes(venue as DemoVenue))
  return owner?.firstName ?? ''
}

/** First names of those with this main work who had a shift at that minute of the day. */
export function crewAt(
  skill: 'waiter' | 'bar' | 'courier',
  { today, day, minute }: { today: string; day: string; minute: number },
): string[] {
  return Object.entries(crewSeeds).flatMap(([account, { week, skills }]) => {
    const distance = daysBetween(today, day) % 7
    const shift = shiftKinds[week[(distance + 7) % 7] ?? '']
    const isThere = shift && shift.start <= minute && minute < shift.end
    return isThere && (shift.skill ?? skills[0]) === skill ? [nameOf(account)] : []
  })
}

/** Who serves a party that comes then. The smaller venues are run by their owner. */
export function serversAt(
  venue: string,
  skill: 'waiter' | 'bar',
  moment: { today: string; day: string; minute: number },
): string[] {
  const crew = venue === 'Demo' ? crewAt(skill, moment) : []
  const others = venue === 'Demo' && !crew.length ? crewAt('waiter', moment) : crew
  return others.length ? others : [ownerOf(venue)]
}
