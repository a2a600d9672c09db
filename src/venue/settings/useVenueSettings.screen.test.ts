/*
 * Runs the settings composable inside an empty component against a simulated server, and judges it
 * by what the server has stored and which PATCH requests reached it. Each test opens one or more
 * pages, loads them, edits `fields` as a form would, and then saves, waits for the autosave or
 * unmounts. Faults set through `simulate` make requests slow, refused or unanswered. Requests that
 * a test sends through `apiCall` itself stand for another person's changes.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { defineComponent, nextTick } from 'vue'
import { apiCall } from '@/core/api/client'
import { notices } from '@/components/notices/notices'
import { useAuthStore } from '@/core/session/auth'
import { venueChannels } from '@/core/session/channels'
import { handOver } from '@/core/session/handover'
import { watchSessionResets } from '@/core/session/sessionReset'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { VenueSettings } from '../records'
import { useVenueSettings } from './useVenueSettings'

beforeAll(watchSessionResets)
// Several tests compare the whole list of PATCH requests, so none may see those of the test
// before.
beforeEach(async () => {
  await simulate('/reset')
  await signInAs('owner')
})

/**
 * The composable needs a component's scope: its watchers live there, and `unmount` sets off the
 * last save of a page that is left. It loads by itself only when the session changes, so tests
 * call `loadVenue`.
 */
async function openPage(group: Parameters<typeof useVenueSettings>[0]) {
  let editor!: ReturnType<typeof useVenueSettings>
  const page = defineComponent(() => {
    editor = useVenueSettings(group)
    return () => null
  })
  const { unmount } = await renderScreen(page)
  return Object.assign(editor, { unmount })
}

const stored = () => apiCall<VenueSettings>('/venue')
const saves = async () => (await requestsTo('PATCH /venue')).map(({ body }) => body)

test('what was never read is never written', async () => {
  // The fault strikes once and the load uses it up, so a PATCH sent later would get through and
  // show in `saves`.
  await simulate('/fault', { path: '/venue', status: 500, times: 1 })
  const guest = await openPage('guest')
  await guest.loadVenue()
  expect([guest.error.value !== '', guest.loaded.value]).toEqual([true, false])
  guest.fields.wifiSsid = 'Goście'
  expect(await guest.save()).toBe(false)
  guest.unmount()
  expect(await saves()).toEqual([])
})

test('changes save themselves together, and the next page already reads them', async () => {
  const sales = await openPage('sales')
  await sales.loadVenue()
  const { takeoutDelivery } = sales.fields
  sales.fields.takeoutDelivery = !takeoutDelivery
  sales.fields.geofenceRadius = 5
  // Both edits fall within the 700 ms of one autosave and leave in a single request, with the
  // radius of 5 raised to 10.
  await expect
    .poll(saves)
    .toMatchObject([{ takeoutDelivery: !takeoutDelivery, guestGeofenceRadiusM: 10 }])
  await expect.poll(() => venueChannels.value.takeoutDelivery).toBe(!takeoutDelivery)

  // The page closes before the change has had its time, and its save takes a while.
  await simulate('/fault', { path: '/venue', delay: 600, times: 1 })
  sales.fields.takeoutDelivery = takeoutDelivery
  // The watcher has to run first and start the timer; a page unmounted with neither a timer nor a
  // failed save sends nothing.
  await new Promise((done) => setTimeout(done))
  sales.unmount()
  const again = await openPage('sales')
  // `loadVenue` waits for the saves of closing pages, otherwise it would read the value from
  // before the slow one.
  await again.loadVenue()
  expect(again.fields.takeoutDelivery).toBe(takeoutDelivery)
  expect(await stored()).toMatchObject({ takeoutDelivery })
  expect(await saves()).toHaveLength(2)
})

