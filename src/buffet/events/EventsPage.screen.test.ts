/*
 * Drives the events page in a browser against a simulated server, through planning, sending to the
 * kitchen, counting purchases, editing and deleting. Most deeds are tried twice: first refused,
 * which must show the error and leave the deed open to another try, then with the answer lost,
 * which must still end as done. Faults and data live in the simulated server that the tests share,
 * so its state is reset before each test. Expected texts are the Polish labels that users see.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { BuffetEvent, BuffetItem } from '../menu/records'
import EventsPage from './EventsPage.vue'

beforeEach(() => simulate('/reset'))

/**
 * The Swedish locale writes a date as 2027-03-08, the form the day field is filled with, and takes
 * the local day; an ISO string would give the UTC day, which differs around midnight.
 */
const today = () => new Date().toLocaleDateString('sv')
const row = (name: string) => page.getByRole('listitem').filter({ hasText: name })
const dialog = (name: string) => page.getByRole('dialog', { name })
const button = (name: string | RegExp) => page.getByRole('button', { name })
/**
 * A refusal is a definite answer: the deed didn't happen and its error text must be shown. It
 * lasts for one request, so the next try gets through.
 */
const refuseOnce = (method: string, path: string) =>
  simulate('/fault', { path, method, status: 409, error: 'BOOM', times: 1 })
/**
 * Here the answer goes missing instead of being an error, so the page can't tell at first whether
 * the deed was done.
 */
const loseOnce = (method: string, path: string) =>
  simulate('/fault', { path, method, lose: true, times: 1 })

/** A wedding whose every dish has its recipe, for more guests than the store can feed. */
async function planBigWedding() {
  // The calls below go straight to the API without a page, so somebody has to be signed in first.
  await signInAs('owner')
  const events = await apiCall<BuffetEvent[]>('/buffet/events?scope=upcoming')
  const { id = '' } = events.find(({ name }) => name === 'Wesele') ?? {}
  const dishes = await apiCall<BuffetItem[]>(`/buffet/items?serviceId=${id}`)
  // Dishes without recipe lines would make the count end in the dialog about missing recipes
  // instead of a shopping list.
  for (const dish of dishes.filter(({ recipeLines }) => !recipeLines)) {
    await apiCall(`/buffet/items/${dish.id}`, { method: 'DELETE' })
  }
  // The number also serves as a mark: the deletion test finds this row by its 400 guests.
  await apiCall(`/buffet/events/${id}`, { method: 'PATCH', body: { guests: 400 } })
}

test('a party planned for today stands there once, and its plan goes to the kitchen', async () => {
  await renderScreen(EventsPage, { as: 'manager' })
  await expect.element(row('Stypa')).toBeVisible()
  await button('Nowa impreza').click()
  const form = dialog('Nowa impreza')
  const save = form.getByRole('button', { name: 'Zapisz' })
  // A new form starts from the first template, which gives both the name and the 80 guests.
  await expect.element(form.getByRole('textbox', { name: 'Nazwa' })).toHaveValue('Wesele')
  await expect.element(form.getByRole('textbox', { name: 'Liczba gości' })).toHaveValue('80')
  // The day is still empty, and an event can't be saved without one.
  await expect.element(save).toBeDisabled()
  // The spaces around the name are there on purpose, since the form's input is trimmed before it
  // is sent.
  await form.getByRole('textbox', { name: 'Nazwa' }).fill(' Komunia Zosi ')
  await form.getByRole('textbox', { name: 'Dzień' }).fill(today())
  await refuseOnce('POST', '/buffet/events')
  await save.click()
  await expect.element(form.getByText('BOOM')).toBeVisible()
  // The form stays open after the refusal, so the same entry is saved again, this time without an
  // answer.
  await loseOnce('POST', '/buffet/events')
  await save.click()

  const missing = dialog('Brakuje receptur')
  // One dish of the template has no recipe, which the page tells right after the party is created.
  await expect.element(missing.getByText(/^Szablon ma 1 z 5\spozycji/)).toBeVisible()
  await missing.getByRole('button', { name: 'Zamknij' }).click()
  await expect.element(row('Komunia Zosi')).toHaveTextContent(/dziś/)
  // Saving took more than one try, and a repeat that created a second party would show here as two
  // rows.
  expect(row('Komunia Zosi').elements()).toHaveLength(1)

  // The release of a plan is posted to a path below this one, so the fault catches it.
  await refuseOnce('POST', '/buffet/plan')
  await button('Wyślij plan do kuchni').click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await loseOnce('POST', '/buffet/plan')
  await button('Wyślij plan do kuchni').click()
  // The lost answer must not show as a failure once the plan is known to be with the kitchen.
  await expect.element(row('Komunia Zosi').getByText('Wysłany do kuchni')).toBeVisible()
})

