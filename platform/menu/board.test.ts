/*
 * Checks the board's filters on three demo dishes that react differently: the soup passes all but
 * the bar filter, the beer is lost when packed or delivered, and the fondant isn't delivered.
 */
import { expect, test } from 'vitest'
import { demoSeed } from '../seed/demoSeed.ts'
import { menuBoard } from './board.ts'

const [venue] = demoSeed().venues
if (!venue) throw new Error('the demo has no venue')

const beer = 'Piwo jasne z beczki'
const fondant = 'Fondant czekoladowy'
const soup = 'Rosół z kury'

test.each([
  { filter: {}, sold: [soup, beer, fondant] },
  { filter: { channel: 'counter' }, sold: [soup, beer, fondant] },
  { filter: { channel: 'counter', packed: true }, sold: [soup, fondant] },
  { filter: { channel: 'delivery' }, sold: [soup] },
  { filter: { prepKind: 'bar' }, sold: [beer] },
] as const)('$filter sells $sold', ({ filter, sold }) => {
  const names = menuBoard(venue, filter).flatMap(({ items }) => items.map(({ name }) => name))
  // Starting from the fixed list makes the menu's own order irrelevant.
  expect([soup, beer, fondant].filter((name) => names.includes(name))).toEqual(sold)
})
