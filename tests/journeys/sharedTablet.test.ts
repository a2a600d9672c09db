/*
 * Drives a device that several people use in turn, and checks that sessions, boards, drafts and
 * requests stay with the person they belong to. A browser is marked as shared and the first person
 * signs in; others join, and a press on a name hands over between them. Results are read on the
 * pages and in what the simulated venue has recorded as books and requests. Delays set through the
 * venue stretch the moments in which one person's work could be taken for another's.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { nameOf } from '../../platform/seed/people.ts'
import { ticket } from './stationWork.ts'
import { tableService } from './tableService.ts'
import { JourneyVenue, fillSignIn, joinDevice, press, useBrowser } from './venue.ts'

useBrowser()

async function sharedTablet(venue: JourneyVenue, person: string): Promise<Page> {
  const tablet = await venue.newDevice()
  // The flag lives in the storage of the application's origin, so a page has to be open before it
  // can be set. The reload lets the application start with it in place.
  await tablet.evaluate(() => localStorage.setItem('shareDevice', '1'))
  await tablet.reload()
  await fillSignIn(tablet, person)
  return tablet
}

test('a tablet changes hands between waiter and manager in the middle of an order', async () => {
  const venue = new JourneyVenue()
  const tablet = await sharedTablet(venue, 'manager')
  await tablet.waitForURL('**/manager')
  const table = tableService(tablet, '1')

  await joinDevice(tablet, 'waiter')

  await table.seatGuests()
  await table.choose({ ZUPY: ['Żurek na zakwasie'] })
  await table.send()
  // The guest still hesitates about the dessert.
  await table.choose({ DESERY: ['Beza z owocami'] })
  await table.hideOrder()
  // The dessert was chosen but never sent. It is discarded here, and so must be missing from the
  // history at the end.
  await tablet.getByRole('button', { name: 'Odrzuć', exact: true }).click()

  const main = tablet.getByRole('main')
  await main.getByRole('button', { name: nameOf('manager') }).click()
  await tablet.waitForURL('**/manager')
  await press(tablet, 'Menu')
  await tablet.getByRole('navigation').getByRole('link', { name: 'Pulpit' }).click()
  await main.getByRole('button', { name: /za załogę/ }).click()
  // The manager works for the crew at the same table and must find the line that the waiter sent.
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
  // Both orders belong to one party, and each stands under the name of whoever sent it: the soup
  // under the waiter, the lemonade under the manager. A party opened anew at a handover would show
  // in the count.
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

test('what somebody was typing goes with them, whoever takes over, and in every tab', async () => {
  const venue = new JourneyVenue()
  const tablet = await sharedTablet(venue, 'manager')
  await tablet.waitForURL('**/manager')
  await joinDevice(tablet, 'owner')
  await tablet.waitForURL('**/owner')

  const typed = tablet.getByRole('dialog').getByRole('textbox', { name: 'Nazwa' })
  async function typeSupplier() {
    await tablet.goto('/owner/suppliers')
    await press(tablet, 'Dodaj dostawcę')
    await typed.fill('Hurtownia Olgi')
  }
  await typeSupplier()
  const phone = await venue.signIn('owner', 'phone')
  await phone.waitForURL('**/owner')
  await phone.goto('/settings')
  await press(phone, 'Wyloguj ze wszystkich urządzeń')
  await press(phone.getByRole('dialog'), 'Wyloguj ze wszystkich urządzeń')
  // Signing out on the phone ends the owner's session on the tablet too. The half-filled dialog
  // has to go with it, and the tablet falls to the manager, who is still signed in there.
  await typed.waitFor({ state: 'detached' })
  await tablet.getByText(`Teraz pracuje tu ${nameOf('manager')}.`).waitFor()
  await press(tablet, 'Menu')
  await tablet.getByRole('navigation').getByText(nameOf('manager')).waitFor()

  // Closes the menu that was opened to read the name.
  await tablet.keyboard.press('Escape')
  await typeSupplier()
  // Tabs of one context share their storage and cookies. When the waiter joins in the second tab,
  // the first has to follow to the waiter's board, even with a dialog half filled.
  const secondTab = await tablet.context().newPage()
  await secondTab.goto('/manager')
  await joinDevice(secondTab, 'waiter')
  await secondTab.waitForURL('**/desk')
  await tablet.waitForURL('**/desk')
})

