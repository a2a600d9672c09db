/*
 * Drives the owner's menu editor in a browser against a simulated platform that records requests
 * and can be told to fail. The tests act through the Polish labels, then compare what the screen
 * shows, what was sent and what a fresh reading of the menu gives. A fault has to be set before
 * the action that is to meet it. The last test leaves the page out and calls useSavedMenu
 * directly.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { defineComponent } from 'vue'
import { page, userEvent } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { MenuCategory, PackagingOption } from './records'
import MenuEditorPage from './MenuEditorPage.vue'
import { useSavedMenu } from './useSavedMenu'

// The tests rename, delete and wipe categories that others look for by name, so each begins with a
// reset.
beforeEach(() => simulate('/reset'))

/**
 * Exact, because a name otherwise matches as a part: 'Żur' would also find 'Żurek na zakwasie'.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true })
const dialog = page.getByRole('dialog')
/**
 * Here a part of the text is enough, so 'Żurek' finds the row of 'Żurek na zakwasie'.
 */
const row = (name: string) => page.getByRole('listitem').filter({ hasText: name })
const card = (name: string) => page.getByRole('region', { name, exact: true })
const sent = async (call: string) => (await requestsTo(call)).map(({ body }) => body)
/**
 * Asks the platform itself, so a test can tell what is stored from what the page merely shows.
 */
const category = async (name: string) =>
  (await apiCall<MenuCategory[]>('/menu')).find((one) => one.name === name)
const dish = async (name: string) =>
  (await apiCall<MenuCategory[]>('/menu'))
    .flatMap(({ items }) => items)
    .find((one) => one.name === name)

/**
 * Waits for the button that adds a category, so that a test doesn't act on a page that is still
 * loading.
 */
async function openMenu(path = '/owner/menu') {
  const screen = await renderScreen(MenuEditorPage, { as: 'owner', path })
  await expect.element(button('Dodaj kategorię')).toBeVisible()
  return screen
}

test('a search finds dishes without their Polish letters and opens their cards', async () => {
  await openMenu()
  await expect.element(row('Żurek')).not.toBeInTheDocument()
  await page.getByRole('searchbox').fill('zurek')
  await expect.element(row('Żurek')).toBeVisible()
  await expect.element(page.getByRole('heading', { name: 'PRZYSTAWKI' })).not.toBeInTheDocument()
  await page.getByRole('searchbox').fill('sushi')
  await expect.element(page.getByText('Nic nie znaleziono.')).toBeVisible()
})

test('a category that is searched is still deleted with all of its dishes', async () => {
  await openMenu()
  // Counted before the search, which cuts the heading down to ZUPY(1); the dialog has to name the
  // full number.
  const count = (await category('ZUPY'))?.items.length
  await page.getByRole('searchbox').fill('zurek')
  await expect.element(page.getByText('ZUPY(1)')).toBeVisible()
  await button('Usuń: ZUPY').click()
  await expect.element(dialog.getByText(`(${count})`)).toBeVisible()
})

test('a name or price is changed where it stands, and only what was refused comes back', async () => {
  await openMenu()
  await page.getByRole('searchbox').fill('zurek')
  await button('28,00 zł').click()
  // A locator is looked up anew at each use, so this one also serves when the field is opened
  // again further down.
  const price = page.getByRole('textbox', { name: 'Cena' })
  await price.fill('29,5')
  await userEvent.keyboard('{Enter}')
  await expect.element(button('29,50 zł')).toBeVisible()
  // The typed '29,5' is shown as '29,50 zł' and sent as the number 29.5, with no other field
  // beside it.
  await expect.poll(() => sent('PATCH /menu/items')).toEqual([{ price: 29.5 }])

  // Nothing was changed, so nothing is sent.
  await button('29,50 zł').click()
  await userEvent.keyboard('{Enter}')
  await button('Żurek na zakwasie').click()
  await userEvent.keyboard('Barszcz{Escape}')

  // The refusal is held back for a minute, which leaves time to see the new name first. After
  // '/clear' the old name is expected without waiting that long.
  await simulate('/fault', {
    path: '/menu/items',
    method: 'PATCH',
    status: 400,
    delay: 60_000,
    times: 1,
  })
  await button('Żurek na zakwasie').click()
  await page.getByRole('textbox', { name: 'Pozycja' }).fill('Żur')
  await userEvent.keyboard('{Enter}')
  await expect.element(button('Żur')).toBeVisible()
  // Two in all, the price and 'Żur': neither the unchanged price nor the name left with Escape was
  // sent.
  await expect.poll(() => sent('PATCH /menu/items')).toHaveLength(2)
  await simulate('/clear')
  await expect.element(button('Żurek na zakwasie')).toBeVisible()
  await expect.element(page.getByRole('alert')).toBeVisible()
  // The price was saved earlier, so the refused name must not take it back as well.
  await expect.element(button('29,50 zł')).toBeVisible()

  // A tap on the form's button ends what is being typed, and the form begins with it.
  await button('29,50 zł').click()
  await price.fill('31')
  await button('Edytuj pozycję: Żurek na zakwasie').click()
  await expect
    .element(page.getByRole('dialog').getByRole('textbox', { name: 'Cena' }))
    .toHaveValue('31,00')
})