test('purchases are counted once every dish has its recipe', async () => {
  await planBigWedding()
  await renderScreen(EventsPage)
  // This party still has a dish without a recipe, so its count leads to the list of missing
  // recipes, and the shopping dialog gives way to it.
  await button('Zakupy na imprezę: Stypa').click()
  const shopping = dialog('Zakupy na imprezę')
  await shopping.getByRole('button', { name: 'Policz zakupy' }).click()
  const missing = dialog('Brakuje receptur')
  await expect.element(missing.getByText('Barszcz o północy')).toBeVisible()
  await expect.element(shopping).not.toBeInTheDocument()
  await missing.getByRole('button', { name: 'Zamknij' }).click()
  await expect.element(missing).not.toBeInTheDocument()

  await button('Zakupy na imprezę: Wesele').click()
  // Counting posts to the event's own shopping path, which lies below this one as well.
  await refuseOnce('POST', '/buffet/events')
  await shopping.getByRole('button', { name: 'Policz zakupy' }).click()
  await expect.element(shopping.getByText('BOOM')).toBeVisible()
  // Without the list nobody knows that nothing is missing.
  await simulate('/fault', { path: '/shopping', method: 'GET', status: 409, error: 'NO_LIST' })
  // The count itself may succeed now, but the shopping list can't be read, so the dialog must show
  // that error and not claim that everything is there.
  await shopping.getByRole('button', { name: 'Policz zakupy' }).click()
  await expect.element(shopping.getByText('NO_LIST')).toBeVisible()
  await expect.element(shopping.getByText(/^Wszystko już jest/)).not.toBeInTheDocument()
  // The fault on the list was set without a number of times, so it would go on until cleared.
  await simulate('/clear')
  await loseOnce('POST', '/buffet/events')
  await shopping.getByRole('button', { name: 'Policz zakupy' }).click()
  await expect
    .element(shopping.getByRole('listitem').filter({ hasText: 'Schab z kością' }))
    .toBeVisible()
  await expect.element(shopping.getByText(/do kupienia$/)).toBeVisible()
  await expect.element(shopping.getByRole('button', { name: 'Przelicz zakupy' })).toBeVisible()
  // The last request is looked at, as several went out before it; its body holds the lead days
  // alone.
  expect((await requestsTo('POST /buffet/events')).at(-1)?.body).toEqual({ leadDays: 5 })
})

test('another hour moves the dishes too, and a deleted party tells what left the list', async () => {
  await planBigWedding()
  await renderScreen(EventsPage)
  await button('Edytuj: Wesele').click()
  const form = dialog('Edytuj')
  await form.getByRole('textbox', { name: 'Godzina' }).fill('19:00')
  // The change of the hour is saved although its answer is lost, and the notice about recounted
  // purchases must appear all the same.
  await loseOnce('PATCH', '/buffet/events')
  await form.getByRole('button', { name: 'Zapisz' }).click()
  await expect
    .element(page.getByText('Zakupy przeliczone. Godziny podania dań przesunęły się'))
    .toBeVisible()
  await expect.element(row('400 gości')).toHaveTextContent(/19:00/)

  // A refused deletion keeps its question open with the error in it, so that the same button can
  // be pressed again.
  await refuseOnce('DELETE', '/buffet/events')
  await button('Usuń: Wesele').click()
  const question = dialog('Usunąć imprezę?')
  await question.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(question.getByText('BOOM')).toBeVisible()
  await loseOnce('DELETE', '/buffet/events')
  await question.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(page.getByText(/^Impreza usunięta/)).toBeVisible()
  // The row has to go too, not only the message come, even though the deletion's answer was lost.
  await expect.element(row('400 gości')).not.toBeInTheDocument()
})

test('a new party waits for the templates that couldn’t be read, for its dishes come from them', async () => {
  // Only the templates fail; the events still load, so the page shows its rows and the error side
  // by side.
  await simulate('/fault', { path: '/buffet/services', method: 'GET', status: 409, error: 'BOOM' })
  await renderScreen(EventsPage, { as: 'manager' })
  await expect.element(row('Stypa')).toBeVisible()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await simulate('/clear')
  await button('Nowa impreza').click()
  const name = dialog('Nowa impreza').getByRole('textbox', { name: 'Nazwa' })
  // Opening the form after the fault is cleared brings the templates, and the first one names the
  // party. The old error must then be gone.
  await expect.element(name).toHaveValue('Wesele')
  await expect.element(page.getByText('BOOM')).not.toBeInTheDocument()
})

test('who corrects a telephone number doesn’t bring back the guests that a colleague has changed', async () => {
  await renderScreen(EventsPage, { as: 'manager' })
  await button('Edytuj: Wesele').click()
  const form = dialog('Edytuj')
  const guests = form.getByRole('textbox', { name: 'Liczba gości' })
  await expect.element(guests).toBeVisible()
  // Asks the server and not the page, so that the last check sees what was really stored.
  const wedding = async () => {
    const events = await apiCall<BuffetEvent[]>('/buffet/events?scope=upcoming')
    return events.find(({ name }) => name === 'Wesele')
  }
  const path = `/buffet/events/${(await wedding())?.id}`
  await form.getByRole('textbox', { name: 'Telefon' }).fill('600700800')
  // A colleague's change, made past the page while the form is open with a telephone number typed
  // but not saved.
  await apiCall(path, { method: 'PATCH', body: { guests: 93 } })
  // Plays the live message that makes the page read its events again.
  dispatchEvent(new CustomEvent('morenta:sse:buffet.changed'))
  // Nobody has touched the guests in this form, so the field follows the stored number.
  await expect.element(guests).toHaveValue('93')

  // Now both sides change the same field: 95 is typed here while 60 is stored, which can't be
  // merged silently.
  await guests.fill('95')
  await apiCall(path, { method: 'PATCH', body: { guests: 60 } })
  dispatchEvent(new CustomEvent('morenta:sse:buffet.changed'))
  // Waits until the page knows of the 60; saving earlier would test a form that hasn't heard of
  // the conflict.
  await expect.element(row('Wesele')).toHaveTextContent(/60 gości/)
  await form.getByRole('button', { name: 'Zapisz' }).click()
  // Saving asks which number holds, and this answer takes the stored one.
  await button('Weź zapisane').click()
  await expect.element(form).not.toBeInTheDocument()
  // The 60 stays and the typed telephone number is saved with it, so settling one field loses
  // nothing of another.
  expect(await wedding()).toMatchObject({ guests: 60, customerPhone: '600700800' })
})
