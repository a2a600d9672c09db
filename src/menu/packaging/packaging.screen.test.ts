import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { PackagingOption } from '../editor/records'
import MenuEditorPage from '../editor/MenuEditorPage.vue'

beforeEach(() => simulate('/reset'))

const dialog = page.getByRole('dialog')
const packaging = dialog.getByRole('region', { name: 'Opakowania na wynos' })
const save = dialog.getByRole('button', { name: 'Zapisz' })
const sent = async (call: string) => (await requestsTo(call)).map(({ body }) => body)

async function add(product: RegExp) {
  await packaging.getByRole('combobox', { name: 'Dodaj opakowanie', exact: true }).click()
  await page.getByRole('option', { name: product }).click()
}

test('a dish is packed as its category says, unless it has a list of its own', async () => {
  await renderScreen(MenuEditorPage, { as: 'owner', path: '/owner/menu' })
  await page.getByRole('button', { name: 'Edytuj kategorię: ZUPY' }).click()
  await packaging.getByRole('button', { name: /^Usuń/ }).first().click()
  await add(/^Pojemnik obiadowy/)
  await packaging.getByRole('textbox', { name: /^Ile sztuk: Pojemnik obiadowy/ }).fill('2')
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(await sent('PUT /menu/categories/zupy/packaging')).toEqual([
    { items: [{ productId: expect.any(String), qty: 2 }] },
  ])

  await page.getByRole('searchbox').fill('żurek')
  const edit = page.getByRole('button', { name: 'Edytuj pozycję: Żurek na zakwasie' })
  await edit.click()
  await expect.element(packaging.getByText('Jak w kategorii: Pojemnik obiadowy ×2')).toBeVisible()
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(await sent('PUT /menu/items/')).toEqual([])

  await edit.click()
  await packaging.getByRole('checkbox', { name: 'To danie pakujemy inaczej' }).click()
  await expect.element(packaging.getByText('Bez pakowania')).toBeVisible()
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(await sent('PUT /menu/items/')).toEqual([{ own: true, items: [] }])
})

test('a category keeps the packaging that somebody else has chosen meanwhile', async () => {
  await renderScreen(MenuEditorPage, { as: 'owner', path: '/owner/menu' })
  const edit = page.getByRole('button', { name: 'Edytuj kategorię: ZUPY' })
  await edit.click()
  await expect.element(packaging).toBeVisible()
  await dialog.getByRole('button', { name: 'Anuluj' }).click()
  await expect.element(dialog).not.toBeInTheDocument()

  const options = await apiCall<PackagingOption[]>('/products/packaging-options')
  const items = [{ productId: options.find(({ bag }) => !bag)?.id, qty: 7 }]
  await apiCall('/menu/categories/zupy/packaging', { method: 'PUT', body: { items } })
  await edit.click()
  await expect.element(packaging).toBeVisible()
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(await sent('PUT /menu/categories/zupy/packaging')).toEqual([{ items }, { items }])
})

test('packaging that was stored without an answer can be changed back', async () => {
  await renderScreen(MenuEditorPage, { as: 'owner', path: '/owner/menu' })
  await page.getByRole('searchbox').fill('żurek')
  await page.getByRole('button', { name: 'Edytuj pozycję: Żurek na zakwasie' }).click()
  const own = packaging.getByRole('checkbox', { name: 'To danie pakujemy inaczej' })
  await own.click()
  await simulate('/fault', { path: '/menu/items', method: 'PUT', lose: true })
  await save.click()
  await expect.element(dialog.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  await own.click()
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect((await sent('PUT /menu/items/')).at(-1)).toEqual({ own: false, items: [] })
})

test('packaging that could not be read is left alone', async () => {
  await simulate('/fault', { path: '/menu/packaging', status: 500 })
  await renderScreen(MenuEditorPage, { as: 'owner', path: '/owner/menu' })
  await page.getByRole('button', { name: 'Edytuj kategorię: ZUPY' }).click()
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(await sent('PATCH /menu/categories/zupy')).toHaveLength(1)
  expect(await sent('PUT /menu/categories/zupy/packaging')).toEqual([])
})
