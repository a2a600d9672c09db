/*
 * Sells at the counter till in a browser, with the simulated server behind it. `openTill` mounts
 * the till and hands out short ways to its tiles, tabs and pay buttons. The tests then fill a bag,
 * pay it, and compare what the till shows with the sales that were sent and the orders that the
 * server holds. Lost answers, changed prices and missing menus are brought about with `simulate`
 * or with calls past the till.
 */
import { beforeEach, expect, test } from 'vitest'
import { apiCall } from '@/core/api/client'
import { restLeftPlaces } from '@/core/motion/restingPlaces'
import { loadVenueChannels } from '@/core/session/channels'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { TakeoutOrder } from '../records'
import type { CounterSale } from './records'
import TakeoutCounterSell from './TakeoutCounterSell.vue'

beforeEach(async () => {
  await simulate('/reset')
  await signInAs('owner')
})

/**
 * The venue's channels are loaded before the till is mounted, so it knows from the start what is
 * sold here. A fault set before this call meets the first load of the menu.
 */
async function openTill() {
  await loadVenueChannels()
  const screen = await renderScreen(TakeoutCounterSell)
  const button = (name: string | RegExp) => screen.getByRole('button', { name, exact: true })
  // Orders that wait to be handed out below can be paid, too.
  const cart = screen.getByRole('region', { name: 'Do zapłaty' })
  const pay = (name: string) => cart.getByRole('button', { name, exact: true })
  const category = (name: string) => screen.getByRole('tab', { name, exact: true }).click()
  // A dish may be listed more than once, so the first tile is taken.
  const tile = (name: string) =>
    screen.getByRole('listitem').getByRole('button', { name }).first().click()
  return { ...screen, button, pay, category, tile }
}

/**
 * The bodies of all sales sent, in order, including those that were refused or whose answer got
 * lost.
 */
const sales = async () => {
  const sent = await requestsTo('POST /counter/sale')
  return sent.map(({ body }) => body as CounterSale)
}
/**
 * The numbers of the open orders as the server has them. For a sale with a pager that is the
 * pager's number.
 */
const numbersOut = async () =>
  (await apiCall<TakeoutOrder[]>('/takeout')).map(({ pickupCode }) => pickupCode)

test('three things are paid and have a pager, and the next guest gets another', async () => {
  const { button, pay, tile, getByRole, emitted } = await openTill()
  await tile('Tatar wołowy')
  await tile('Carpaccio z buraka')
  await tile('Carpaccio z buraka')
  // The seeded evening has guests with pager 7.
  await expect.element(button('7')).toBeDisabled()
  // The bag is full, but without a pager nobody could be called, so paying has to wait.
  await expect.element(pay('Gotówka')).toBeDisabled()
  await button('12').click()
  await pay('Gotówka').click()
  await expect.element(getByRole('status').first()).toHaveTextContent('12')
  expect(await numbersOut()).toContain('12')
  expect(emitted('sold')).toHaveLength(1)

  await tile('Carpaccio z buraka')
  // Pager 12 went out with the first guest and can't be given to the second.
  await expect.element(button('12')).toBeDisabled()
})

test('a sale whose answer got lost is booked once, and nothing else is sold before', async () => {
  const { button, pay, tile, getByRole } = await openTill()
  await tile('Carpaccio z buraka')
  await button('12').click()
  // Counted before the fault: the lost sale is booked by the server all the same, and the end of
  // the test allows for exactly one order more.
  const before = await numbersOut()
  await simulate('/fault', { path: '/counter/sale', lose: true })
  await pay('Karta').click()
  await expect.element(getByRole('alert')).toBeVisible()
  await simulate('/clear')
  // Only the same sale may be sent again. Another way to pay would make it a different one, while
  // the first may be booked already.
  await expect.element(pay('Gotówka')).toBeDisabled()
  // The button itself isn't disabled; it lies inside a part that is inert as a whole, which is why
  // its ancestors are looked at.
  expect(button('Na wynos').element().matches('[inert] *')).toBe(true)
  // The pager is out by now, with this very guest.
  await expect.element(pay('Karta')).toBeEnabled()
  await pay('Karta').click()
  await expect.element(getByRole('status').first()).toHaveTextContent('Pager')
  expect(await numbersOut()).toHaveLength(before.length + 1)
})

test('once it is paid, nothing that comes in the place of the bag takes a tap at first', async () => {
  restLeftPlaces()
  const { button, pay, tile } = await openTill()
  await tile('Carpaccio z buraka')
  await button('12').click()
  await pay('Karta').click()
  // The cover has to be seen first. There is none before the sale either, so its absence alone
  // would prove nothing.
  await expect.poll(() => document.querySelector('.resting-place')).not.toBeNull()
  await expect.poll(() => document.querySelector('.resting-place')).toBeNull()
})

test('a till without its menu asks for it again, and says no more that it is missing', async () => {
  // The fault stays until it is cleared, so the till's own first load fails, and the button below
  // has to ask again.
  await simulate('/fault', { path: '/menu/board', status: 500, error: 'INTERNAL' })
  const { button, tile, getByRole } = await openTill()
  await expect.element(getByRole('alert')).toBeVisible()
  await simulate('/clear')
  await button('Spróbuj ponownie').click()
  await tile('Carpaccio z buraka')
  await expect.element(getByRole('alert')).not.toBeInTheDocument()
})

