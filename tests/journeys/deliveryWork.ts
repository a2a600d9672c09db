import type { Locator, Page } from 'playwright'
import { fillSignIn, press, type JourneyVenue } from './venue.ts'

const venuePlace = { latitude: 52.2297, longitude: 21.0122 }

/** A courier's phone, which knows where it is. */
export async function beginDelivering(
  venue: JourneyVenue,
  person: string,
  /** Its clock can be put forward. */
  { ownClock = false } = {},
): Promise<Page> {
  const phone = await venue.newDevice('phone')
  await phone.context().grantPermissions(['geolocation'])
  await phone.context().setGeolocation(venuePlace)
  if (ownClock) {
    await phone.clock.install()
    await phone.reload()
  }
  await fillSignIn(phone, person)
  await phone.getByRole('button', { name: /^Jestem gotow/ }).click()
  await phone.getByText('Dowozisz dziś').waitFor()
  return phone
}

export function delivery(page: Page, codes: string): Locator {
  return page.getByRole('article', { name: codes, exact: true })
}

/** From the counter to the guest, who pays what is owed. */
export async function bringToDoor(courier: Page, number: string) {
  const bag = delivery(courier, `#${number}`)
  for (const step of ['Biorę', 'Jadę', 'Dostarczone']) await press(bag, step)
  await press(courier.getByRole('dialog'), 'Dostarczone')
  await bag.waitFor({ state: 'hidden' })
}
