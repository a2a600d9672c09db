import { isAlike } from '@/core/keepUnchanged'

/**
 * What two people have ticked in the same list: what only one of them ticked, unticked or changed
 * holds for both. Of what both have changed, mine does.
 */
export function joinChoices<Choice>(
  before: readonly Choice[],
  mine: readonly Choice[],
  theirs: readonly Choice[],
  idOf: (choice: Choice) => unknown,
): Choice[] {
  const within = (list: readonly Choice[], choice: Choice) =>
    list.find((one) => idOf(one) === idOf(choice))
  const isMine = (choice: Choice) => !isAlike(within(before, choice), within(mine, choice))
  const kept = theirs.flatMap((choice) => (isMine(choice) ? (within(mine, choice) ?? []) : choice))
  return [...kept, ...mine.filter((choice) => isMine(choice) && !within(theirs, choice))]
}