test('what was changed for one venue is not saved in the next', async () => {
  const guest = await openPage('guest')
  await guest.loadVenue()
  const { parkingInfo } = guest.fields
  guest.fields.parkingInfo = 'Za rogiem'
  // Lets the autosave be queued, so that the change of venue has a timer to drop.
  await nextTick()
  useAuthStore().setActiveVenue('another', 'owner')
  expect(guest.loaded.value).toBe(false)
  await expect.poll(() => guest.loaded.value).toBe(true)
  expect(guest.fields.parkingInfo).toBe(parkingInfo)
  guest.unmount()
  expect(await saves()).toEqual([])
})

test('two people at the same settings undo nothing of each other', async () => {
  const [one, other] = [await openPage('counter'), await openPage('counter')]
  await Promise.all([one.loadVenue(), other.loadVenue()])
  one.fields.pagerCount = 77
  expect(await one.save()).toBe(true)
  other.fields.pagersEnabled = !other.fields.pagersEnabled
  // The whole group goes out, so this page must first take over the 77 it never touched, or it
  // would write the old count back.
  expect(await other.save()).toBe(true)
  const { pagersEnabled } = other.fields
  expect(await stored()).toMatchObject({ pagerCount: 77, pagersEnabled })
  expect(other.fields.pagerCount).toBe(77)
})

test('two people tick, and type into, the same setting: lists are joined, and the rest is asked about', async () => {
  const [one, other] = [await openPage('guest'), await openPage('guest')]
  await Promise.all([one.loadVenue(), other.loadVenue()])
  const { amenities } = one.fields
  one.fields.amenities = [...amenities, 'karaoke']
  one.fields.wifiSsid = 'Goście'
  one.fields.wifiPassword = 'pierogi1'
  expect(await one.save()).toBe(true)

  other.fields.amenities = [...amenities, 'smoking']
  other.fields.wifiPassword = 'zurek2027'
  other.fields.parkingInfo = 'Za rogiem'
  // Not awaited here: the save stays pending until the question below is answered.
  const saved = other.save()
  await expect.poll(() => other.conflict.state.open).toBe(true)
  // The new password belongs to the network of before.
  expect(other.conflict.state.rows.map(({ key }) => key).toSorted()).toEqual([
    'wifiPassword',
    'wifiSsid',
  ])
  // The answer covers the network and its password as a pair. Amenities are joined without asking,
  // and parkingInfo was changed on one side only.
  other.conflict.choose('theirs')
  expect(await saved).toBe(true)
  expect(await stored()).toMatchObject({
    amenities: [...amenities, 'karaoke', 'smoking'],
    wifiSsid: 'Goście',
    wifiPassword: 'pierogi1',
    parkingInfo: 'Za rogiem',
  })
  expect(other.fields.wifiPassword).toBe('pierogi1')
})

test('nobody is asked about their own typing, nor once they have left or hand the device on', async () => {
  const place = await openPage('place')
  await place.loadVenue()
  // The server keeps a name rather than none, and each pause stores what stands there.
  for (const name of ['', 'Pod', 'Pod Dębami']) {
    place.fields.name = name
    place.fields.latStr = name && '52.1'
    // In the last round the server holds "Pod", which differs from the record read before. It
    // matches the body sent last, so it counts as this page's own, and no question holds up the
    // save.
    expect(await place.save()).toBe(true)
  }
  place.fields.city = 'Poznań'
  await apiCall('/venue', { method: 'PATCH', body: { city: 'Gdynia' } })
  // Handing over runs the pending save, and as nobody can be asked then, the city typed here wins
  // over Gdynia.
  await handOver(() => Promise.resolve())
  expect((await stored()).city).toBe('Poznań')

  place.fields.city = 'Kraków'
  await apiCall('/venue', { method: 'PATCH', body: { city: 'Gdańsk' } })
  await nextTick()
  place.unmount()
  await expect.poll(async () => (await stored()).city).toBe('Kraków')
  expect(await stored()).toMatchObject({ name: 'Pod Dębami', latitude: 52.1 })
})

