const palette = [
  '#1e88e5',
  '#8e24aa',
  '#00897b',
  '#e53935',
  '#3949ab',
  '#7cb342',
  '#6d4c41',
  '#d81b60',
] as const

/** Gives each courier a colour of their own on the map and in the lists, and lets them keep it. */
export function createCourierColors() {
  const colors = new Map<string, string>()
  return (userId: string): string => {
    const color = colors.get(userId) ?? palette[colors.size % palette.length] ?? palette[0]
    colors.set(userId, color)
    return color
  }
}
