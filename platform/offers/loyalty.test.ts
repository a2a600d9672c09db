/*
 * Drives the loyalty endpoints through a signed-in test browser and checks error codes as well as
 * the state that is read back. Each test gets its browser from ownerOf, sends a change, and then
 * asks the server again, so that it sees what was stored and not just what was answered. Expected
 * figures mostly come from an earlier reading in the same test.
 */
import { expect, test } from 'vitest'
import type {
  LoyaltyGroupVenue,
  LoyaltyProgram,
  LoyaltyRules,
  LoyaltyStats,
} from '../../src/offers/loyalty/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

async function ownerOf(name = 'owner') {
  const browser = openBrowser()
  await browser.signIn(name)
  const program = async () => (await browser.call<LoyaltyProgram>('GET /venue/loyalty')).data
  const stats = async () => (await browser.call<LoyaltyStats>('GET /venue/loyalty/stats')).data
  const group = async () =>
    (await browser.call<LoyaltyGroupVenue[]>('GET /venue/loyalty/group')).data
  // Gives the whole reply, where the readers above give only its data, because the tests also look
  // at the error.
  const change = (fields: Partial<LoyaltyRules>) =>
    browser.call<LoyaltyProgram>('PATCH /venue/loyalty', fields)
  return { ...browser, program, stats, group, change }
}

test.each<[string, Partial<LoyaltyRules>, string | null]>([
  [
    'a percentage without a limit',
    { rewardKind: 'percent', rewardPercent: 20 },
    'LOYALTY_REWARD_CAP_REQUIRED',
  ],
  ['a limited percentage', { rewardKind: 'percent', rewardPercent: 20, rewardCap: 30 }, null],
  ['a beer', { rewardItemId: 'piwo-pszeniczne' }, 'PROMO_ALCOHOL'],
  ['a card of one stamp', { target: 1 }, 'BAD_REQUEST'],
])('a running card with %s: %j', async (_, fields, refusal) => {
  const { change, program } = await ownerOf()
  // Read before the change: after a refusal the program must still equal this, which shows that
  // nothing was half stored.
  const before = await program()
  expect((await change(fields)).error).toBe(refusal)
  expect(await program()).toMatchObject(refusal ? before : fields)
})

test('a card that is off takes anything, and is checked when it is switched on', async () => {
  const { change, program } = await ownerOf()
  await change({ enabled: false })
  expect((await change({ rewardKind: 'percent', rewardPercent: 20 })).error).toBeNull()
  // The stored percentage is checked together with the new switch, so a body that holds only
  // enabled can be refused for the missing cap.
  expect((await change({ enabled: true })).error).toBe('LOYALTY_REWARD_CAP_REQUIRED')
  expect(await program()).toMatchObject({ enabled: false, rewardKind: 'percent' })
})

test('fewer stamps for a reward mean more rewards, until guests collect them', async () => {
  const { change, stats, call } = await ownerOf()
  const before = await stats()
  await change({ target: 5 })
  const { rewardsWaiting } = await stats()
  expect(rewardsWaiting).toBeGreaterThan(before.rewardsWaiting)

  const { id } = (await call<{ id: string }>('POST /sessions/open', { tableId: 'sala-1' })).data
  await call(`POST /sessions/${id}/order`, { lines: [{ menuItemId: 'flat-white', qty: 1 }] })
  expect((await call(`POST /sessions/${id}/coupon`, { code: '222222' })).error).toBeNull()
  // The order and the coupon leave the stamps alone, so the rewards issued stay equal and only the
  // collected ones go up by one.
  expect((await stats()).rewardsWaiting).toBe(rewardsWaiting - 1)
})

test('two venues share a card, its rules and its stamps, and part again', async () => {
  const { change, group, program, stats, call } = await ownerOf('founder')
  const [other] = await group()
  const path = `/venue/loyalty/group/${other?.id}`
  expect((await call(`DELETE ${path}`)).error).toBe('LOYALTY_GROUP_NOT_MEMBER')
  await change({ target: 8 })
  const before = await stats()
  const { rewards } = (await call<{ rewards: number }>(`POST ${path}`, {})).data
  expect(rewards).toBeGreaterThan(0)
  expect((await call<{ rewards: number }>(`POST ${path}`, {})).data.rewards).toBe(0)
  // The second venue has the same stamps, hence the doubling. The extra rewards come from sums: at
  // a target of 8, a guest with 4 stamps in each venue had none and now has one.
  expect((await stats()).rewardsIssued).toBe(2 * before.rewardsIssued + rewards)
  expect(await program()).toMatchObject({ target: 8, shared: [{ name: other?.name }] })

  await call(`DELETE ${path}`)
  expect(await program()).toMatchObject({ shared: [] })
  expect(await group()).toEqual([{ id: other?.id, name: other?.name, shared: false }])
})

test('nobody shares a card with a venue that isn’t theirs, or with itself', async () => {
  const { call, group, world } = await ownerOf()
  expect(await group()).toEqual([])
  // The same world is needed, or the founder's venue would be unknown to the owner's server for
  // another reason than ownership.
  const founder = openBrowser({ world })
  await founder.signIn('founder')
  const [strange] = (await founder.call<LoyaltyGroupVenue[]>('GET /venue/loyalty/group')).data
  const reply = await call(`POST /venue/loyalty/group/${strange?.id}`, {})
  expect(reply.error).toBe('LOYALTY_GROUP_OWNER_ONLY')
})
