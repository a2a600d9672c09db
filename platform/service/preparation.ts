/** Minutes that the dishes of a category take when nobody is in a hurry. */
const minutes: Record<string, number> = {
  PRZYSTAWKI: 10,
  ZUPY: 8,
  PIEROGI: 14,
  'DANIA GŁÓWNE': 22,
  PIZZA: 16,
  BURGERY: 16,
  DESERY: 8,
}

export function preparationMinutes({ name }: { name: string }, stationId: string | null): number {
  return minutes[name] ?? (stationId === 'bar' ? 4 : 12)
}
