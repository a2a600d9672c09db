/** How bad it is that so many of a hundred guests with a booking didn't come. */
export function noShowColour(percent: number): 'success' | 'warning' | 'error' {
  if (percent <= 7) return 'success'
  return percent <= 15 ? 'warning' : 'error'
}

/** In pixels: the highest column has 70. */
export function columnHeight(count: number, most: number): number {
  return Math.round((70 * count) / Math.max(most, 1))
}
