/*
 * Keeps a venue's own sounds as data URLs, one for each kind. Staff read the list; owners put
 * sounds in and take them out. A second sound of the same kind replaces the first.
 */
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { owners } from './rights.ts'

/** A sound that the owner has put in the place of a built-in one. */
interface OwnSignal {
  kind: string
  dataUrl: string
  fileName: string
}

const biggestSound = 300 * 1024

const signalsOf = stateOf((_venue: Venue) => new Map<string, OwnSignal>())

export const signalEndpoints: Endpoint[] = [
  staff('GET', '/venue/signals', ({ venue }) => [...signalsOf(venue).values()]),

  owners<Omit<OwnSignal, 'kind'>>('PUT', '/venue/signals/:kind', ({ venue, params, body }) => {
    const { dataUrl, fileName } = body
    const { kind = '' } = params
    if (typeof dataUrl !== 'string' || !dataUrl.startsWith('data:audio/')) {
      throw new Refusal(400, 'SIGNAL_BAD_FORMAT')
    }
    // Four characters carry three bytes.
    const size = (dataUrl.length - dataUrl.indexOf(',') - 1) * 0.75
    // The limit is 307,200 bytes. A text of 409,600 characters after the comma comes to exactly
    // that and still passes.
    if (size > biggestSound) throw new Refusal(400, 'SIGNAL_TOO_BIG')
    signalsOf(venue).set(kind, { kind, dataUrl, fileName: String(fileName ?? '') })
  }),

  owners('DELETE', '/venue/signals/:kind', ({ venue, params }) => {
    // Removing a kind that has no sound of its own changes nothing.
    signalsOf(venue).delete(params.kind ?? '')
  }),
  owners('DELETE', '/venue/signals', ({ venue }) => signalsOf(venue).clear()),
]
