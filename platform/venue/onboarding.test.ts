/*
 * Walks a freshly registered owner through setting up a venue, calling the endpoints through a
 * test browser as the application would. Each test begins with newOwner, so each starts from an
 * empty venue. The first test follows the setup steps up to opening, the second checks that
 * building things leaves no invented traffic behind, and the last looks for addresses on the map.
 */
import { expect, test } from 'vitest'
import type { BuffetDay } from '../../src/buffet/day/records.ts'
import type { BuffetService } from '../../src/buffet/menu/records.ts'
import type { MeReply } from '../../src/core/session/records.ts'
import type { OnboardingState } from '../../src/venue/start/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

const hall = { name: 'Sala', width: 1000, height: 600 }

/**
 * Registers, accepts the invitation and signs in, in that order; the sign-in name is the part of
 * the e-mail address before the @. The returned state is a function, so each call reads the
 * onboarding anew instead of repeating an old reply.
 */
async function newOwner() {
  const owner = openBrowser()
  const person = { firstName: 'Ola', gender: 'female', email: 'opening@demo.pl' }
  await owner.call('POST /auth/register', { ...person, password: 'morenta1' })
  await owner.call('POST /invite/new-owner/accept')
  await owner.signIn('opening')
  const state = async () => (await owner.call<OnboardingState>('GET /venue/onboarding')).data
  return { owner, state }
}

test('an empty venue opens once it has all that its first guest needs, and not before', async () => {
  const { owner, state } = await newOwner()
  const begun = await state()
  // The seven required steps are channels, basics, hours, structure, floor, menu and routing.
  // Floor is among them only while table service is enabled, so this number also depends on a new
  // venue's channels.
  expect(begun).toMatchObject({ nextKey: 'channels', requiredLeft: 7, canOpen: false })
  expect(begun.steps.filter(({ done }) => done)).toEqual([])
  expect((await owner.call('POST /venue/open')).error).toBe('START_MIN_LEFT')

  await owner.call('POST /venue/onboarding/mark', { step: 'channels' })
  await owner.call('POST /venue/onboarding/mark', { step: 'basics' })
  const weekly = [{ dayOfWeek: 0, opensAt: '12:00', closesAt: '22:00' }]
  await owner.call('PUT /venue/hours', { weekly })
  // Two marks and one day of opening hours take three from seven. Structure is the first required
  // step left, and nothing blocks it.
  expect(await state()).toMatchObject({ nextKey: 'structure', requiredLeft: 4 })

  const room = (await owner.call<{ id: string }>('POST /rooms', hall)).data
  await owner.call('POST /tables', { roomId: room.id, label: '1', seats: 4, x: 100, y: 100 })
  const category = (await owner.call<{ id: string }>('POST /menu/categories', { name: 'Zupy' }))
    .data
  // The station is given along with the dish, so this one item completes both menu and routing.
  // With the room and the table that takes away the last four steps.
  const soup = { name: 'Żurek', price: 24, categoryId: category.id, prepStationId: 'kitchen-hot' }
  await owner.call('POST /menu/items', soup)
  expect(await state()).toMatchObject({ requiredLeft: 0, canOpen: true, trainingReady: true })
  // Being ready isn't being open: the venue stays shut until the owner asks for it.
  expect((await owner.call<MeReply>('GET /auth/me')).data.venueOpen).toBe(false)

  expect((await owner.call('POST /venue/open')).error).toBeNull()
  // Opening turns canOpen off, since it holds only for a venue that hasn't opened. Optional steps
  // such as payouts are still left, so onboarding isn't done.
  expect(await state()).toMatchObject({ canOpen: false, isActive: true, onboardingDone: false })
  expect((await owner.call<MeReply>('GET /auth/me')).data.venueOpen).toBe(true)
})

test('whatever is built first, a new venue has had no guests, bookings or receipts', async () => {
  const { owner } = await newOwner()
  const room = (await owner.call<{ id: string }>('POST /rooms', hall)).data
  await owner.call('POST /tables', { roomId: room.id, label: '1' })
  const bar = { roomId: room.id, type: 'bar_counter', label: 'Bar', barSeating: true }
  await owner.call('POST /floor/elements', { ...bar, barCapacity: 6 })
  const { data: live } = await owner.call('GET /stats/live')
  expect(live).toMatchObject({ seated: 0, bills: 0, reservations2h: 0 })
  expect((await owner.call('GET /stats/journal')).data).toMatchObject({ rows: [] })
  expect((await owner.call('GET /fiscal/receipts')).data).toEqual([])
  const { data } = await owner.call('POST /menu/categories', { name: 'Zupy' })
  expect(data).toHaveProperty('id')

  const { data: meals } = await owner.call<BuffetService[]>('POST /buffet/services/seed')
  const { data: buffet } = await owner.call<BuffetDay>('GET /buffet')
  expect(buffet.services.map(({ covers }) => covers.source)).not.toContain('typed')

  // The last of the seeded services serves both for the import and for filling the plan.
  const dinner = meals.at(-1)?.id
  const { data: copied } = await owner.call(`POST /buffet/services/${dinner}/import/small`, {})
  expect(copied).toMatchObject({
    createdIngredients: expect.arrayContaining([{ name: 'Ziemniaki' }]),
  })
  expect((await owner.call(`POST /buffet/plan/${dinner}/fill`)).error).toBeNull()
  expect((await owner.call('GET /station/queue?kind=kitchen&v=2')).error).toBeNull()
})

test.each([
  ['ul. Prosta 1', 'Warszawa', 'ok'],
  ['ul. Prosta 1', 'Nigdzie', 'not_found'],
])('%s in %s is looked for on the map: %s', async (street, city, status) => {
  // The city "Nigdzie" matches the pattern for which the played geocoder returns an empty list;
  // any other address gets one point.
  const { owner } = await newOwner()
  const query = new URLSearchParams({ street, city, postalCode: '', country: 'PL' })
  expect((await owner.call(`GET /venue/geocode?${query}`)).data).toMatchObject({ status })
})
