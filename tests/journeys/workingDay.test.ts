/*
 * Checks how the application treats people at the edges of a working day: before it opens, when
 * something is refused, on an unknown device and on a shared one. Each test signs its people in at
 * a fresh venue, brings about the situation with `simulate` and follows it on their screens. Where
 * something must not be shown, a sign that the screen is ready is awaited first, because a count
 * doesn't wait.
 */
import { expect, test } from 'vitest'
import { nameOf } from '../../platform/seed/people.ts'
import { JourneyVenue, fillSignIn, joinDevice, useBrowser } from './venue.ts'

useBrowser()

test('the manager closes and opens the day, and the waiter’s tablet follows', async () => {
  const venue = new JourneyVenue()
  const [waiter, owner, manager] = [
    await venue.signIn('waiter'),
    await venue.signIn('owner', 'phone'),
    await venue.signIn('manager'),
  ]
  await waiter.waitForURL('**/desk')

  await venue.simulate('/hours', { status: 'open' })
  // Seated guests are sent off before the manager ends the day.
  await venue.simulate('/last-guests-leave')
  await manager.getByRole('button', { name: 'Status' }).click()
  await manager.getByRole('button', { name: 'Zakończ dzień', exact: true }).click()
  await manager.getByText('Dzień pracy niezaczęty').waitFor()

  // A locator is looked up anew at each use, so this one serves for the heading's coming and going
  // throughout the test.
  const closed = waiter.getByRole('heading', { name: 'Dzień pracy jeszcze nierozpoczęty' })
  await waiter.getByRole('button', { name: '1 Wolny', exact: true }).click()
  await closed.waitFor()
  // The notice covers the board but not the waiter's own affairs: the schedule opens without it,
  // and going back to `/waiter` brings it up again.
  await waiter.getByRole('button', { name: 'Mój grafik' }).click()
  await closed.waitFor({ state: 'hidden' })
  await waiter.goto('/waiter')
  await closed.waitFor()
  // Whoever took cash counts it once the guests are gone.
  await waiter.getByRole('button', { name: 'Czas pracy' }).click()
  await waiter.getByRole('button', { name: 'Rozlicz gotówkę' }).click()
  await waiter.getByRole('textbox', { name: 'Policzone' }).fill('500')
  await waiter.getByRole('button', { name: 'Rozlicz', exact: true }).click()
  await waiter.getByRole('button', { name: 'Gotowe' }).click()
  await waiter.goto('/waiter')
  await closed.waitFor()

  await owner.goto('/desk')
  await owner.getByRole('button', { name: 'Menu' }).first().waitFor()
  // The closed day holds up the waiter but not the owner, who may look at the board.
  expect(await owner.getByText('Dzień pracy jeszcze nierozpoczęty').count()).toBe(0)

  // Whoever looks at something else meanwhile goes on from there without another word.
  await waiter.getByRole('button', { name: 'Mój grafik' }).click()
  await manager.getByRole('button', { name: 'Rozpocznij dzień', exact: true }).click()
  await manager.getByText('Dzień pracy trwa').waitFor()
  // The waiter's page isn't reloaded after the day has begun, so the news must have reached the
  // running application.
  await waiter.getByRole('button', { name: 'Ekran główny' }).click()
  await waiter.getByRole('button', { name: '1 Wolny', exact: true }).waitFor()
  await closed.waitFor({ state: 'hidden' })
})

test('a courier who can’t begin before the venue opens reads why above the other ways', async () => {
  const venue = new JourneyVenue()
  await venue.simulate('/day', { open: false })
  const refusal = { status: 409, error: 'COURIER_CONFIRM_FORBIDDEN' }
  // Only the courier's own request is refused; signing in and the rest of the page work as usual.
  await venue.simulate('/fault', { path: '/delivery/ready', method: 'POST', ...refusal })
  const courier = await venue.signIn('courier', 'phone')
  const overlay = courier.getByRole('dialog')
  await overlay.getByRole('button', { name: 'Jestem gotowy do dostaw' }).click()
  const reason = overlay.getByRole('alert')
  await reason.waitFor()
  const [above, below] = [
    await reason.boundingBox(),
    await overlay.getByRole('button', { name: 'Rezerwacje' }).boundingBox(),
  ]
  // The reason must end where the button begins or higher: at y 100 with a height of 40, the
  // button may start at 140. A reason without a box counts as endless and fails.
  expect((above?.y ?? 0) + (above?.height ?? Infinity)).toBeLessThanOrEqual(below?.y ?? 0)
})

