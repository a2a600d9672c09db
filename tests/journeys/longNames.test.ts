/*
 * Gives a few dishes' categories, a station and a table extreme names and then looks for anything
 * wider than its place. The owner's pages are measured first, the waiter's afterwards. Each page
 * waits for a long name to be visible, since measuring earlier would find nothing.
 */
import { expect, test } from 'vitest'
import { cutNames } from './cutNames.ts'
import { JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

/**
 * Without a space there is no ordinary place to break the line; the sentence below tests the
 * opposite case, many words.
 */
const word = 'Konstantynopolitańczykowianeczkowopierogowa'
const sentence = 'Pierogi z pieca opalanego drewnem, z długo dojrzewającym kozim serem'

test('names of one long word and of a whole sentence are read to their end on a phone', async () => {
  const venue = new JourneyVenue()
  const owner = await venue.signIn('owner', 'phone')
  await owner.getByRole('button', { name: 'Ekran główny' }).waitFor()
  const rename = async (path: string, data: object) => {
    // The request shares the page's cookies, so it is made as the owner. A refused change stops
    // the test here, before the old short names could pass.
    const reply = await owner.request.patch(`${venue.api}${path}`, { data })
    expect(reply.ok()).toBe(true)
  }
  await rename('/menu/categories/przystawki', { name: word })
  await rename('/menu/categories/zupy', { name: sentence })
  await rename('/stations/kitchen-hot', { name: word })
  await rename('/tables/sala-5', { label: word })

  for (const path of ['/owner/menu-bulk', '/manager/roster', '/restock']) {
    await owner.goto(path)
    await owner.getByRole('heading', { name: word }).waitFor()
    expect(await cutNames(owner, 'main section'), path).toEqual([])
  }

  const waiter = await venue.signIn('waiter', 'phone')
  // The table is found by its new label, so the waiter's floor must already know it.
  await waiter.locator(`[data-table="${word}"]`).click()
  await waiter.getByRole('button', { name: 'Dodatkowe zamówienie' }).click()
  await waiter.getByRole('button', { name: word, exact: true }).waitFor()
  expect(await cutNames(waiter, 'h3 button')).toEqual([])

  await waiter.goto('/takeout')
  await waiter.getByRole('button', { name: 'Sprzedaż przy ladzie' }).click()
  await waiter.getByRole('tab', { name: sentence }).click()
  expect(await cutNames(waiter, '[role="tab"]')).toEqual([])
})