test('what is saved as a session ends elsewhere never counts as the next person’s', async () => {
  const venue = new JourneyVenue()
  const tablet = await sharedTablet(venue, 'manager')
  await tablet.waitForURL('**/manager')
  await joinDevice(tablet, 'owner')
  await tablet.waitForURL('**/owner')
  await tablet.goto('/owner/suppliers')
  await press(tablet, 'Dodaj dostawcę')
  await tablet.getByRole('dialog').getByRole('textbox', { name: 'Nazwa' }).fill('Hurtownia Olgi')
  const phone = await venue.signIn('owner', 'phone')
  await phone.waitForURL('**/owner')
  await phone.goto('/settings')
  await press(phone, 'Wyloguj ze wszystkich urządzeń')

  // Holds back the answer about who is signed in, so that the save below falls between the end of
  // the owner's session and the moment when the tablet learns of it.
  await venue.simulate('/fault', { path: '/auth/me', delay: 60_000 })
  // The wait begins before the press that ends the sessions. Once the request is out, the tablet
  // is asking but does not know yet.
  const asked = tablet.waitForRequest('**/auth/me')
  await press(phone.getByRole('dialog'), 'Wyloguj ze wszystkich urządzeń')
  await asked
  await press(tablet.getByRole('dialog'), 'Zapisz')
  // Takes the delay away, after which the tablet can settle on the manager.
  await venue.simulate('/clear')
  await tablet.getByText(`Teraz pracuje tu ${nameOf('manager')}.`).waitFor()
  const sent = await venue.simulate<{ method: string; path: string }[]>('/requests')
  // The owner typed this supplier, so a POST sent after the change would go out in the manager's
  // session.
  expect(sent.filter(({ method, path }) => method === 'POST' && path === '/suppliers')).toEqual([])
})

test('an owner practises in all tabs or in none, and nothing of it reaches the venue', async () => {
  const venue = new JourneyVenue()
  const owner = await venue.signIn('owner')
  await owner.waitForURL('**/owner')
  const secondTab = await owner.context().newPage()
  await secondTab.goto('/owner/sales-counter')
  const pagers = secondTab.locator('[data-pagers-switch] input')
  await pagers.waitFor()

  await press(owner, 'Menu')
  await owner.getByRole('navigation').getByText('Poćwicz na kopii lokalu').click()
  await press(owner.getByRole('dialog'), 'Zacznij ćwiczyć')
  const mark = (page: Page) => page.locator('.zelu-train-wm')
  // Practice was started in one tab only, and its mark must show in both.
  await mark(owner).waitFor()
  await mark(secondTab).waitFor()

  await secondTab.goto('/owner/sales-counter')
  // This tap falls within the practice. Had it reached the venue, a PATCH of /venue would stand
  // among the requests read at the end.
  await pagers.click()
  await press(secondTab, 'Menu')
  await secondTab.getByRole('navigation').getByText('Zakończ ćwiczenia').click()
  await mark(secondTab).waitFor({ state: 'detached' })
  await mark(owner).waitFor({ state: 'detached' })
  const sent = await venue.simulate<{ method: string; path: string }[]>('/requests')
  expect(sent.filter(({ method, path }) => method === 'PATCH' && path === '/venue')).toEqual([])
})

test('while another person takes over, no tap counts as theirs', async () => {
  const venue = new JourneyVenue()
  const tablet = await sharedTablet(venue, 'waiter')
  await tablet.waitForURL('**/desk')
  await joinDevice(tablet, 'kitchen')
  const ready = ticket(tablet, 'Margherita').getByRole('button', { name: 'Gotowe do odbioru' })
  // Measured before the handover, because the taps below go to a point on the screen and hit
  // whatever is there by then.
  const place = await ready.boundingBox()
  await venue.simulate('/fault', { path: '/auth/switch', delay: 1500, times: 1 })
  await tablet
    .getByRole('main')
    .getByRole('button', { name: nameOf('waiter') })
    .click()
  // The answer to the switch is still held back while four taps, each held for 100 ms, land 10
  // pixels inside the corner of where the button stood.
  for (let taps = 0; taps < 4; taps++) {
    await tablet.mouse.click((place?.x ?? 0) + 10, (place?.y ?? 0) + 10, { delay: 100 })
  }
  await tablet.getByRole('heading', { name: 'Sala główna', exact: true }).waitFor()
  const { history } = await venue.booksOf('6', tablet)
  // The Margherita belongs to table 6, so a tap that counted would have left a ready event in its
  // books.
  expect(history.filter((event) => event.includes('ready'))).toEqual([])
})

