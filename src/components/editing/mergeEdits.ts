import { sameEditValue } from './editValue'

/**
 * Joins what two people changed in the same form since it was loaded. What only one of them changed
 * is taken from them; a field that both changed differently keeps mine and is named as a conflict.
 */
export function mergeEdits<Form extends object>(
  base: Form,
  mine: Form,
  theirs: Form,
): { merged: Form; conflicts: (keyof Form)[] } {
  const merged = { ...mine }
  const conflicts: (keyof Form)[] = []
  const keys = new Set([base, mine, theirs].flatMap(Object.keys)) as Set<keyof Form>
  for (const key of keys) {
    if (sameEditValue(theirs[key], base[key])) continue
    if (sameEditValue(mine[key], base[key])) merged[key] = theirs[key]
    else if (!sameEditValue(mine[key], theirs[key])) conflicts.push(key)
  }
  return { merged, conflicts }
}