test('a refusal pushes no other reason under the finger that marks why somebody didn’t come', async () => {
  const venue = new JourneyVenue()
  const manager = await venue.signIn('manager', 'phone')
  await manager.waitForURL('**/manager')
  await manager.goto('/manager/roster')
  await manager
    .getByRole('button', { name: /^Nie ma w pracy/ })
    .first()
    .click()
  const question = manager.getByRole('dialog')
  const reason = question.getByText('L4')
  await venue.simulate('/fault', { path: '/schedule/marks', status: 409, error: 'FORBIDDEN' })
  // Once the dialog has come to rest.
  await reason.click({ trial: true })
  const before = await reason.boundingBox()
  await reason.click()
  await question.getByRole('alert').waitFor()
  // Compares place and size, so even a shift by one pixel fails.
  expect(await reason.boundingBox()).toEqual(before)
})

test('a device that the venue doesn’t know gets in by a pairing code', async () => {
  const venue = new JourneyVenue()
  // Locked before anybody signs in, so the new phone is unknown from its first page on.
  const { code } = await venue.simulate<{ code: string }>('/device-lock', { on: true })
  const waiter = await venue.signIn('waiter', 'phone')
  await waiter.getByRole('heading', { name: 'To urządzenie nie jest dozwolone' }).waitFor()
  await waiter.getByRole('textbox', { name: 'Wpisz kod' }).fill('000000')
  await waiter.getByRole('button', { name: 'Sparuj' }).click()
  await waiter.getByText('Kod nieprawidłowy lub wygasł').waitFor()
  // The spaces stand for a code pasted carelessly, and this time Enter sends it instead of the
  // button.
  await waiter.getByRole('textbox', { name: 'Wpisz kod' }).fill(` ${code} `)
  await waiter.getByRole('textbox', { name: 'Wpisz kod' }).press('Enter')
  await waiter.getByRole('heading', { name: 'Sala główna' }).first().waitFor()
  // Lets requests still under way finish, so that a late refusal would have put the heading back
  // before it is counted.
  await waiter.waitForLoadState('networkidle')
  expect(await waiter.getByText('To urządzenie nie jest dozwolone').count()).toBe(0)
})

test('two people share a tablet without a password', async () => {
  const venue = new JourneyVenue()
  const tablet = await venue.newDevice()
  // Storage belongs to the page's origin, so the page is opened first. The reload then starts the
  // application with the setting in place, before anyone signs in.
  await tablet.evaluate(() => localStorage.setItem('shareDevice', '1'))
  await tablet.reload()
  await fillSignIn(tablet, 'waiter')
  await tablet.waitForURL('**/desk')

  const openDrawer = async () => {
    const menu = tablet.getByRole('button', { name: 'Menu', exact: true })
    // While one page gives way to another, both have such a button, and the old one's leads nowhere.
    await expect.poll(() => menu.count()).toBe(1)
    await menu.click()
  }
  await joinDevice(tablet, 'owner')
  await tablet.waitForURL('**/owner')
  await openDrawer()
  await tablet.getByText('Podgląd panelu').waitFor()

  // The waiter's last question comes back late, when the owner has handed the tablet over again.
  await venue.simulate('/fault', { path: '/auth/me', delay: 1500, times: 1 })
  await tablet.getByRole('navigation').getByText(nameOf('waiter')).click()
  await tablet.waitForURL('**/desk')
  await openDrawer()
  await tablet.getByText('Historia').waitFor()
  expect(await tablet.getByText('Podgląd panelu').count()).toBe(0)
  // The stored role has to match the person now at the tablet, not only what the drawer shows.
  expect(await tablet.evaluate(() => localStorage.getItem('venueRole'))).toBe('waiter')
})
