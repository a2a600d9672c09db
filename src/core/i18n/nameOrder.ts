/** As people look names up: Ł stands after L, and table 10 after table 9. */
export const { compare: compareNames } = new Intl.Collator('pl', { numeric: true })

export function byName(one: { name: string }, other: { name: string }): number {
  return compareNames(one.name, other.name)
}
