/*
 * A shift passes from Piotr to Wojtek in three steps: Piotr asks, Wojtek agrees through the link
 * he was mailed, and Marek approves. The shift's id, read at the start, follows it from Piotr's
 * list to the manager's schedule. Each person waits for the previous one's answer to appear before
 * acting.
 */
import { expect, test } from 'vitest'
import { JourneyVenue, press, useBrowser } from './venue.ts'

useBrowser()

test('a shift goes from one cook to another, who isn’t signed in, once the manager allows it', async () => {
  const venue = new JourneyVenue()
  // Whatever the clock says, people can be asked.
  await venue.simulate('/night', { on: false })
  const [piotr, marek] = await Promise.all([
    venue.signIn('kitchen', 'phone'),
    venue.signIn('manager'),
  ])
  await marek.waitForURL('**/manager')
  await piotr.getByRole('button', { name: 'Menu', exact: true }).waitFor()
  await piotr.goto('/me')
  // On the later ones Wojtek works himself.
  const given = piotr.locator('[data-me-shift]').filter({ hasText: 'Oddaj albo zamień' }).first()
  // Read before anything is pressed, because the button by which the shift is found may be gone
  // afterwards.
  const id = await given.getAttribute('data-me-shift')
  await press(given, 'Oddaj albo zamień')
  await piotr.getByText('Oddaj zmianę', { exact: true }).click()
  await piotr
    .getByRole('dialog')
    .getByRole('button', { name: /^Zapytaj/ })
    .click()
  await piotr.getByText('Czeka na odpowiedź').waitFor()

  const messages = await venue.simulate<{ email: string; link: string }[]>('/mail')
  const asked = messages.find(({ email, link }) => email === 'cook@demo.pl' && /^.shift/.test(link))
  // This device never signs in; the link alone brings Wojtek to the question.
  const wojtek = await venue.newDevice('phone')
  await wojtek.goto(asked?.link ?? '')
  await press(wojtek, 'Biorę')
  await wojtek.getByText('teraz zatwierdza menadżer').waitFor()
  await piotr.getByText('Wojtek się zgadza').waitFor()

  await press(marek.getByRole('dialog'), 'Zatwierdź')
  await piotr.getByText('Zatwierdzone: Marek').waitFor()
  // count doesn't wait, so it may only be asked once the approval is shown.
  expect(await piotr.locator(`[data-me-shift="${id}"]`).count()).toBe(0)
  await wojtek.reload()
  await wojtek.getByText('Zmiana jest Twoja').waitFor()
  await marek.goto('/schedule')
  const row = marek.getByRole('row').filter({ has: marek.getByText('Wojtek', { exact: true }) })
  // Some shift has to be drawn first, or the count below would find an empty table and turn the
  // page too early.
  await marek.locator('[data-shift]').first().waitFor()
  const taken = row.locator(`[data-shift="${id}"]`)
  // At the end of a week it stands in the next one.
  if (!(await taken.count())) await press(marek, 'Następny okres')
  await taken.waitFor()
})
