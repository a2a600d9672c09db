/*
 * Keeps a venue's kiosks and lets owners list, add, change and remove them. No real tablet reports
 * here: whether one is on is a flag, and the time it was last seen is worked out whenever the list
 * is read. Each change first writes that time down, so that a kiosk which falls silent keeps its
 * last sign of life.
 */
import { randomBytes } from 'node:crypto'
import type { Kiosk } from '../../src/offers/kiosks/records.ts'
import type { Endpoint } from '../server/endpoint.ts'
import { findById } from '../server/findById.ts'
import { textOf } from '../server/inputs.ts'
import { sim, type Simulation } from '../server/simulation.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { owners } from '../venue/rights.ts'

interface StoredKiosk extends Kiosk {
  /** Its tablet is on and reports once a minute. */
  reports: boolean
}

/**
 * A demo venue has one kiosk that reports and one that has never been seen; a new venue has none.
 */
const kiosksOf = stateOf((venue: Venue): { list: StoredKiosk[] } => {
  if (venue.isNew) return { list: [] }
  const entrance = { id: 'wejscie', name: 'Wejście', pairKey: 'a+B/7kQ', reports: true }
  const terrace = { id: 'taras', name: 'Taras', pairKey: 'Zk3/p+9', reports: false }
  return {
    list: [
      { ...entrance, isActive: true, lastSeenAt: aMinuteAgo() },
      { ...terrace, isActive: true, lastSeenAt: null },
    ],
  }
})

const aMinuteAgo = () => new Date(Date.now() - 60_000).toISOString()

/** A tablet that is switched off shows nothing, and says nothing either. */
function seen({ reports, ...kiosk }: StoredKiosk): Kiosk {
  // The flag is split off above, so it does not reach the owner. Silent or inactive kiosks show
  // the stored time, which may be null.
  return reports && kiosk.isActive ? { ...kiosk, lastSeenAt: aMinuteAgo() } : kiosk
}

function change(venue: Venue, id: string | undefined, fields: Partial<StoredKiosk>) {
  // The new fields are merged last, after the time last seen. An active tablet that reports and is
  // switched off at 12:00 thus keeps 11:59 instead of the time from the start.
  const kiosks = kiosksOf(venue)
  const kiosk = findById(kiosks.list, id)
  // What it has reported until now stays known.
  const changed = { ...kiosk, ...seen(kiosk), ...fields }
  // The kiosk is replaced in its place, so the order of the list stays.
  kiosks.list = kiosks.list.map((one) => (one === kiosk ? changed : one))
}

export const kioskEndpoints: Endpoint[] = [
  owners('GET', '/kiosks', ({ venue }) => kiosksOf(venue).list.map(seen)),

  owners<{ name?: string }>('POST', '/kiosks', ({ venue, body }) => {
    const kiosks = kiosksOf(venue)
    const kiosk: StoredKiosk = {
      id: randomBytes(6).toString('hex'),
      name: textOf(body.name, 'KIOSK_NAME_REQUIRED'),
      isActive: true,
      pairKey: randomBytes(12).toString('base64'),
      lastSeenAt: null,
      reports: false,
    }
    kiosks.list = [...kiosks.list, kiosk]
  }),

  owners<{ name?: string; isActive?: boolean }>('PATCH', '/kiosks/:id', (call) => {
    const { venue, params, body } = call
    const { name, isActive } = body
    // A refused name throws before the switch below is reached, so nothing is half changed.
    if (name !== undefined) change(venue, params.id, { name: textOf(name, 'KIOSK_NAME_REQUIRED') })
    if (typeof isActive === 'boolean') change(venue, params.id, { isActive })
  }),

  owners('DELETE', '/kiosks/:id', ({ venue, params }) => {
    const kiosks = kiosksOf(venue)
    const gone = findById(kiosks.list, params.id)
    // Compares the object itself, so exactly the kiosk that was found goes.
    kiosks.list = kiosks.list.filter((one) => one !== gone)
  }),
]

export const kioskSimulations: Simulation[] = [
  sim<{ id?: string }>('/kiosk/silent', ({ venue, body }) => {
    // Plays a tablet that loses its connection: it stays active, but its last time no longer
    // moves.
    change(venue, body.id, { reports: false })
  }),
]