test('what was changed a moment before goes to the venue that it was meant for', async () => {
  const venue = new JourneyVenue()
  const owner = await venue.signIn('founder')
  await owner.getByText('Demo nad Wisłą').click()
  await owner.waitForURL('**/owner')
  await owner.goto('/owner/sales-counter')
  // Nothing here waits for the change to be stored before the venue is switched, so the
  // application itself has to send it in time.
  await owner.locator('[data-pagers-switch] input').click()
  await press(owner, 'Menu')
  await owner.getByRole('navigation').getByRole('button', { name: 'Demo nad Wisłą' }).click()
  await owner.getByText('Demo w parku').click()
  await owner.waitForURL('**/owner')
  const sent = await venue.simulate<{ method: string; path: string }[]>('/requests')
  const writes = sent.map(({ method, path }) => `${method} ${path}`)
  // The first choice of a venue begins the day.
  const changes = writes.filter((write) => /PATCH .venue$|active-venue/.test(write))
  // Without the first choice, two writes remain, and their order matters: after the switch, the
  // same PATCH would change the other venue.
  expect(changes.slice(1)).toEqual(['PATCH /venue', 'POST /auth/active-venue'])
})

test('a page that the browser brings back shows nothing of who has signed out since', async () => {
  const tablet = await new JourneyVenue().signIn('waiter')
  await seesOnlyOwnBoard(tablet, 'waiter')
  const comeBack = (signedOut: boolean) =>
    tablet.evaluate((isOut) => {
      // Plays the browser's back-forward cache with hand-made events: persisted says that the page
      // was kept whole and comes back without being loaded again.
      dispatchEvent(new PageTransitionEvent('pagehide', { persisted: true }))
      // On a later page.
      if (isOut) for (const key of ['logged', 'userID']) localStorage.removeItem(key)
      dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }))
      // Read in the same turn as the event, so the page has to be hidden by its own listener, with
      // no time to ask the server first.
      return getComputedStyle(document.documentElement).opacity
    }, signedOut)
  expect(await comeBack(false)).toBe('1')
  expect(await comeBack(true)).toBe('0')
  await tablet.getByRole('textbox', { name: 'Adres e-mail' }).waitFor()
})

/**
 * Three of the four share the path /desk, so the address does not tell whose board is open; the
 * heading does.
 */
const crew = {
  waiter: { name: 'Kasia', path: '/desk', board: 'Sala główna' },
  kitchen: { name: 'Piotr', path: '/desk', board: 'Kuchnia gorąca' },
  bar: { name: 'Basia', path: '/desk', board: 'Bar' },
  manager: { name: 'Marek', path: '/manager', board: 'Panel menadżera' },
}
type Person = keyof typeof crew

/** Everybody hands over to everybody once. */
const round: Person[] = [
  ...(['kitchen', 'bar', 'manager', 'waiter'] as const),
  ...(['bar', 'kitchen', 'waiter', 'manager'] as const),
  ...(['bar', 'waiter', 'kitchen', 'manager'] as const),
]

test.each(['phone', 'tablet'] as const)(
  'a %s goes round the crew, and everybody finds their own first board',
  async (device) => {
    const venue = new JourneyVenue()
    const page = await venue.newDevice(device)
    await page.evaluate(() => localStorage.setItem('shareDevice', '1'))
    await page.reload()
    await fillSignIn(page, 'waiter')
    await seesOnlyOwnBoard(page, 'waiter')
    for (const person of ['kitchen', 'bar', 'manager', 'waiter'] as const) {
      // The waiter signed in first and is already on the device, so a press on the name is enough;
      // the other three have to join.
      if (person === 'waiter') await takeOver(page, person)
      else await joinDevice(page, person)
      await seesOnlyOwnBoard(page, person)
    }

    // The round begins with the waiter at work, because the loop above ended there.
    for (const person of round) {
      await takeOver(page, person)
      await seesOnlyOwnBoard(page, person)
    }
  },
)

/**
 * Works only for somebody who has already joined the device, since the menu has to offer a button
 * with their name.
 */
async function takeOver(page: Page, person: Person) {
  await press(page, 'Menu')
  await page.getByRole('navigation').getByRole('button', { name: crew[person].name }).click()
}

async function seesOnlyOwnBoard(page: Page, person: Person) {
  const { board, path } = crew[person]
  const headings = page.getByRole('main').getByRole('heading')
  await page.waitForURL(`**${path}`)
  await headings.filter({ hasText: board }).first().waitFor()
  const others = Object.values(crew).filter((other) => other.board !== board)
  for (const other of others) {
    // The page of the one before may still be on its way out.
    const strange = headings.filter({ hasText: other.board, visible: true })
    await expect.poll(() => strange.count()).toBe(0)
  }
}
