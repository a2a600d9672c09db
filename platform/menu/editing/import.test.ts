/*
 * Takes the import commit from the request to what guests and staff see: an owner commits one
 * category, then the reply, the editor's menu and the board are each read back. A waiter in the
 * same world ends the test by being turned away.
 */
import { expect, test } from 'vitest'
import type { MenuCategory } from '../../../src/menu/editor/records.ts'
import type { MenuBoard } from '../../../src/menu/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'

test('a card that was read off photos is on sale as soon as it is stored', async () => {
  const owner = openBrowser()
  await owner.signIn('owner')
  // At 66 characters this is over the limit of 48, and its first break is the space before "z",
  // not the comma, so "Filet" is what remains.
  const name = 'Filet z kurczaka zagrodowego, purée ziemniaczane i młoda marchewka'
  const items = [
    { name, price: 46, description: 'Podajemy z sałatą', prepStationId: 'kitchen-hot' },
    { name: 'Grzaniec', price: 22, isAlcohol: true },
  ]
  const { data: reply } = await owner.call('POST /menu/import/commit', {
    categories: [{ name: 'NOWOŚCI', vatCode: null, items }],
  })
  // Grzaniec fits as it is, so it doesn't appear among the shortened names.
  expect(reply).toEqual({ shortenedNames: [{ from: name, to: 'Filet' }] })
  const { data: menu } = await owner.call<MenuCategory[]>('GET /menu')
  expect(menu.at(-1)).toMatchObject({
    name: 'NOWOŚCI',
    items: [
      {
        description:
          'z kurczaka zagrodowego, purée ziemniaczane i młoda marchewka Podajemy z sałatą',
      },
      { vatCode: 'A' },
    ],
  })
  const { data: board } = await owner.call<MenuBoard>('GET /menu/board')
  expect(board.at(-1)?.items.map((item) => item.name)).toEqual(['Filet', 'Grzaniec'])

  const waiter = openBrowser({ world: owner.world })
  await waiter.signIn('waiter')
  const refused = await waiter.call('POST /menu/import/commit', { categories: [] })
  expect(refused.error).toBe('FORBIDDEN')
})
