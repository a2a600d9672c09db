/*
 * Pins which figure counts as sellable, how many portions are owed, and how dishes are ranked.
 */
import { expect, test } from 'vitest'
import { byScarcity, owedPortions, shownPortions } from './shownPortions'

// Of 6 portions with 4 sellable, 2 are owed. Where either figure leaves nothing to subtract, 0
// are.
test.each([
  [{ portions: 6, sellable: 4 }, true, 4, 2],
  [{ portions: 6, sellable: 4 }, false, 6, 0],
  [{ portions: 6 }, true, 6, 0],
  [{ portions: null, sellable: 4 }, true, 4, 0],
  [{ portions: 0, sellable: 0 }, true, 0, 0],
])('of %o with stock %s, %s portions can be sold and %s are owed', (dish, tracked, free, owed) => {
  expect(shownPortions(dish, tracked)).toBe(free)
  expect(owedPortions(dish, tracked)).toBe(owed)
})

test('the scarcest dishes come first, equal ones as the server has them', () => {
  const dishes = [
    { name: 'a', portions: null },
    { name: 'b', portions: 5 },
    { name: 'c', portions: null },
    { name: 'd', portions: 5 },
    { name: 'e', portions: 0 },
  ]
  // That b precedes d, and a precedes c, shows that ties keep their order.
  expect(byScarcity(dishes, true).map(({ name }) => name)).toEqual(['e', 'b', 'd', 'a', 'c'])
})
