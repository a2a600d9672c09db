import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { OptionGroup } from '../editor/records'
import MenuOptionsEditor from './MenuOptionsEditor.vue'

beforeEach(() => simulate('/reset'))

const dialog = page.getByRole('dialog')
const save = page.getByRole('button', { name: 'Zapisz' })
const group = (name: string) => dialog.getByRole('region', { name })

async function openEditor(target: object) {
  const open = ref(true)
  const owner = defineComponent(
    () => () =>
      h(MenuOptionsEditor, {
        ...target,
        modelValue: open.value,
        'onUpdate:modelValue': (next: boolean) => (open.value = next),
      }),
  )
  return renderScreen(owner, { as: 'owner' })
}

test('an owner asks one more thing; the questions of the category stay its own', async () => {
  await openEditor({ itemId: 'burger-klasyczny', itemName: 'Burger klasyczny' })
  await expect.element(dialog.getByText('Z kategorii: Do środka (Boczek,')).toBeVisible()
  await page.getByRole('button', { name: 'Dodaj pytanie' }).click()
  await group('Pytanie').getByRole('textbox', { name: 'Pytanie' }).fill('Sos')
  const sauce = group('Sos')
  await sauce.getByRole('textbox', { name: 'Nazwa' }).fill('bez sałaty')

  // Whoever names an ingredient of the recipe mostly wants the dish without it.
  await sauce.getByRole('button', { name: 'Dodaj składnik' }).click()
  await sauce.getByRole('combobox', { name: 'Składnik' }).fill('sałata')
  await page
    .getByRole('option', { name: /^Sałata/ })
    .first()
    .click()
  await expect.element(sauce.getByRole('textbox', { name: /^Ilość/ })).toHaveValue('-20')

  await simulate('/fault', {
    method: 'PUT',
    status: 400,
    error: 'OPTION_MIN_TOO_HIGH',
    times: 1,
  })
  await save.click()
  await expect.element(dialog.getByText('Gość musiałby wybrać więcej')).toBeVisible()

  // Stored without an answer, and corrected: nobody else has changed anything.
  await simulate('/fault', { method: 'PUT', lose: true })
  await save.click()
  await expect.element(dialog.getByText(/nie odpowiada/)).toBeVisible()
  await simulate('/clear')
  await sauce.getByRole('textbox', { name: 'Nazwa' }).fill('bez sałaty i sosu')
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()

  const stored = await apiCall<OptionGroup[]>('/menu/items/burger-klasyczny/options')
  const own = stored.filter(({ fromCategoryId }) => !fromCategoryId)
  expect(own.at(-1)).toMatchObject({ name: 'Sos', options: [{ name: 'bez sałaty i sosu' }] })
  expect(stored.length).toBeGreaterThan(own.length)
})

test('questions that could not be read are never replaced', async () => {
  await simulate('/fault', { path: '/menu/categories', status: 500, times: 1 })
  await openEditor({ categoryId: 'burgery', categoryItemIds: [] })
  await expect.element(dialog.getByRole('alert')).toBeVisible()
  await expect.element(save).toBeDisabled()
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(group('Do środka')).toBeVisible()

  await page.getByRole('checkbox', { name: 'Gość składa danie sam' }).click()
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()
  const [change] = await requestsTo('PATCH /menu/categories/burgery')
  expect(change?.body).toEqual({ configurable: true })
})

test('what a colleague asks meanwhile stays; where both changed the questions, people choose', async () => {
  const path = '/menu/items/burger-klasyczny/options'
  const own = async () =>
    (await apiCall<OptionGroup[]>(path)).filter(({ fromCategoryId }) => !fromCategoryId)
  const names = async () => (await own()).map(({ name }) => name)
  async function colleagueAsks(name: string) {
    const options = [{ name: 'tak', priceDelta: 2, isActive: true }]
    const groups = [...(await own()), { name, selectionType: 'single', options }]
    await apiCall(path, { method: 'PUT', body: { groups } })
  }

  const target = { itemId: 'burger-klasyczny', itemName: 'Burger klasyczny' }
  const screen = await openEditor(target)
  await expect.element(save).toBeEnabled()
  const before = await names()
  await colleagueAsks('Frytki?')
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(await names()).toEqual([...before, 'Frytki?'])
  await screen.unmount()

  await openEditor(target)
  await group('Frytki?').getByRole('button', { name: 'Usuń: Frytki?' }).click()
  await colleagueAsks('Sos?')
  await save.click()
  const question = page.getByRole('dialog').filter({ hasText: 'Zostaw moje' })
  await expect.element(question).toHaveTextContent('Sos?: tak 2,00 zł')
  await question.getByRole('button', { name: 'Weź zapisane' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(await names()).toEqual([...before, 'Frytki?', 'Sos?'])
})
