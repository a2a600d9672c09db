interface NamedService {
  id: string
  name: string
  eventLabel?: string | null
}

/** The services' names by id. Two weddings on one day are told apart by their number. */
export function serviceDisplayNames(services: readonly NamedService[]): Map<string, string> {
  const names = services.map(({ name, eventLabel }) => eventLabel || name)
  const counts = new Map<string, number>()
  return new Map(
    services.map(({ id }, index) => {
      const name = names[index] ?? ''
      const number = (counts.get(name) ?? 0) + 1
      counts.set(name, number)
      const repeated = names.indexOf(name) !== names.lastIndexOf(name)
      return [id, repeated ? `${name} (${number})` : name]
    }),
  )
}
