/*
 * Runs the shell's frame on a live connection to the simulated server and checks what its events
 * cause: sounds according to role, a new read of the recordings after a reconnection, and marks
 * for reservations. `openFrame` renders, connects and waits until the recordings are there, so
 * events are sent only when the frame can react to them.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { VApp } from 'vuetify/components'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import type { VenueRole } from '@/core/session/roles'
import { useVenueSignals } from '@/device/signals/player'
import { useReservationMarks } from '@/reservations/reservationMarks'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import Frame from './ShellFrame.vue'

/** The venue's own recordings, as they are played. */
const heard: string[] = []
// The source is a data address, and each recording holds the name of its own kind. Decoding what
// follows the comma therefore tells which signal was played, for example `guest.call`.
vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(function (this: HTMLMediaElement) {
  heard.push(atob(this.src.split(',')[1] ?? ''))
  return Promise.resolve()
})

beforeEach(() => {
  liveChannel.disconnect()
  heard.length = 0
})
afterAll(() => liveChannel.disconnect())

/** With the parts that come after the first screen. */
async function openFrame(meanwhile = () => Promise.resolve()) {
  // Emptied, so that the wait at the end can be met only by a list read anew.
  useVenueSignals().value = undefined
  await renderScreen(() => h(VApp, () => [h('div', { id: 'frame-bars' }), h(Frame)]), {
    path: '/desk',
  })
  liveChannel.connect()
  // Events sent before the connection stands could be missed.
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  await meanwhile()
  // Two is what the first test records, `guest.call` and `staff.message`; the later ones record
  // nothing themselves.
  await vi.waitFor(() => expect(useVenueSignals().value).toHaveLength(2))
}

test.each<[VenueRole, string[]]>([
  ['waiter', ['guest.call']],
  ['kitchen', []],
])('a guest who calls is heard by the %s so: %j', async (role, signals) => {
  // Recordings are the owner's to change, so the role under test signs in afterwards.
  await signInAs('owner')
  for (const kind of ['guest.call', 'staff.message']) {
    const body = { dataUrl: `data:audio/wav;base64,${btoa(kind)}`, fileName: `${kind}.wav` }
    await apiCall(`/venue/signals/${kind}`, { method: 'PUT', body })
  }
  await signInAs(role)
  await openFrame()

  await simulate('/event', { type: 'guest.call' })
  const { user } = await apiCall<{ user: { id: string } }>('/auth/me')
  await simulate('/event', { type: 'staff.message', data: { toUserId: user.id } })
  // The message to the person comes last and is heard in every role. Once it has sounded, its
  // being alone in the kitchen's list shows that the guest's call stayed silent.
  await vi.waitFor(() => expect(heard).toEqual([...signals, 'staff.message']))
})

test('the venue’s sounds that couldn’t be read come as soon as the connection is back', async () => {
  await signInAs('waiter')
  // Earlier reads are in the record too, so the new one is told by a changed count.
  const earlier = (await requestsTo('GET /venue/signals')).length
  await simulate('/fault', { path: '/venue/signals', status: 502 })
  await openFrame(async () => {
    await expect.poll(() => requestsTo('GET /venue/signals')).not.toHaveLength(earlier)
    expect(useVenueSignals().value).toBeUndefined()
    // Cleared before the stream ends, so that the read after the reconnection finds a working
    // server.
    await simulate('/clear')
    await simulate('/streams/end')
  })
})

test('a booking that comes, moves or goes is marked on the maps and counted', async () => {
  await signInAs('waiter')
  await openFrame()
  const { ofTable, newSinceEntry } = useReservationMarks()
  const startAt = new Date().toISOString()
  // The id serves as the table's label as well, so T1 names both the booking and its table.
  const happens = (type: string, reservationId: string, more = {}) =>
    simulate('/event', {
      type: `reservation.${type}`,
      data: { reservationId, tableLabel: reservationId, roomName: 'Taras', startAt, ...more },
    })

  await happens('created', 'T1')
  await happens('held', 'T2')
  await happens('changed', 'T3', { kind: 'moved' })
  // A change that doesn't say it was a move leaves no mark.
  await happens('changed', 'T4')
  await happens('cancelled', 'T2')
  // This is the last event sent, so it is waited for before the other tables are looked at once.
  await expect.poll(() => ofTable('Taras', 'T2')).toBe('cancelled')
  expect(['T1', 'T3', 'T4'].map((label) => ofTable('Taras', label))).toEqual([
    'new',
    'moved',
    undefined,
  ])
  // Five events, but a count of one, which fits T1 as the one table marked new.
  await expect.poll(() => newSinceEntry.value).toBe(1)
})
