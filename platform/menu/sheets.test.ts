/*
 * Signs in as a manager against the demo menu and checks both printing endpoints: which values a
 * dish sets itself, and which dishes have questions.
 */
import { expect, test } from 'vitest'
import type { MenuPrintOptions, MenuPrintParameters } from '../../src/menu/sheets/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

test('the sheets tell what a dish has of its own from what follows its category', async () => {
  const manager = openBrowser()
  await manager.signIn('manager')
  const { data: sheet } = await manager.call<MenuPrintParameters>('GET /menu/print/parameters')
  const dish = (name: string) =>
    sheet.categories.flatMap(({ items }) => items).find((item) => item.name === name)
  expect(dish('Pierogi ruskie')).toMatchObject({ vatCode: 'B', vatOwn: false, takeout: true })
  expect(dish('Fondant czekoladowy')).toMatchObject({ takeout: false, takeoutOwn: true })
  // Nothing in the seed switches takeout off for this beer: it is off because alcohol is locked
  // out of that channel. Its VAT code counts as its own since the seed writes 'A' on alcoholic
  // dishes too.
  expect(dish('IPA')).toMatchObject({ vatCode: 'A', vatOwn: true, takeout: false })

  const { data: options } = await manager.call<MenuPrintOptions>('GET /menu/print/options')
  const steak = options.categories
    .flatMap(({ items }) => items)
    .find((one) => one.name.startsWith('Stek'))
  expect(steak?.groups.map(({ name }) => name)).toEqual(['Wysmażenie', 'Sos'])
  // Fries have no questions, neither their own nor from their category, so they belong on this
  // list.
  const without = options.without.map(({ name }) => name)
  expect([without.includes('Frytki'), without.includes('Pierogi ruskie')]).toEqual([true, false])
})
