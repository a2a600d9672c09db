/*
 * Drives the product picker in a browser: searching, choosing, and keeping its height meanwhile.
 * Each test opens it with a fixed set of cards and reads what it shows; the first also follows
 * which ids it emits.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderScreen } from '../../tests/screens/renderScreen'
import type { PickableProduct } from './productOptions'
import StockProductPicker from './StockProductPicker.vue'

/**
 * Two names share the words of the search, so both must be found while the milk drops out.
 */
const items: PickableProduct[] = [
  { id: 'milk', name: 'Mleko', unit: 'l', ingredientPerUnit: 1000, ingredientUnit: 'ml' },
  {
    id: 'slices',
    name: 'Ser żółty plastry',
    unit: 'szt',
    ingredientPerUnit: 250,
    ingredientUnit: 'g',
  },
  { id: 'block', name: 'Ser żółty blok', unit: 'kg', ingredientPerUnit: 1000, ingredientUnit: 'g' },
]

const field = page.getByRole('combobox', { name: 'Karta towaru' })

/**
 * The returned array goes on filling as the picker emits. A pick isn't fed back into `modelValue`,
 * which stays as it was given.
 */
async function open(modelValue: string | null) {
  const picked: (string | null)[] = []
  const onPick = (id: string | null) => picked.push(id)
  const props = { items, modelValue, ariaLabel: 'Karta towaru', 'onUpdate:modelValue': onPick }
  await renderScreen(StockProductPicker, { props })
  return picked
}

test('a card is found by words in any order; Enter takes the first, and the box is free again', async () => {
  const picked = await open(null)
  // Neither the order of the words nor the Polish letters match the names, yet żółty has to be
  // found by zolty.
  await field.fill('zolty ser')
  await expect.element(page.getByRole('option')).toHaveLength(2)
  await expect.element(page.getByText('1 szt = 250 g')).toBeVisible()
  await userEvent.keyboard('{Enter}')
  // One pick, and of the first match: the slices stand before the block in `items`.
  await expect.poll(() => picked).toEqual(['slices'])
  await expect.element(field).toHaveValue('')

  await field.fill('ser x')
  await expect.element(page.getByText('Brak karty o takiej nazwie')).toBeVisible()
})

test('what is chosen says how much it holds', async () => {
  await open('slices')
  await expect.element(page.getByText('Ser żółty plastry · 1 szt = 250 g')).toBeVisible()
})

test('what lies below the field stays where it is while another card is looked for', async () => {
  // A narrow screen and a long name leave the chosen text the least room.
  await page.viewport(360, 600)
  const long = { id: 'long', name: 'Ser żółty dojrzewający w plastrach krojonych', unit: 'kg' }
  const props = { items: [...items, long], modelValue: 'long', ariaLabel: 'Karta towaru' }
  await renderScreen(StockProductPicker, { props })
  // Measures the whole input at the moment of the call, so anything that makes it grow around the
  // box counts too.
  const height = () => field.element().closest('.v-input')?.getBoundingClientRect().height
  await expect.element(page.getByText('Ser żółty dojrzewający')).toBeVisible()
  // Taken before the click, as the measure for both the opened list and the typed search.
  const resting = height()
  await page.getByText('Ser żółty dojrzewający').click()
  await expect.element(page.getByRole('option').first()).toBeVisible()
  expect(height()).toBe(resting)
  await field.fill('mle')
  await expect.element(page.getByRole('option')).toHaveLength(1)
  expect(height()).toBe(resting)
})
