/*
 * Checks which boards a waiter and a manager get in venues that sell in different ways. Each row
 * changes the channels first, then the same browser signs in as one person after the other and
 * asks for the desk.
 */
import { expect, test } from 'vitest'
import type { VenueChannels } from '../../src/core/session/channels.ts'
import type { DeskLayout } from '../../src/desk/layout.ts'
import { openBrowser } from '../server/testBrowser.ts'

const withoutTables = { tableQrMode: 'no_tables', buffetEnabled: false } as const
/**
 * aggregatorProviders is a setting, not a channel: channelsOf derives aggregatorOrders from it,
 * and while that is true the courier's board stays.
 */
const sellsNothingToGo = {
  counterSaleEnabled: false,
  selfServiceEnabled: false,
  takeoutEnabled: false,
  aggregatorProviders: [],
}

test.each<[venue: string, Partial<VenueChannels>, waiter: string[], manager: string[]]>([
  ['a restaurant', {}, ['sala', 'lada'], ['sala', 'kitchen', 'bar', 'lada', 'kurier']],
  [
    'a food truck',
    { ...withoutTables, ...sellsNothingToGo, counterSaleEnabled: true },
    ['lada'],
    ['kitchen', 'bar', 'lada'],
  ],
  [
    'a buffet',
    { ...withoutTables, ...sellsNothingToGo, buffetEnabled: true },
    ['sala'],
    ['sala', 'kitchen', 'bar'],
  ],
])('%s has the boards that its people work on', async (_, channels, ...expected) => {
  const person = openBrowser()
  await person.simulate('/channels', channels)
  // The order of the names has to match that of the expected lists.
  for (const [index, name] of ['waiter', 'manager'].entries()) {
    await person.signIn(name)
    const { data } = await person.call<DeskLayout>('GET /venue/my-desk')
    expect(data.tabs).toEqual(expected[index])
    expect(data.primary).toBe(data.tabs[0])
  }
})
