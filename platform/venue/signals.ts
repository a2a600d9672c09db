import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'

/** A sound that the owner has put in the place of a built-in one. */
interface OwnSignal {
  kind: string
  dataUrl: string
  fileName: string
}

const biggestSound = 300 * 1024

const signalsOf = stateOf((_venue: Venue) => new Map<string, OwnSignal>())

function ownSignals({ venue, role }: StaffCall) {
  if (role !== 'owner') throw new Refusal(403, 'FORBIDDEN')
  return signalsOf(venue)
}

export const signalEndpoints: Endpoint[] = [
  staff('GET', '/venue/signals', ({ venue }) => [...signalsOf(venue).values()]),

  staff<Omit<OwnSignal, 'kind'>>('PUT', '/venue/signals/:kind', (call) => {
    const signals = ownSignals(call)
    const { dataUrl, fileName } = call.body
    const { kind = '' } = call.params
    if (typeof dataUrl !== 'string' || !dataUrl.startsWith('data:audio/')) {
      throw new Refusal(400, 'SIGNAL_BAD_FORMAT')
    }
    // Four characters carry three bytes.
    const size = (dataUrl.length - dataUrl.indexOf(',') - 1) * 0.75
    if (size > biggestSound) throw new Refusal(400, 'SIGNAL_TOO_BIG')
    signals.set(kind, { kind, dataUrl, fileName: String(fileName ?? '') })
  }),

  staff('DELETE', '/venue/signals/:kind', (call) => {
    ownSignals(call).delete(call.params.kind ?? '')
  }),
  staff('DELETE', '/venue/signals', (call) => ownSignals(call).clear()),
]
