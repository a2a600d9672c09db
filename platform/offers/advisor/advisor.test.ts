/*
 * Asks the advisor over its endpoints, as a signed-in owner, and checks what each goal promises: a
 * proposal with reasons and a margin left, dates that end with the stock, codes only where tables
 * need them, no beer, and the reading of free text. The helper merges each change into one set of
 * answers, so a test names only what matters to it.
 */
import { expect, test } from 'vitest'
import type {
  AdvisorAnswers,
  AdvisorReadingReply,
  AdvisorReply,
} from '../../../src/offers/advisor/records.ts'
import type { Promotion } from '../../../src/offers/promotions/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'

const answers: AdvisorAnswers = {
  goal: 'dead_hours',
  channel: 'dine_in',
  intensity: 'aggressive',
  horizon: 'week',
  itemIds: [],
}

async function advisor() {
  const owner = openBrowser()
  await owner.signIn('owner')
  const ask = async (change: Partial<AdvisorAnswers>) =>
    (await owner.call<AdvisorReply>('POST /promotions/advisor', { ...answers, ...change })).data
  const stored = async () => (await owner.call<Promotion[]>('GET /promotions')).data
  return { ...owner, ask, stored }
}

test.each(['dead_hours', 'bigger_check', 'push_dish', 'win_from_aggregator'] as const)(
  'a proposal for %s says what it rests on, leaves a margin, and stores nothing',
  async (goal) => {
    const { ask, stored } = await advisor()
    // Read before asking, so that the comparison at the end shows that a proposal leaves the
    // stored promotions as they were.
    const before = await stored()
    const { proposals } = await ask({ goal })
    expect(proposals).toHaveLength(1)
    for (const { why, economics, campaign } of proposals) {
      expect(why.length).toBeGreaterThan(0)
      expect(campaign.name).toBeTruthy()
      for (const { priceAfter, price, marginAfter } of economics.items) {
        expect(priceAfter).toBeLessThan(price)
        // A dish without a recipe has null here, which counts as passed.
        expect(marginAfter ?? 1).toBeGreaterThan(0)
      }
    }
    expect(await stored()).toEqual(before)
  },
)

test('what expires is cheaper until then, and no day longer', async () => {
  const { ask } = await advisor()
  const [proposal] = (await ask({ goal: 'clear_stock', horizon: 'month' })).proposals
  const { dateFrom, dateTo } = proposal?.campaign ?? {}
  // Both the first and the last day count, hence the one added. Missing dates give NaN, which
  // fails the comparison below.
  const days = (Date.parse(dateTo ?? '') - Date.parse(dateFrom ?? '')) / 86_400_000 + 1
  expect(days).toBeLessThanOrEqual(4)
  // The second half of this pattern comes from the sentence on cost, which is there only if the
  // dish has sold, and which says "dni" only for more than one day.
  expect(proposal?.why.join(' ')).toMatch(new RegExp(`termin \\d+\\.\\d\\d\\..* na ${days} dni`))
})

test('a code is only for tables, where a whole order is no cheaper without', async () => {
  const { ask } = await advisor()
  const codesOf = async (channel: AdvisorAnswers['channel']) =>
    (await ask({ goal: 'bigger_check', channel })).proposals[0]?.campaign.codes
  expect(await codesOf('delivery')).toBeUndefined()
  expect(await codesOf('dine_in')).toHaveLength(1)
})

test('beer is never proposed, not even by name', async () => {
  const { ask } = await advisor()
  // The beer is dropped from the dishes before names are looked up, so the name finds nothing and
  // the reply is the note alone.
  const reply = await ask({ goal: 'push_dish', itemIds: ['ipa'] })
  expect(reply).toEqual({ proposals: [], notes: ['ALCOHOL_NOT_PROMOTABLE'] })
})

test('what an owner says in passing becomes answers', async () => {
  const { call } = await advisor()
  const ask = async (text: string) =>
    (await call<AdvisorReadingReply>('POST /promotions/advisor/ai', { text })).data.interpretation
  expect(await ask('We wtorki po południu mam pusto')).toMatchObject({ goal: 'dead_hours' })
  // Goal and channel are read from separate lists, so one sentence can settle both.
  expect(await ask('Więcej dowozów zamiast agregatora')).toMatchObject({
    goal: 'win_from_aggregator',
    channel: 'delivery',
  })
})
