/** How urgent it is that so few portions are left: the colour in which their number shows. */
export function portionSeverity(
  portions: number | null | undefined,
): 'error' | 'warning' | undefined {
  if (typeof portions !== 'number') return undefined
  if (portions <= 2) return 'error'
  return portions <= 10 ? 'warning' : undefined
}

/** So few that whoever plans the evening wants to know. */
export function isLowPortions(portions: number | null | undefined): boolean {
  return typeof portions === 'number' && portions <= 10
}
