/*
 * Runs the takeout rules page as the owner against a simulated backend and judges it by the
 * requests that it sends. Saving happens without a button, on ticking a box or leaving a field, so
 * the tests poll for the latest request body instead of reading it once.
 */
import { beforeEach, expect, test } from 'vitest'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import TakeoutRulesPage from './TakeoutRulesPage.vue'

beforeEach(() => simulate('/reset'))

test('platforms stand in their own order, each with the courier who usually comes', async () => {
  const { getByRole } = await renderScreen(TakeoutRulesPage, { as: 'owner' })
  // Ticked in the opposite order to the one expected below, where `bolt` stands before
  // `restaumatic`.
  await getByRole('checkbox', { name: 'Restaumatic' }).click()
  await getByRole('checkbox', { name: 'Bolt Food' }).click()
  const sent = async () => (await requestsTo('PATCH /venue')).at(-1)?.body
  await expect.poll(sent).toMatchObject({
    aggregatorProviders: [
      { key: 'pyszne', courier: 'mixed' },
      { key: 'glovo', courier: 'theirs' },
      { key: 'bolt', courier: 'theirs' },
      { key: 'restaumatic', courier: 'ours' },
    ],
  })
})

test('an emptied price means packaging for nothing, and a refused one is told', async () => {
  const { getByRole } = await renderScreen(TakeoutRulesPage, { as: 'owner' })
  const price = getByRole('textbox', { name: 'Cena dla gościa: Pudełko na pizzę 32 cm' })
  await expect.element(price).toHaveValue('2,50')
  await price.fill('')
  ;(price.element() as HTMLElement).blur()
  const sent = async () => (await requestsTo('PATCH /menu/packaging/prices')).at(-1)?.body
  await expect.poll(sent).toEqual({ guestPrice: null })

  // Enters and leaves the field without typing, which is enough to trigger whatever the page does
  // on blur.
  const pass = () => {
    ;(price.element() as HTMLElement).focus()
    ;(price.element() as HTMLElement).blur()
  }
  // The fault works once: the first attempt to store 3 is refused, and the second `pass` sends it
  // without typing it again.
  await simulate('/fault', { path: '/menu/packaging/prices', status: 500, times: 1 })
  await price.fill('3')
  pass()
  await expect.element(getByRole('alert').first()).toBeVisible()
  pass()
  await expect.poll(sent).toEqual({ guestPrice: 3 })

  // A colleague's price isn't put back by somebody who only passes through the field.
  await expect.element(getByRole('alert')).not.toBeInTheDocument()
  // Proving that nothing was sent needs a later event to wait for. The checkbox provides it: once
  // its request has arrived, the number of price requests must still be the same.
  const count = (await requestsTo('PATCH /menu/packaging/prices')).length
  pass()
  await getByRole('checkbox', { name: 'Bolt Food' }).click()
  await expect.poll(() => requestsTo('PATCH /venue')).toHaveLength(1)
  expect(await requestsTo('PATCH /menu/packaging/prices')).toHaveLength(count)
})

test('bags that couldn’t be read can be asked for again, and the one in use has its name', async () => {
  const bags = '/products/packaging-options'
  // Without `times`, the fault lasts until `/clear` below, so the retry button is pressed only
  // after that.
  await simulate('/fault', { path: bags, status: 500 })
  const { getByRole, getByText } = await renderScreen(TakeoutRulesPage, { as: 'owner' })
  await expect.element(getByText('Nie udało się wczytać: Torba na zamówienie')).toBeVisible()
  await simulate('/clear')
  await getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(getByRole('combobox', { name: 'Torba na zamówienie' })).toBeVisible()
  // Reading the bags again must not store anything in the venue.
  expect(await requestsTo('PATCH /venue')).toEqual([])
})
