/*
 * Drives the menu page in a browser at phone width against a simulated server, and checks both
 * what the page shows and what it sends. Most steps find things by their role and Polish name, as
 * a guest of the screen would. Faults are set up with `simulate` just before the click they are
 * meant for, so their order matters: set too early, one of them would hit another request. After a
 * refused or unanswered save the tests press the same button again and expect it to go through.
 * Where the screen can't prove enough, the bodies of the recorded requests are compared.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import type { Ingredient } from '@/recipes/records'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { BuffetEvent, BuffetRecipeLine, BuffetService } from './records'
import BuffetMenuPage from './BuffetMenuPage.vue'

// The tests add, change and delete what the simulated server holds, so the reset has to be over
// before the next one opens the page.
beforeEach(async () => {
  await page.viewport(360, 740)
  await simulate('/reset')
})

/**
 * Locators look for their element anew at each use, so this one constant serves whichever dialog
 * is open at the time.
 */
const dialog = page.getByRole('dialog')
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
const inDialog = (name: string) => dialog.getByRole('button', { name, exact: true })
const row = (name: string) => page.getByRole('listitem').filter({ hasText: name })
const bodies = async (call: string) => (await requestsTo(call)).map(({ body }) => body)
/**
 * `times: 1` refuses one request and lets the next through, so a second click needs no '/clear'.
 * The path also covers longer ones: '/buffet/items' catches the PUT of a recipe.
 */
const refuse = (method: string, path: string) =>
  simulate('/fault', { path, method, status: 409, error: 'BOOM', times: 1 })
/**
 * It has no `times`, so it holds until '/clear'; a test that goes on saving has to clear it first.
 */
const lose = (method: string, path: string) => simulate('/fault', { path, method, lose: true })
const noAnswer = dialog.getByText('Serwer morenty nie odpowiada')

const questionAbout = (name: string) => page.getByRole('dialog', { name: `Usuń: ${name}` })

async function confirmRemoval(name: string) {
  const question = questionAbout(name)
  await question.getByRole('button', { name: 'Usuń' }).click()
  // Waiting until the question is gone keeps the next steps from running while it still covers the
  // page.
  await expect.element(question).not.toBeInTheDocument()
}

async function saveAtLast() {
  // The failure has to be on the screen before the fault is cleared; otherwise the first request
  // might still get its answer, and the retry would prove nothing.
  await expect.element(noAnswer).toBeVisible()
  await simulate('/clear')
  await inDialog('Zapisz').click()
  await expect.element(dialog).not.toBeInTheDocument()
}

test('a lunch is added once, though nobody heard of it, and goes again', async () => {
  await renderScreen(BuffetMenuPage, { as: 'manager' })
  await button('Dodaj serwis').click()
  await dialog.getByText('Śniadanie', { exact: true }).click()
  await page.getByRole('option', { name: 'Obiad' }).click()
  // Choosing another kind swaps the name and hours that the form had put there itself, since
  // nobody has typed over them.
  await expect.element(dialog.getByRole('textbox', { name: 'Nazwa' })).toHaveValue('Obiad')
  await expect.element(dialog.getByLabelText('Od', { exact: true })).toHaveValue('12:30')
  await lose('POST', '/buffet/services')
  await inDialog('Zapisz').click()
  await saveAtLast()
  // A click needs exactly one match, so this also fails if the repeated save had added a second
  // "Obiad".
  await page.getByRole('tab', { name: /^Obiad/ }).click()
  await expect.element(page.getByText('12:30–15:00 · Codziennie')).toBeVisible()
  await expect.element(page.getByText('Nie ma tu jeszcze żadnych pozycji.')).toBeVisible()

  await button('Edytuj: Obiad').click()
  await refuse('DELETE', '/buffet/services')
  await inDialog('Usuń').click()
  const question = questionAbout('Obiad')
  await question.getByRole('button', { name: 'Usuń' }).click()
  // A refused removal leaves the question open with the reason in it, so the same question can be
  // confirmed again.
  await expect.element(question.getByText('BOOM')).toBeVisible()
  await confirmRemoval('Obiad')
  await expect.element(page.getByRole('tab', { name: /^Obiad/ })).not.toBeInTheDocument()
  // With the open service gone, the page shows the dishes of another one instead of staying empty.
  await expect.element(row('Bigos')).toBeVisible()
})