test('a price that changed is shown before it is taken', async () => {
  const { button, pay, tile, getByRole } = await openTill()
  await tile('Carpaccio z buraka')
  await button('12').click()
  // Once paying is possible the till has its total at the old price, and only then does the price
  // change behind its back.
  await expect.element(pay('Karta')).toBeEnabled()
  const body = { price: 99 }
  await apiCall('/menu/items/carpaccio-z-buraka', { method: 'PATCH', body })
  await pay('Karta').click()
  await expect.element(getByRole('alert')).toHaveTextContent('teraz 99,00')
  // No live channel is connected here, so the news of the changed menu is given by hand.
  dispatchEvent(new CustomEvent('morenta:sse:menu.changed'))
  const cart = getByRole('region', { name: 'Do zapłaty' })
  await expect.element(cart.getByRole('listitem')).toHaveTextContent('99,00')
  // The first tap showed the new price but sold nothing: pager 12 is still in the house. It takes
  // a second tap to agree to 99,00.
  expect(await numbersOut()).not.toContain('12')
  await pay('Karta').click()
  await expect.element(getByRole('status').first()).toHaveTextContent('99,00')
  expect((await sales()).at(-1)?.expectedTotal).toBe(99)
})

test('whoever wants more of a dish than there is hears how many are left', async () => {
  const { tile, category, getByRole } = await openTill()
  await category('DANIA GŁÓWNE')
  await tile('Kaczka z jabłkami')
  const dialog = getByRole('dialog')
  const more = dialog.getByRole('button', { name: /^Więcej: Kaczka/ })
  // From one portion to three, which is all there is, so the button stops there.
  await more.click()
  await more.click()
  await expect.element(more).toBeDisabled()
  await dialog.getByRole('button', { name: /^Dodaj ·/ }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  // The three in the bag count as well: a fourth is refused at the tile, and the bag keeps its
  // three.
  await tile('Kaczka z jabłkami')
  await expect.element(getByRole('alert')).toHaveTextContent(/^Kaczka .*Zostały tylko 3 porcje/)
  const cart = getByRole('region', { name: 'Do zapłaty' })
  await expect.element(cart.getByRole('listitem')).toHaveTextContent('3')
})

test('alcohol leaves the bag before the bag leaves the house', async () => {
  const { button, pay, category, tile, getByRole } = await openTill()
  await tile('Carpaccio z buraka')
  await category('PIWO')
  await tile('IPA')
  // One answer of the menu is held back for half a second, so the switch to takeaway has to cope
  // with a menu that comes late.
  await simulate('/fault', { path: '/menu/board', delay: 500, times: 1 })
  await button('Na wynos').click()
  await expect.element(getByRole('alert')).toHaveTextContent('Alkoholu nie sprzedajemy na wynos')
  await pay('Gotówka').click()
  // What is taken away gets a number and no pager, so it could be paid without choosing one.
  await expect.element(getByRole('status').first()).toHaveTextContent('Numer')
  // Lists must agree in length here, so a line left over for the beer would fail the test.
  expect(await sales()).toMatchObject([
    { serveMode: 'togo', lines: [{ menuItemId: 'carpaccio-z-buraka' }] },
  ])
})

test('an order of a platform says what it lacks until it can be brought to its guest', async () => {
  const { button, pay, tile, getByRole } = await openTill()
  await button('Pyszne.pl').click()
  await tile('Carpaccio z buraka')
  // With the venue's own courier the order needs an address and a phone number besides the
  // platform's number.
  await button('Nasz kurier').click()
  const accept = getByRole('button', { name: /^Przyjmij zamówienie/ })
  const cart = getByRole('region', { name: 'Do zapłaty' })
  // The till names one missing thing at a time, so the order of these rows matters: each field
  // that is filled in brings up the next message.
  for (const [missing, field, text] of [
    ['Wpisz numer zamówienia', 'Numer zamówienia u pośrednika', ' P-99 '],
    ['Podaj adres', 'Ulica i numer', 'Krucza 5'],
    ['Podaj telefon', 'Telefon', '600 700 800'],
  ] as const) {
    await expect.element(cart).toHaveTextContent(missing)
    await expect.element(accept).toBeDisabled()
    await getByRole('textbox', { name: field }).fill(text)
  }
  await accept.click()
  // The guest has paid the platform, so the till takes no money, and the order goes to an address
  // of its own instead of /counter/sale.
  await expect.element(pay('Gotówka')).not.toBeInTheDocument()
  await expect.element(getByRole('status').first()).toHaveTextContent('Zapłacone u pośrednika')
  const [sent] = await requestsTo('POST /takeout/external')
  // The blanks around the number are gone. Nobody typed the city: the till adds it.
  expect(sent?.body).toMatchObject({
    provider: 'pyszne',
    externalId: 'P-99',
    courier: 'ours',
    addressLine: 'Krucza 5',
    addressCity: 'Warszawa',
  })
})
