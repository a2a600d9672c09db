import type { AbsenceReport, SchedulePerson, Shift, SubstituteCandidate } from '../records'

/** So many are asked unless somebody chooses otherwise. */
const askedAtFirst = 3

/** Those whom the shift costs nothing extra, in the server's order. */
export function firstAsked(candidates: readonly SubstituteCandidate[]): string[] {
  return candidates
    .filter(
      ({ overtimeMinutes, extraMinutes, overDeclaredMinutes }) =>
        !overtimeMinutes && !extraMinutes && !overDeclaredMinutes,
    )
    .slice(0, askedAtFirst)
    .map(({ userId }) => userId)
}

/** Whose shift it was, and whether it is free because that person reported an absence. */
export function formerPerson(
  { day, absentUserId, formerUserId, formerName }: Shift,
  people: readonly SchedulePerson[],
  absences: readonly AbsenceReport[] = [],
): { name: string; isAbsent: boolean } | null {
  const id = absentUserId ?? formerUserId
  const name = people.find(({ userId }) => userId === id)?.name ?? formerName
  if (!name) return null
  const isAbsent = absences.some(
    ({ userId, fromDay, toDay }) => userId === absentUserId && fromDay <= day && day <= toDay,
  )
  return { name, isAbsent }
}