test('a dish says how much of it the guests need, and its recipe can be changed', async () => {
  await renderScreen(BuffetMenuPage, { as: 'manager' })
  await button('Dodaj pozycję').click()
  await dialog.getByRole('textbox', { name: 'Nazwa' }).fill('Leczo')
  await dialog.getByRole('textbox', { name: 'Porcja na osobę' }).fill('25')
  await dialog.getByRole('textbox', { name: 'Ilu gości to bierze' }).fill('55')
  // 25 g for each of 20 guests is 500 g, and 55% of that is 275 g.
  await expect.element(dialog.getByRole('status')).toHaveTextContent('ilości na 20 osób: 275 g')
  await lose('POST', '/buffet/items')
  await inDialog('Zapisz').click()
  await saveAtLast()
  await expect.element(row('Leczo')).toHaveTextContent('25 g na osobę · bierze 55%')
  // Nobody typed a preparation time, so the request must leave the field out rather than send
  // null.
  expect((await bodies('POST /buffet/items'))[0]).not.toHaveProperty('prepMinutes')

  await button(/^Receptura.*Leczo/).click()
  await dialog.getByRole('combobox', { name: 'Szukaj składnika' }).fill('cebul')
  await page
    .getByRole('option', { name: /^Cebula/ })
    .first()
    .click()
  await dialog.getByRole('textbox', { name: 'Ile na 1 nakrycie' }).fill('30')
  // Enter in the amount field adds the line to the recipe in the dialog; nothing is sent before
  // "Zapisz".
  await userEvent.keyboard('{Enter}')
  await expect.element(dialog.getByRole('listitem')).toHaveTextContent('30 g')
  await refuse('PUT', '/buffet/items')
  await inDialog('Zapisz').click()
  await expect.element(dialog.getByText('BOOM')).toBeVisible()
  // The refusal was for one request only, and the dialog still holds the new line, so pressing
  // again is enough.
  await inDialog('Zapisz').click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(row('Leczo')).toHaveTextContent('1 składnik')
})

test('two people write one recipe, and neither takes the other’s ingredient out again', async () => {
  await renderScreen(BuffetMenuPage, { as: 'manager' })
  await button(/^Receptura.*Bigos/).click()
  // `elements()` below doesn't wait, so the lines have to be there before they are counted.
  await expect.element(dialog.getByRole('listitem').first()).toBeVisible()
  const lines = dialog.getByRole('listitem')
  const count = lines.elements().length
  await dialog.getByRole('button', { name: /^Usuń/ }).first().click()
  // The line is gone from the dialog only; the server still has it, which is why `stored` below
  // contains it.
  await expect.poll(() => lines.elements()).toHaveLength(count - 1)

  // The test doesn't know the dish's id, so it takes the recipe's address from the request the
  // page itself made.
  const read = await requestsTo('GET /buffet/items')
  const path = read.find((call) => call.path.endsWith('/recipe'))?.path ?? ''
  const { lines: stored } = await apiCall<{ lines: BuffetRecipeLine[] }>(path)
  // The first ingredient that the recipe doesn't have yet, whatever it is; one already in it would
  // not show whether lines are merged.
  const [salt] = (await apiCall<Ingredient[]>('/ingredients')).filter(
    ({ id }) => !stored.some(({ ingredientId }) => ingredientId === id),
  )
  const added = { ingredientId: salt?.id, quantity: 3 }
  // This is the second person: the recipe changes on the server while the dialog still shows what
  // it read before.
  await apiCall(path, { method: 'PUT', body: { lines: [...stored, added] } })
  await inDialog('Zapisz').click()
  await expect.element(dialog).not.toBeInTheDocument()
  // The page has to send its own change on top of the newer recipe. If A, B and C were stored, the
  // page took out A and the other person added D, then B, C and D must go out.
  expect((await bodies('PUT /buffet/items')).at(-1)).toEqual({
    lines: [...stored.slice(1), added].map(({ ingredientId, quantity }) => ({
      ingredientId,
      quantity,
    })),
  })
})

