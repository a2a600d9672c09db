import { venueDay } from '../venue/clock.ts'

/**
 * What every world begins with is read once a day, since there are days in it. Whoever keeps it
 * replaces records and never changes one.
 */
export function sharedSeed<Seed>(read: () => Seed): () => Seed {
  let day = ''
  let seed: Seed
  return () => {
    const today = venueDay({ timeZone: 'Europe/Warsaw' })
    if (day !== today) {
      seed = read()
      day = today
    }
    return seed
  }
}
