import { sameEditValue } from './editValue'

/**
 * Joins what two people changed in the same form since it was loaded. What only one of them changed
 * is taken from them; a field that both changed differently keeps mine and is named as a conflict.
 *
 * Of the fields in one group of `together`, such as a kind and what is chosen by it, one person's
 * would mean nothing beside the other's: there a conflict is about the whole group.
 */
export function mergeEdits<Form extends object>(
  base: Form,
  mine: Form,
  theirs: Form,
  together: readonly (readonly (keyof Form)[])[] = [],
): { merged: Form; conflicts: (keyof Form)[] } {
  const differing = (one: Form, other: Form) => (key: keyof Form) =>
    !sameEditValue(one[key], other[key])
  const isMine = differing(mine, base)
  const isTheirs = differing(theirs, base)
  const isOpen = differing(mine, theirs)

  const keys = [...new Set([base, mine, theirs].flatMap(Object.keys))] as (keyof Form)[]
  const conflicts = new Set(keys.filter((key) => isMine(key) && isTheirs(key) && isOpen(key)))
  // A group in conflict may share a field with one that was looked at before, which then is, too: after
  // as many rounds as there are groups, none is left out.
  for (const group of together.flatMap(() => together)) {
    const isShared = group.some(isMine) && group.some(isTheirs)
    if (!isShared && !group.some((key) => conflicts.has(key))) continue
    for (const key of group.filter(isOpen)) conflicts.add(key)
  }

  const merged = { ...mine }
  for (const key of keys) {
    if (isTheirs(key) && !isMine(key) && !conflicts.has(key)) merged[key] = theirs[key]
  }
  return { merged, conflicts: [...conflicts] }
}