test('dishes that come late never stand under another service', async () => {
  await renderScreen(BuffetMenuPage, { as: 'manager' })
  await expect.element(row('Bigos')).toBeVisible()
  // Requests from opening the page would spoil the count below, so it starts again from zero.
  performance.clearResourceTimings()
  const answers = () =>
    performance.getEntriesByType('resource').filter(({ name }) => name.includes('/buffet/items?'))
  // Only the next reading is held back for 600 ms, the one for the parties; the one after it comes
  // at once and overtakes it.
  await simulate('/fault', { path: '/buffet/items', delay: 600, times: 1 })
  await button('Na imprezy').click()
  await expect.element(row('Bigos')).not.toBeInTheDocument()
  await button('Na co dzień').click()
  await expect.element(row('Bigos')).toBeVisible()
  // A request is listed here once its answer is complete, so two entries mean that the late one
  // has come too. Without this wait the next check could pass before there was anything to go
  // wrong.
  await expect.poll(answers).toHaveLength(2)
  await expect.element(row('Rosół')).not.toBeInTheDocument()
  await expect.element(row('Bigos')).toBeVisible()
})

test("an event's dishes have their own hours, and its purchases follow them", async () => {
  await signInAs('manager')
  const events = await apiCall<BuffetEvent[]>('/buffet/events?scope=all')
  // The event is found by its time because the offset expected below is counted from 17:00.
  const eventId = events.find(({ time }) => time === '17:00')?.id
  await renderScreen(BuffetMenuPage, { props: { eventId } })
  await expect.element(page.getByRole('heading', { name: 'Wesele' })).toBeVisible()
  await expect.element(row('Rosół weselny')).toHaveTextContent('ilości na 60 osób: 18 000 ml')

  await button('Edytuj: Rosół weselny').click()
  await dialog.getByLabelText('Na którą').fill('00:30')
  await refuse('PATCH', '/buffet/items')
  await inDialog('Zapisz').click()
  await expect.element(dialog.getByText('BOOM')).toBeVisible()
  await inDialog('Zapisz').click()
  await expect.element(row('Rosół weselny')).toHaveTextContent('na 00:30 · po północy')
  // 00:30 is 30 minutes into the day and 17:00 is 1020, which makes -990. That is too far before
  // the event, so a day of 1440 is added: 450 minutes after it begins.
  expect((await bodies('PATCH /buffet/items')).at(-1)).toMatchObject({ serveOffsetMin: 450 })

  // As long as one dish has no recipe, nobody can say what to buy.
  await button('Edytuj: Barszcz o północy').click()
  await inDialog('Usuń').click()
  await confirmRemoval('Barszcz o północy')
  // Removing the dish without a recipe is what lets the purchases be counted, and the page does so
  // without being asked.
  await expect.element(page.getByText('Zakupy przeliczone.')).toBeVisible()
  await expect.element(row('Barszcz')).not.toBeInTheDocument()
})

test('an event whose guests couldn’t be read shows no quantities for others', async () => {
  await signInAs('manager')
  const events = await apiCall<BuffetEvent[]>('/buffet/events?scope=all')
  const eventId = events.find(({ guests }) => guests === 60)?.id
  // Set only after the events were read above, since it has no `times` and would refuse that call
  // as well.
  await simulate('/fault', { path: '/buffet/events', status: 409, error: 'BOOM' })
  await renderScreen(BuffetMenuPage, { props: { eventId } })
  await expect.element(page.getByText('BOOM')).toBeVisible()
  // Checked after the error is visible, when the page has finished trying. A quantity here would
  // be for some other number of guests.
  await expect.element(page.getByText(/^ilości na/)).not.toBeInTheDocument()
  await simulate('/clear')
  await button('Spróbuj ponownie').click()
  await expect.element(row('Rosół weselny')).toHaveTextContent('ilości na 60 osób')
})

