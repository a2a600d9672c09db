import { expect, test } from 'vitest'
import { nameOf } from '../../platform/seed/people.ts'
import { tableService } from './tableService.ts'
import { JourneyVenue, fillSignIn, joinDevice, useBrowser } from './venue.ts'

useBrowser()

test('a tablet changes hands between waiter and manager in the middle of an order', async () => {
  const venue = new JourneyVenue()
  const tablet = await venue.newDevice()
  await tablet.evaluate(() => localStorage.setItem('shareDevice', '1'))
  await tablet.reload()
  await fillSignIn(tablet, 'manager')
  await tablet.waitForURL('**/manager')
  const table = tableService(tablet, '1')

  await joinDevice(tablet, 'waiter')

  await table.seatGuests()
  await table.choose({ ZUPY: ['Żurek na zakwasie'] })
  await table.send()
  // The guest still hesitates about the dessert.
  await table.choose({ DESERY: ['Beza z owocami'] })
  await table.hideOrder()
  await tablet.getByRole('button', { name: 'Odrzuć', exact: true }).click()

  const main = tablet.getByRole('main')
  await main.getByRole('button', { name: nameOf('manager') }).click()
  await tablet.waitForURL('**/manager')
  await tablet.getByRole('button', { name: 'Menu', exact: true }).first().click()
  await tablet.getByRole('navigation').getByRole('link', { name: 'Pulpit' }).click()
  await main.getByRole('button', { name: /za załogę/ }).click()
  await table.openOrder()
  await table.line('1× Żurek').waitFor()
  await table.button('Dodatkowe zamówienie').click()
  await table.choose({ LEMONIADY: ['Lemoniada malinowa'] })
  await table.send()
  await table.hideOrder()

  await main.getByRole('button', { name: nameOf('waiter') }).click()
  await main.getByRole('button', { name: /za załogę/ }).waitFor({ state: 'hidden' })
  await table.openOrder()
  await table.line('1× Żurek').waitFor()
  await table.line('1× Lem. malina').waitFor()
  expect(await venue.booksOf('1', tablet)).toEqual({
    parties: 1,
    history: [
      `${nameOf('waiter')} opened`,
      `${nameOf('waiter')} order_added 1× Żurek na zakwasie`,
      `${nameOf('manager')} order_added 1× Lemoniada malinowa`,
    ],
    receipts: [],
  })
})