test('a save that is refused keeps what was typed, and the next one sends it', async () => {
  const guest = await openPage('guest')
  await guest.loadVenue()
  await simulate('/fault', { path: '/venue', status: 400, times: 1 })
  guest.fields.parkingInfo = 'Za rogiem'
  // A refusal with 400 doesn't mark the page as unsaved, so neither a click nor a lost focus would
  // resend it. The field still differs from what is known, and the next `save` carries it.
  expect(await guest.save()).toBe(false)
  expect(guest.error.value).not.toBe('')
  expect(await guest.save()).toBe(true)
  expect(guest.error.value).toBe('')
  expect((await stored()).parkingInfo).toBe('Za rogiem')
})

test('what was stored without an answer is saved, and what the server stumbled over goes out again', async () => {
  const guest = await openPage('guest')
  await guest.loadVenue()
  // Without `times` the fault lasts until `/clear`, so the sales page's save below loses its
  // answer as well. Both succeed because the record is read back and compared.
  await simulate('/fault', { path: '/venue', method: 'PATCH', lose: true })
  guest.fields.parkingInfo = 'Za rogiem'
  expect(await guest.save()).toBe(true)
  expect(guest.error.value).toBe('')
  // The venue's record has another name for the codes on the tables.
  const sales = await openPage('sales')
  await sales.loadVenue()
  sales.fields.tableQrEnabled = !sales.fields.tableQrEnabled
  expect(await sales.save()).toBe(true)
  sales.unmount()
  await simulate('/clear')

  const stumble = { status: 500, error: 'INTERNAL_ERROR' }
  await simulate('/fault', { path: '/venue', method: 'PATCH', ...stumble })
  guest.fields.parkingInfo = 'Na podwórzu'
  expect(await guest.save()).toBe(false)
  await simulate('/clear')
  // After a 500 the page counts as unsaved, and leaving any field queues the autosave again
  // without a new edit.
  dispatchEvent(new FocusEvent('focusout'))
  await expect.poll(async () => (await stored()).parkingInfo).toBe('Na podwórzu')
  await expect.poll(() => guest.error.value).toBe('')
})

test('what nobody answered is sent once more when its page is left', async () => {
  const guest = await openPage('guest')
  await guest.loadVenue()
  await simulate('/fault', { path: '/venue', method: 'PATCH', status: 503 })
  guest.fields.parkingInfo = 'Za rogiem'
  await expect.poll(() => guest.error.value).not.toBe('')
  await simulate('/clear')
  // No timer is running by now; the failed autosave alone makes the closing page try again.
  guest.unmount()
  await expect.poll(async () => (await stored()).parkingInfo).toBe('Za rogiem')

  const next = await openPage('guest')
  await next.loadVenue()
  await simulate('/fault', { path: '/venue', method: 'PATCH', status: 503 })
  next.fields.parkingInfo = 'Na podwórzu'
  await nextTick()
  next.unmount()
  await expect.poll(() => notices.value.at(-1)?.color).toBe('error')
  await simulate('/clear')
  // The retry runs the `save` of the page already unmounted, which still holds its fields because
  // its last save failed.
  await notices.value.at(-1)?.actions?.[0]?.run()
  expect((await stored()).parkingInfo).toBe('Na podwórzu')
})

test('an edit made as soon as the settings show is saved, however late their lists come', async () => {
  await simulate('/fault', { path: '/products/packaging-options', delay: 800, times: 1 })
  const takeout = await openPage('takeout')
  // Left unawaited, so that the edit comes as soon as `loaded` turns true. That happens after the
  // delayed list has arrived, and the autosave is armed one tick later, before the poll goes on.
  void takeout.loadVenue()
  await expect.poll(() => takeout.loaded.value).toBe(true)
  takeout.fields.takeoutSlotMinutes = 25
  await expect.poll(saves).toMatchObject([{ takeoutSlotMinutes: 25 }])
})
