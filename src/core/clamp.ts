/** The number itself, or the end of the range that it lies beyond. */
export function clamp(value: number, lowest: number, highest = Infinity): number {
  return Math.max(lowest, Math.min(value, highest))
}