test('a price typed before the page is left is saved, and its refusal told on the next one', async () => {
  const screen = await openMenu()
  await page.getByRole('searchbox').fill('zurek')
  await button('28,00 zł').click()
  await page.getByRole('textbox', { name: 'Cena' }).fill('29,5')
  const refusal = { path: '/menu/items', method: 'PATCH', status: 400, error: 'FORBIDDEN' }
  await simulate('/fault', { ...refusal, times: 1 })
  // Neither Enter nor a click elsewhere has ended the typing, so leaving the page has to send the
  // price. The notices are read from their own module, which remains when the page is gone.
  await screen.unmount()
  await expect
    .poll(() => notices.value.map(({ text }) => text))
    .toEqual([['Żurek na zakwasie', expect.any(String)]])
  // No polling is needed: the refusal has been told by now, so the request must have been made.
  expect(await sent('PATCH /menu/items')).toEqual([{ price: 29.5 }])
})

test('a dish is off sale once the platform says so', async () => {
  await openMenu()
  await page.getByRole('searchbox').fill('zurek')
  const available = page.getByRole('checkbox', { name: 'Dostępna: Żurek na zakwasie' })
  await simulate('/fault', { path: '/menu/items', method: 'PATCH', status: 400, times: 1 })
  await available.click()
  await expect.element(page.getByRole('alert')).toBeVisible()
  // Unlike a name or price, the box doesn't run ahead of the answer. The fault counts for one
  // request, so the next click gets through.
  await expect.element(available).toBeChecked()
  await available.click()
  await expect.element(available).not.toBeChecked()
  await expect.element(row('Żurek').getByText('Niedostępne')).toBeVisible()
  expect(await dish('Żurek na zakwasie')).toMatchObject({ isAvailable: false })

  // Done, though the answer got lost: whoever was told it failed would take it off sale again.
  await simulate('/fault', { path: '/menu/items', method: 'PATCH', lose: true })
  await available.click()
  await expect.element(available).toBeChecked()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test('a menu that could not be read is not an empty one', async () => {
  await simulate('/fault', { path: '/menu', status: 500, times: 1 })
  await renderScreen(MenuEditorPage, { as: 'owner' })
  await expect.element(page.getByRole('alert')).toBeVisible()
  // This button is what a wiped menu offers, so it must not appear after a failed reading.
  await expect.element(button('Nowa karta')).not.toBeInTheDocument()
  // Dispatched by hand, since no live channel is connected here. The fault is used up, so the
  // second reading succeeds.
  window.dispatchEvent(new CustomEvent('morenta:sse:reconnected'))
  await expect.element(page.getByRole('heading', { name: 'ZUPY' })).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test('a change that is heard of while the menu is still being read shows, too', async () => {
  // The stations come last; by then the menu that was read is an old one.
  await simulate('/fault', { path: '/stations', delay: 800, times: 1 })
  await renderScreen(MenuEditorPage, { as: 'owner' })
  // The change below must come after the page has asked for the menu; made earlier, it would
  // already be in the first answer.
  await expect.poll(() => requestsTo('GET /menu')).not.toEqual([])
  const { id } = (await category('ZUPY')) ?? {}
  await apiCall(`/menu/categories/${id}`, { method: 'PATCH', body: { name: 'ZUPY DNIA' } })
  dispatchEvent(new Event('morenta:sse:menu.changed'))
  await expect.element(page.getByRole('heading', { name: 'ZUPY DNIA' })).toBeVisible()
})

test('a wiped menu begins anew with a category of its own', async () => {
  await openMenu()
  await button('Więcej').click()
  await page.getByText('Zmień kolejność').click()
  const hint = page.getByText(/^Przeciągnij kategorie/)
  await expect.element(hint).toBeVisible()
  // The search is left standing too. The new category doesn't match 'bigos', yet its heading has
  // to show in the end.
  await page.getByRole('searchbox').fill('bigos')
  await button('Więcej').click()
  await page.getByText('Usuń całą kartę').click()
  const wipe = dialog.getByRole('button', { name: 'Usuń całą kartę' })
  await expect.element(wipe).toBeDisabled()
  await dialog.getByRole('checkbox').click()
  await wipe.click()
  await button('Nowa karta').click()
  // The reordering that was switched on before the wipe must have ended with it.
  await expect.element(hint).not.toBeInTheDocument()
  await button('Dodaj kategorię').click()
  const name = dialog.getByRole('textbox', { name: 'Kategoria' })
  await name.fill('żurki')
  await expect.element(name).toHaveValue('ŻURKI')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByRole('heading', { name: 'ŻURKI' })).toBeVisible()
  // The name goes out in capitals as the field showed it, and with a VAT code although none was
  // picked here.
  expect(await sent('POST /menu/categories')).toEqual([{ name: 'ŻURKI', vatCode: 'B' }])
})

test('a dish that is added during a search is seen once it is saved', async () => {
  await openMenu()
  // 'Krupnik' doesn't match this search, so its row would stay hidden if the search alone decided.
  await page.getByRole('searchbox').fill('rosol')
  await button('Dodaj pozycję: ZUPY').click()
  await dialog.getByRole('textbox', { name: 'Pozycja' }).fill('Krupnik')
  await dialog.getByRole('textbox', { name: 'Cena' }).fill('19')
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(row('Krupnik')).toBeVisible()
})

test('a category says where its dishes are sold, and goes with all of them', async () => {
  await simulate('/fault', { path: '/vat-rates', status: 500, times: 1 })
  await openMenu()
  await button('Edytuj kategorię: ZUPY').click()
  // The rates could not be read, yet the code still stands with its percentage.
  await expect.element(dialog.getByText('B — 8%')).toBeVisible()
  await dialog.getByRole('checkbox', { name: 'Dostawa' }).click()
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  // A ticked box means sold, while the menu stores the reverse: clearing 'Dostawa' puts 'delivery'
  // into channelsOff.
  expect(await category('ZUPY')).toMatchObject({ channelsOff: ['delivery'] })

  await button('Usuń: ZUPY').click()
  await simulate('/fault', { path: '/menu/categories', status: 400, times: 1 })
  await dialog.getByRole('button', { name: 'Potwierdź' }).click()
  // A refusal leaves the dialog open, so the same button can try again.
  await expect.element(dialog.getByRole('alert')).toBeVisible()
  await dialog.getByRole('button', { name: 'Potwierdź' }).click()
  await expect.element(page.getByRole('heading', { name: 'ZUPY' })).not.toBeInTheDocument()

  // Somebody else was quicker.
  await button('Usuń: PRZYSTAWKI').click()
  const { id } = (await category('PRZYSTAWKI')) ?? {}
  // Deleted past the page, while its dialog is open. Confirming then finds the category gone,
  // which counts as done.
  await apiCall(`/menu/categories/${id}`, { method: 'DELETE' })
  await dialog.getByRole('button', { name: 'Potwierdź' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
})

test('who renames a category keeps the VAT rate and the packaging a colleague has just given it', async () => {
  liveChannel.connect()
  // Registered at once, so the channel is closed even if the test fails halfway.
  onTestFinished(() => liveChannel.disconnect())
  await openMenu()
  // A colleague's change that came before the connection might not be heard.
  await expect.poll(() => liveConnected.value).toBe(true)
  await button('Edytuj kategorię: ZUPY').click()
  await dialog.getByRole('textbox', { name: 'Kategoria' }).fill('zupy dnia')
  const packaging = dialog.getByRole('region', { name: 'Opakowania na wynos' })
  // The form must have its packaging before the colleague changes it, or it would simply load the
  // new one.
  await expect.element(packaging).toBeVisible()

  const path = '/menu/categories/zupy'
  const [box] = await apiCall<PackagingOption[]>('/products/packaging-options')
  const items = [{ productId: box?.id, qty: 7 }]
  await apiCall(`${path}/packaging`, { method: 'PUT', body: { items } })
  await apiCall(path, { method: 'PATCH', body: { vatCode: 'A' } })
  // Saving waits until the new rate has reached the open form; otherwise the test would depend on
  // which came first.
  await expect.element(dialog).toHaveTextContent(/A — 23%/)
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(await category('ZUPY DNIA')).toMatchObject({ vatCode: 'A' })
  // The first such request is the colleague's own, made above. If the form sends one too, it is
  // the last and must carry the same 7 pieces.
  expect((await sent(`PUT ${path}/packaging`)).at(-1)).toEqual({ items })
})

test('dishes and categories are dragged into another order', async () => {
  await openMenu()
  await button('Więcej').click()
  await page.getByText('Zmień kolejność').click()
  const heads = page.getByRole('heading', { level: 2 })
  // Dropped on a category, another one lands just before it, so ZUPY becomes the first.
  await userEvent.dragAndDrop(card('ZUPY').getByTitle('Zmień kolejność'), card('PRZYSTAWKI'))
  await expect.element(heads.first()).toHaveTextContent('ZUPY')

  await card('ZUPY').getByText('ZUPY').click()
  const soup = row('Żurek').getByTitle('Zmień kolejność')
  await userEvent.dragAndDrop(soup, row('Rosół'))
  await expect.element(page.getByRole('listitem').first()).toHaveTextContent('Żurek')
  const [first, second] = await apiCall<MenuCategory[]>('/menu')
  expect([first?.name, second?.name]).toEqual(['ZUPY', 'PRZYSTAWKI'])
  // Polled, because the screen may show the new order before the platform has stored it.
  await expect.poll(async () => (await category('ZUPY'))?.items[0]?.name).toBe('Żurek na zakwasie')

  await simulate('/fault', { path: '/menu/reorder', status: 400, times: 1 })
  await userEvent.dragAndDrop(soup, card('PRZYSTAWKI'))
  // With the soup in it the count would be 9, so 8 shows that the refused move was taken back.
  await expect.element(page.getByText('PRZYSTAWKI(8)')).toBeVisible()
  await expect.element(page.getByRole('listitem').first()).toHaveTextContent('Żurek')
})

test('an order whose answer got lost counts as saved only where the menu shows it', async () => {
  const menu: Partial<ReturnType<typeof useSavedMenu>> = {}
  // A component that draws nothing, there to run useSavedMenu within a setup. Its functions are
  // copied out so that the test can call them.
  const Holder = defineComponent(() => {
    Object.assign(menu, useSavedMenu())
    return () => null
  })
  await renderScreen(Holder, { as: 'owner' })
  await menu.load?.()
  const [first, second, third] = (await apiCall<MenuCategory[]>('/menu')).map(({ id }) => id)
  const moveUp = (id = '') =>
    menu.move?.({ kind: 'category', id }, { kind: 'category', id: first ?? '' })

  const path = '/menu/reorder'
  await simulate('/fault', { path, lose: true })
  // The order is stored though its answer is lost, so this must not throw.
  await moveUp(second)
  expect((await apiCall<MenuCategory[]>('/menu'))[0]?.id).toBe(second)
  await simulate('/clear')
  await simulate('/fault', { path, status: 502 })
  // This time the order isn't stored. The menu still begins with the second and the first
  // category, so the third isn't where it was put and the move has to fail.
  await expect(moveUp(third)).rejects.toThrow()
})
