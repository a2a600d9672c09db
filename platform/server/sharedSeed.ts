import { venueDay } from '../venue/clock.ts'

/**
 * What every world begins with is read once a day, since there are days in it. Whoever keeps it
 * replaces records and never changes one.
 */
export function sharedSeed<Record>(read: () => readonly Record[]): () => readonly Record[] {
  let day = ''
  let seed: readonly Record[] = []
  return () => {
    const today = venueDay({ timeZone: 'Europe/Warsaw' })
    if (day !== today) {
      seed = read()
      day = today
    }
    return seed
  }
}
