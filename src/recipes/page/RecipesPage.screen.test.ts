/*
 * Runs the whole recipes page in a browser against a simulated world, which is reset before each
 * test. A test opens the page through `openPage`, acts on it by role and visible Polish text, and
 * then mostly reads the stored recipe past the page, so that it checks what arrived and not only
 * what is shown. Calls to `apiCall` also play the colleague who writes at the same time. Faults
 * and delays are set by `simulate` on a path, and `/clear` takes them away within a test.
 */
import { beforeEach, expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { printedWindow } from '../../../tests/screens/printedWindow'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import type { VenueRole } from '@/core/session/roles'
import type { Ingredient, Recipe } from '../records'
import RecipesPage from './RecipesPage.vue'

beforeEach(() => simulate('/reset'))

/**
 * Asks the server directly, so an expectation can't be met by something that the page merely shows
 * and never sent.
 */
const recipeOf = (dish: string) => apiCall<Recipe>(`/menu/items/${dish}/recipe?withVersion=1`)

/**
 * The locators look for their element anew at each use. So `save` can be made before any recipe is
 * open, and a test can also expect it to be absent.
 */
async function openPage(as: VenueRole = 'kitchen', path = '/recipes') {
  const screen = await renderScreen(RecipesPage, { as, path })
  const { getByRole } = screen
  const picker = getByRole('combobox', { name: 'Wybierz danie albo półprodukt' })
  const save = getByRole('button', { name: 'Zapisz recepturę' })

  async function choose(name: string) {
    await picker.click()
    await picker.fill(name)
    // A name matches any option that contains it, so there may be several; the first is taken.
    await getByRole('option', { name }).first().click()
  }

  // Stops short of adding the line: ingredient and quantity are filled in, but nothing confirms
  // them. The test of the forgotten plus depends on that, everybody else wants `addLine`.
  async function writeLine(ingredient: string, quantity: number) {
    const select = getByRole('combobox', { name: 'Wpisz nazwę składnika' })
    await select.click()
    await select.fill(ingredient)
    await getByRole('option', { name: ingredient }).first().click()
    const amount = getByRole('textbox', { name: 'Ilość' })
    await amount.fill(String(quantity))
  }

  async function addLine(ingredient: string, quantity: number) {
    await writeLine(ingredient, quantity)
    // The focus is still in the quantity here, and Enter there adds the line.
    await userEvent.keyboard('{Enter}')
  }

  return { ...screen, picker, save, choose, writeLine, addLine }
}

test('a cook writes a recipe, sees its cost and portions, and a sale takes its goods to the gram', async () => {
  const { getByText, choose, addLine, save, container } = await openPage()
  await choose('Kotlet schabowy')
  // The stored lines must be on the screen before the cost is read. Otherwise `before` could be
  // the cost of a recipe still loading, and its arrival alone would change it.
  await expect.element(getByText('Schab z kością', { exact: true })).toBeVisible()
  const cost = () => container.querySelector('[data-cost] strong')?.textContent
  const before = cost()
  await addLine('Masło', 37)
  await expect.poll(cost).not.toBe(before)
  await save.click()
  // The sale below has to meet the stored recipe, so the test first waits until there is nothing
  // left to save.
  await expect.element(save).toBeDisabled()
  await expect.poll(() => container.querySelector('[data-portions]')?.textContent).toMatch(/≈ \d+/)

  // Read from the server each time, so the two calls give the stock before and after the sale.
  // Butter that isn't found counts as 0.
  const butter = async () => {
    const list = await apiCall<Ingredient[]>('/ingredients')
    return list.find(({ name }) => name.startsWith('Masło'))?.stockQuantity ?? 0
  }
  const stock = await butter()
  const order = { table: '4', dish: 'kotlet-schabowy', qty: 1 }
  const { itemIds } = await simulate<{ itemIds: string[] }>('/guest/order', order)
  // The dish goes through both steps, ready and then served, before the stock is compared.
  await apiCall(`/station/items/${itemIds[0]}/ready`, { method: 'PATCH' })
  await apiCall(`/sessions/items/${itemIds[0]}/served`, { method: 'PATCH' })
  // One portion of a recipe with 37 g of butter takes exactly 37, with no rounding.
  expect(await butter()).toBe(stock - 37)
})

test('the last ingredient is saved, also when its plus was forgotten', async () => {
  const { choose, writeLine, save } = await openPage()
  await choose('Kotlet schabowy')
  await writeLine('Masło', 12)
  await save.click()
  await expect.element(save).toBeDisabled()
  // The line typed last also stands last in the stored recipe.
  expect((await recipeOf('kotlet-schabowy')).lines.at(-1)).toMatchObject({ quantity: 12 })
})

test('a recipe is written by keyboard alone: name, quantity, and the next name', async () => {
  const { getByRole, choose, save } = await openPage()
  await choose('Panna cotta')
  const name = getByRole('combobox', { name: 'Wpisz nazwę składnika' })
  const quantity = getByRole('textbox', { name: 'Ilość' })
  await name.click()
  for (const [ingredient, amount] of [
    ['Mleko', '150'],
    ['Cukier', '30'],
  ] as const) {
    // Keys go to whatever has the focus, and the page moves it a moment after Enter. Without this
    // wait, "Cukier" could be typed into the quantity of the milk.
    await expect.element(name).toHaveFocus()
    await userEvent.keyboard(ingredient)
    // Enter chooses from the open list, so the option has to be there first.
    await expect.element(getByRole('option', { name: ingredient }).first()).toBeVisible()
    await userEvent.keyboard('{Enter}')
    await expect.element(quantity).toHaveFocus()
    await userEvent.keyboard(`${amount}{Enter}`)
  }
  await save.click()
  await expect.element(save).toBeDisabled()
  const { lines } = await recipeOf('panna-cotta')
  // The whole list is compared: a line added twice or left half written would show here.
  expect(lines.map((line) => [line.name, line.quantity])).toEqual([
    ['Mleko', 150],
    ['Cukier', 30],
  ])
})

test('the next dish is found by what is typed over the one that is open', async () => {
  const { getByRole, choose, picker } = await openPage()
  await choose('Panna cotta')
  for (const dish of ['Żurek na zakwasie', 'Kotlet schabowy']) {
    await picker.click()
    // The field isn't cleared first. Five letters, such as "Żurek", must replace the name of the
    // open dish and not be appended to it.
    await userEvent.keyboard(dish.slice(0, 5))
    await getByRole('option', { name: dish }).click()
    await expect.element(picker).toHaveValue(dish)
  }
})

test('what a colleague wrote meanwhile stays, and is asked about only where both changed it', async () => {
  const { getByText, getByRole, choose, addLine, save } = await openPage()
  const path = '/menu/items/kotlet-schabowy/recipe'
  await choose('Kotlet schabowy')
  await expect.element(getByText('Schab z kością', { exact: true })).toBeVisible()
  const { lines } = await recipeOf('kotlet-schabowy')
  // The colleague changes only the yield and sends the lines as they were, while the page changes
  // only the lines. The two don't collide, so saving asks nothing.
  await apiCall(path, { method: 'PUT', body: { lines, recipeYield: 2 } })
  await addLine('Masło', 5)
  await save.click()
  await expect.element(save).toBeDisabled()
  const joined = async () => {
    const { lines, recipeYield } = await recipeOf('kotlet-schabowy')
    return [lines.length, recipeYield]
  }
  // Both changes are kept: four stored lines and the butter make five, and the yield of 2 is the
  // colleague's.
  await expect.poll(joined).toEqual([5, 2])

  await expect.element(getByText('/porcję').first()).toBeVisible()
  // Now both sides change the lines. The colleague sends the four first read without their first
  // one, which leaves three and drops the butter too, while the page adds honey.
  await apiCall(path, { method: 'PUT', body: { lines: lines.slice(1) } })
  await addLine('Miód', 5)
  await save.click()
  // Cancelling the question keeps the colleague's three lines on the server, and the honey stays
  // on the page, still to be saved.
  await getByRole('button', { name: 'Anuluj' }).click()
  expect(await joined()).toEqual([3, 2])
  await expect.element(save).toBeEnabled()
  await expect.element(getByText('Miód')).toBeVisible()
})

test('nothing can be written over a recipe that could not be read', async () => {
  const { getByText, getByRole, choose, save } = await openPage()
  // With the reading refused, an empty form would look like a dish without a recipe, and saving it
  // would wipe the stored one. So neither the button nor the ingredient field may appear.
  await simulate('/fault', { path: '/menu/items/kotlet-schabowy/recipe', status: 500 })
  await choose('Kotlet schabowy')
  await expect.element(getByRole('alert')).toBeVisible()
  await expect.element(save).not.toBeInTheDocument()
  await expect
    .element(getByRole('combobox', { name: 'Wpisz nazwę składnika' }))
    .not.toBeInTheDocument()
  await simulate('/clear')
  await getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(getByText('Schab z kością', { exact: true })).toBeVisible()
})

test('whose recipes can’t be read isn’t chosen: the dishes are still those of the station before', async () => {
  const { getByRole } = await openPage('owner')
  const bar = getByRole('button', { name: 'Bar', exact: true })
  // The label names the cooks or the bartenders, so this checkbox also tells which station is
  // chosen.
  const right = (whose: string) =>
    getByRole('checkbox', { name: `${whose} mogą zmieniać receptury` })
  await expect.element(right('Kucharze')).toBeVisible()
  await simulate('/fault', { path: '/menu/board', status: 500 })
  await bar.click()
  await expect.element(getByRole('alert')).toBeVisible()
  // The failed tap leaves the station as it was, together with its right to edit.
  await expect.element(right('Kucharze')).toBeVisible()
  await simulate('/clear')
  await bar.click()
  await expect.element(right('Barmani')).toBeVisible()
})

test('until a recipe is saved and read again, no other one opens', async () => {
  const { getByRole, choose, addLine, save, picker } = await openPage()
  await choose('Kotlet schabowy')
  await addLine('Masło', 5)
  // No method is given, so the delay holds back both the saving and the reading that follows it. A
  // minute is far longer than the steps below take; `/clear` ends it.
  await simulate('/fault', { path: '/menu/items/kotlet-schabowy/recipe', delay: 60_000 })
  await save.click()
  await expect.element(picker).toBeDisabled()
  // Goes around the disabled picker: another recipe is asked for from the tab of semi-finished
  // products, and must not open either.
  await getByRole('tab', { name: 'Półprodukty własne' }).click()
  await getByRole('button', { name: /Półprodukty własne/ }).click()
  await getByRole('button', { name: 'Receptura: Ciasto pierogowe' }).click()
  await expect.element(picker).toHaveValue('Kotlet schabowy')
  await simulate('/clear')
  await expect.element(picker).toBeEnabled()
  // Exactly one write went out, and it was for the dish that was open when saving began.
  const sent = (await requestsTo('PUT /')).map(({ path }) => path)
  expect(sent).toEqual([expect.stringContaining('kotlet-schabowy')])
})

test('an earlier version comes back, but not while another is still being saved', async () => {
  const { getByRole, getByText, choose, addLine, save } = await openPage()
  const path = '/menu/items/kotlet-schabowy/recipe'
  const { lines } = await recipeOf('kotlet-schabowy')
  // Storing the recipe without its first ingredient makes the full one an earlier version that can
  // be brought back.
  await apiCall(path, { method: 'PUT', body: { lines: lines.slice(1) } })
  await choose('Kotlet schabowy')
  await addLine('Masło', 5)
  // Only the PUT is held up, so the page can still read the recipe and its versions while the
  // saving hangs.
  await simulate('/fault', { path, method: 'PUT', delay: 60_000 })
  await save.click()
  await getByRole('button', { name: 'Poprzednie wersje' }).click()
  const restore = getByRole('button', { name: 'Przywróć' }).last()
  await expect.element(restore).toBeDisabled()
  await simulate('/clear')
  await expect.element(restore).toBeEnabled()
  await restore.click()
  // The first ingredient was missing from both later versions, so seeing it means that the full
  // recipe is back.
  await expect.element(getByText('Schab z kością', { exact: true })).toBeVisible()
  expect((await recipeOf('kotlet-schabowy')).lines).toHaveLength(lines.length)
})

test('a bartender who also helps in the kitchen keeps the recipes of the bar', async () => {
  await signInAs('bar')
  // Set before the page is rendered, because the page settles its first station from the roles
  // once, while it is being set up. The main role, bar, has to win over the extra one.
  useAuthStore().setExtraRoles(['kitchen'])
  const { getByText } = await renderScreen(RecipesPage, { path: '/recipes' })
  await expect.element(getByText('Bar', { exact: true })).toBeVisible()
})

test('what is counted in pieces is saved once it is said how many come of it', async () => {
  const { getByText, getByRole, choose, save } = await openPage()
  await choose('Pierogi ruskie lepione')
  const pieces = getByRole('textbox', { name: 'Ile wychodzi' })
  await pieces.fill('')
  // An emptied count is named as what is missing, and keeps the recipe from being saved until a
  // number stands there again.
  await expect.element(getByText('Brakuje: Ile wychodzi')).toBeVisible()
  await expect.element(save).toBeDisabled()
  await pieces.fill('12')
  await expect.element(save).toBeEnabled()
})

test('a cook says what changes, and saves the recipe that comes of it', async () => {
  const { getByText, getByRole, choose, save } = await openPage()
  await choose('Kotlet schabowy')
  await getByRole('button', { name: 'Popraw głosem' }).click()
  // Three wishes in one sentence: butter with an amount, mushrooms that no ingredient exists for
  // yet, and lard to be taken out.
  await getByRole('textbox', { name: 'Z czego robisz' }).fill('masło 20 g, grzyby, bez smalcu')
  await getByRole('button', { name: 'Ułóż recepturę' }).click()
  await expect.element(getByText('Znikną z receptury')).toBeVisible()
  const replace = getByRole('button', { name: 'Zastąp recepturę' })
  // The proposal can't be taken over while it names something unknown; creating the ingredient
  // unlocks it.
  await expect.element(replace).toBeDisabled()
  await getByRole('button', { name: 'Załóż składnik' }).click()
  await replace.click()
  await save.click()
  const names = async () => (await recipeOf('kotlet-schabowy')).lines.map(({ name }) => name)
  // Untouched lines keep their places, the new ones follow at the end, and the lard is gone.
  await expect.poll(names).toEqual(['Schab z kością', 'Panierka', 'Jajko', 'Masło', 'grzyby'])
})

test('the owner closes the recipes to the kitchen, which then only reads them', async () => {
  const owner = await openPage('owner')
  const access = owner.getByRole('checkbox', { name: 'Kucharze mogą zmieniać receptury' })
  // The fault counts for one request only, so the second click gets through without a `/clear`.
  await simulate('/fault', { path: '/menu/recipe-access', method: 'PATCH', status: 500, times: 1 })
  await access.click()
  await expect.element(owner.getByRole('alert')).toBeVisible()
  // After the refusal the box must show what the server still holds.
  await expect.element(access).toBeChecked()
  await access.click()
  await expect.element(access).not.toBeChecked()
  // The owner's page has to go before the kitchen's is opened, or both would answer to the same
  // roles and texts.
  await owner.unmount()

  const { getByText, save, choose } = await openPage('kitchen')
  // The world isn't reset within a test, so the kitchen meets the right that the owner has just
  // withdrawn.
  await expect.element(getByText('Właściciel zablokował edycję receptur')).toBeVisible()
  await choose('Kotlet schabowy')
  await expect.element(getByText('Schab z kością', { exact: true })).toBeVisible()
  await expect.element(save).not.toBeInTheDocument()
})

test('on paper a recipe for a whole pot says how many portions it makes', async () => {
  const { getByRole, getByText } = await openPage()
  async function print() {
    await getByRole('button', { name: 'Więcej' }).click()
    await getByText('Drukuj receptury').click()
  }
  // Printing needs the yields from the menu board. If they can't be read, the error is shown, as
  // the paper would otherwise pass a whole pot off as one portion.
  await simulate('/fault', { path: '/menu/board', status: 409, error: 'BOOM' })
  await print()
  await expect.element(getByText('BOOM')).toBeVisible()
  await simulate('/clear')
  await print()
  // The paper is written a moment after the tap, hence the poll. The pattern takes any white
  // space, be it a line break after the name or a non-breaking space after the number.
  await expect
    .poll(() => printedWindow().document.body.innerText)
    .toMatch(/Zupa rybna\s+20\sporcji/)
})
