import { beforeEach, expect, test } from 'vitest'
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
  await button('Anuluj').click()
  await expect.element(bag).toBeVisible()
  await button('Zamknij').click()
  await button('Odrzuć').click()
  await expect.element(bag).not.toBeInTheDocument()
})
