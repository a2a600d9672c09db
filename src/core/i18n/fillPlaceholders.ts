/**
 * Puts texts into a label's places of one letter, `%n`, wherever they stand. A letter without a text
 * leaves its place as it is, and what was put in is not looked through again.
 */
export function fillPlaceholders(
  label: string | undefined,
  texts: Record<string, string | null | undefined>,
): string {
  return (label ?? '').replace(/%([a-z])/g, (place, letter: string) => texts[letter] ?? place)
}
