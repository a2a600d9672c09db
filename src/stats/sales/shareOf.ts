/** How much of a whole this is, in whole percent. */
export function shareOf(part: number, whole: number): number {
  return whole > 0 ? Math.round((100 * part) / whole) : 0
}