test('an example takes the place of what was there, once somebody has said so', async () => {
  await renderScreen(BuffetMenuPage, { as: 'manager' })
  await button('Przykłady').click()
  const covers = dialog.getByRole('textbox', { name: 'Na ilu gości jest szablon' })
  await expect.element(covers).toHaveValue('50')
  await dialog.getByRole('button', { name: /^Mały/ }).click()
  // Until somebody types a number, it follows the size of the example; the 35 typed below stays
  // when another size is chosen.
  await expect.element(covers).toHaveValue('20')
  await covers.fill('35')
  await dialog.getByRole('button', { name: /^Duży/ }).click()
  await expect.element(covers).toHaveValue('35')

  const question = page.getByRole('dialog', { name: 'Przykład zastąpi Twój szablon' })
  const copy = question.getByRole('button', { name: 'Skopiuj przykład' })
  async function replace() {
    await inDialog('Skopiuj przykład').last().click()
    // The button works only once the box is ticked, so nothing is replaced by a single careless
    // tap.
    await expect.element(copy).toBeDisabled()
    await question.getByRole('checkbox').click()
    await copy.click()
    // The question closes even if the answer is lost; the failure then shows in the dialog
    // beneath, from where `replace` can run again.
    await expect.element(question).not.toBeInTheDocument()
  }
  await lose('POST', '/buffet/services')
  await replace()
  await expect.element(noAnswer).toBeVisible()
  await simulate('/clear')
  await replace()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(page.getByText(/usunięto: 6$/)).toBeVisible()
  await expect.element(row('Żeberka')).not.toBeInTheDocument()
  await expect.element(page.getByText('ilości na 35 osób', { exact: true })).toBeVisible()

  // One dish of it lost a line, and its recipe is mended from there.
  await button(/^receptury: .* niepełna$/).click()
  await expect.element(dialog.getByText(/Szczypiorek — w przykładzie: g/)).toBeVisible()
  await dialog.getByRole('button', { name: /^Receptura/ }).click()
  // Nothing is changed in the recipe: saving it as it stands is enough for the dish to stop
  // counting as incomplete.
  await inDialog('Zapisz').click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(button(/niepełna$/)).not.toBeInTheDocument()
})

test('dishes that couldn’t be read are asked for again, and then nothing is wrong any more', async () => {
  await simulate('/fault', { path: '/buffet/items', method: 'GET', status: 409, error: 'BOOM' })
  await renderScreen(BuffetMenuPage, { as: 'manager' })
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await simulate('/clear')
  await button('Spróbuj ponownie').click()
  await expect.element(row('Bigos')).toBeVisible()
  // The old error has to go once the dishes are there, not stay above them.
  await expect.element(page.getByText('BOOM')).not.toBeInTheDocument()
})

test('a venue that has only had parties so far gets its daily services with one tap', async () => {
  await signInAs('owner')
  // Leaves only the templates of events. The deletions run one after another, and the page opens
  // after the last.
  for (const { id, kind } of await apiCall<BuffetService[]>('/buffet/services')) {
    if (kind !== 'event') await apiCall(`/buffet/services/${id}`, { method: 'DELETE' })
  }
  await apiCall('/buffet/event-templates/seed', { method: 'POST', body: {} })
  // There is no `as` here, because the owner signed in above to prepare the venue.
  await renderScreen(BuffetMenuPage)
  await button('Dodaj gotowe serwisy').click()
  await expect.element(page.getByRole('tab', { name: 'Śniadanie' })).toBeVisible()
})
