/*
 * Follows one message from a waiter's phone to the kitchen's screen and its confirmation back to
 * the phone, where the sender's dialog has stayed open all along.
 */
import { test } from 'vitest'
import { nameOf } from '../../platform/seed/people.ts'
import { JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

test('a waiter writes to the cook, who sees it at once and says so', async () => {
  const venue = new JourneyVenue()
  const phone = await venue.signIn('waiter', 'phone')
  const kitchen = await venue.signIn('kitchen')
  // The kitchen is at its desk before anything is written, so the message has to reach a page that
  // is already open.
  await kitchen.waitForURL('**/desk')

  await phone.getByTitle('Komunikat do kogoś').click()
  await phone.getByRole('dialog').getByText(nameOf('kitchen')).click()
  await phone.getByRole('dialog').getByRole('textbox').fill('Stolik 7: bez glutenu')
  await phone.getByRole('button', { name: 'Wyślij' }).click()

  const message = kitchen.getByRole('dialog', { name: nameOf('waiter') })
  await message.getByText('Stolik 7: bez glutenu').waitFor({ timeout: 20_000 })
  await message.getByRole('button', { name: 'OK, wiem' }).click()
  await message.waitFor({ state: 'hidden' })
  await phone
    .getByRole('dialog')
    .getByText(`${nameOf('kitchen')} — przeczytane`)
    .waitFor()
})
