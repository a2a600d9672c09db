/*
 * Opens two pages of a newly joined venue while the file with most texts never arrives, and looks
 * for bare keys such as SET_SEC_LOOK in what is shown.
 */
import { expect, test } from 'vitest'
import { join } from './opening.ts'
import { JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

test('the people of a new venue read no keys while most texts are still on their way', async () => {
  const phone = await join(new JourneyVenue(), 'opening@demo.pl', 'Nadia')
  await phone.getByText('Sprzedajesz na wynos?').waitFor()
  // A handler that does nothing leaves the request hanging. It is set after joining, which may
  // still use every text.
  await phone.route('**/assets/polish-*.js', () => {})
  for (const [path, shown] of [
    ['/owner', 'Panel menadżera'],
    ['/desk', 'Wszystko zrobione — nic nie czeka'],
  ] as const) {
    await phone.goto(path, { waitUntil: 'commit' })
    await phone.getByText(shown, { exact: true }).first().waitFor()
    expect(await phone.locator('body').innerText()).not.toMatch(/\b[A-Z]+_[A-Z_]+\b/)
  }
})
