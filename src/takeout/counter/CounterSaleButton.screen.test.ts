/*
 * Opens the counter sale from its button and tries to leave it with something in the bag. What the
 * till asks depends on the state of the sale: one that was never sent can be thrown away, while
 * one whose answer got lost may be booked already.
 */
import { beforeEach, expect, test } from 'vitest'
import { loadVenueChannels } from '@/core/session/channels'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import CounterSaleButton from './CounterSaleButton.vue'

beforeEach(() => simulate('/reset'))

test('a filled bag is thrown away only by those who say so', async () => {
  const { getByRole } = await renderScreen(CounterSaleButton, { as: 'waiter' })
  const button = (name: string) => getByRole('button', { name, exact: true })
  await button('Sprzedaż przy ladzie').click()
  await getByRole('listitem').getByRole('button', { name: 'Carpaccio z buraka' }).first().click()
  const bag = getByRole('region', { name: 'Do zapłaty' })
  await expect.element(bag).toBeVisible()

  await button('Zamknij').click()
  // Backing out of the question must leave the bag as it was.
  await button('Anuluj').click()
  await expect.element(bag).toBeVisible()
  await button('Zamknij').click()
  await button('Odrzuć').click()
  await expect.element(bag).not.toBeInTheDocument()
})

test('whoever leaves a sale that may be booked isn’t told that it wasn’t sent', async () => {
  const { getByRole } = await renderScreen(CounterSaleButton, { as: 'waiter' })
  const button = (name: string) => getByRole('button', { name, exact: true })
  await button('Sprzedaż przy ladzie').click()
  await getByRole('listitem').getByRole('button', { name: 'Carpaccio z buraka' }).first().click()
  await loadVenueChannels()
  // A sale that is served here can't be paid before it has a pager.
  await button('12').click()
  // The answer is lost and not refused, so the till can't know whether the sale was booked.
  await simulate('/fault', { path: '/counter/sale', lose: true })
  const bag = getByRole('region', { name: 'Do zapłaty' })
  await bag.getByRole('button', { name: 'Karta' }).click()
  await expect.element(bag).toHaveTextContent('Nie wiemy, czy ta sprzedaż doszła')
  await simulate('/clear')
  await button('Zamknij').first().click()
  // Found by its title: this must be the question about the doubtful sale, not the one that offers
  // to discard the bag.
  const question = getByRole('dialog', { name: /^Nie wiemy, czy ta sprzedaż doszła/ })
  await question.getByRole('button', { name: 'Zamknij' }).click()
  await expect.element(bag).not.toBeInTheDocument()
})
