/*
 * Drives the ingredients panel and the editing dialog together in a rendered page, against a
 * simulated server that is set back before each test. Both work on one shared library, and a test
 * changes the station or the search around them through refs. Changes made elsewhere go straight
 * through the API, past the library, which reads its list again on the stock event. Results are
 * judged twice: by what the screen shows, and by the bodies of the requests on record.
 */
import { beforeEach, expect, test } from 'vitest'
import { defineComponent, h, ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { installRecognizer, say } from '../../../tests/screens/recognizer'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { Ingredient, RecipeBook } from '../records'
import type { RecipeStation } from '../visibleAtStation'
import IngredientEditing from './IngredientEditing.vue'
import IngredientsPanel from './IngredientsPanel.vue'
import { useIngredientLibrary } from './useIngredientLibrary'

installRecognizer()
beforeEach(() => simulate('/reset'))

/** The library as the recipes screen holds it. */
async function showLibrary({ path = '/', as = 'owner' as const } = {}) {
  // Refs, read through getters and in the render function: a test may change them after the page
  // is shown, and the page follows.
  const station = ref<RecipeStation>('kitchen')
  const search = ref('')
  const page = defineComponent(() => {
    const book = shallowRef<RecipeBook | null>(null)
    const library = useIngredientLibrary({
      station: () => station.value,
      mayEdit: () => true,
      book: () => book.value,
    })
    // Not awaited: the library starts with no book and gets it through its getter once the reply
    // is there.
    void apiCall<RecipeBook>('/menu/recipes/book').then((reply) => (book.value = reply))
    return () => [
      h('p', { role: 'status' }, library.error),
      h(IngredientsPanel, { library, search: search.value }),
      h(IngredientEditing, { library }),
    ]
  })
  const screen = await renderScreen(page, { as, path })
  return {
    ...screen,
    station,
    search,
    // The dot is part of what is sought: "Cebula ·" leaves out a row that reads "Cebula czerwona
    // ·".
    rowOf: (name: string) => screen.getByRole('listitem').filter({ hasText: `${name} ·` }),
    minimum: (name: string) => screen.getByRole('textbox', { name: `Min: ${name}` }),
    target: (name: string) => screen.getByRole('textbox', { name: `Do: ${name}` }),
  }
}

/**
 * Whole bodies as text, in the order of the requests, so that a comparison also notices a field
 * that shouldn't have been sent.
 */
const savedLevels = async () =>
  (await requestsTo('PATCH /ingredients/')).map(({ body }) => JSON.stringify(body))

/** What somebody adds elsewhere, as the live channel tells of it. */
async function addElsewhere(name: string) {
  const body = { name, unit: 'g', categorySlug: 'vegetables' }
  await apiCall('/ingredients', { method: 'POST', body })
  // The request alone doesn't touch the library's list. This event makes it read again, after its
  // debounce, so callers have to wait for the new row.
  dispatchEvent(new CustomEvent('morenta:sse:stock.changed'))
}

async function ingredientNamed(name: string) {
  const all = await apiCall<Ingredient[]>('/ingredients')
  return all.find((one) => one.name === name)
}

test('a stock level is saved as its field is left, and never takes away what is typed meanwhile', async () => {
  const { minimum, target } = await showLibrary()
  await minimum('Awokado').fill('12.6')
  // Filling this field leaves the one before, and that saves it: 12.6 is rounded to 13, which the
  // field then shows.
  await target('Awokado').fill('2,5')
  await expect.element(minimum('Awokado')).toHaveValue('13')
  await minimum('Botwinka').click()
  // A comma is not understood, and not sent.
  await expect.element(target('Awokado')).toHaveAttribute('aria-invalid', 'true')
  // Has the list read again while "2,5" still stands unsaved. The new row must be seen first, or
  // the check of the text could pass before the list has changed.
  await addElsewhere('Agrest')
  await expect.element(minimum('Agrest')).toBeVisible()
  await expect.element(target('Awokado')).toHaveValue('2,5')
  expect(await savedLevels()).toEqual(['{"minQuantity":13}'])

  // An emptied field counts as zero, so it is sent as 0 and not passed over.
  await target('Awokado').fill('')
  await minimum('Botwinka').click()
  await expect.poll(savedLevels).toEqual(['{"minQuantity":13}', '{"parQuantity":0}'])
})

test('a level that was refused stays in its field, with the reason beside it', async () => {
  const { minimum, rowOf } = await showLibrary()
  await expect.element(minimum('Awokado')).toBeVisible()
  // Set once the list is on screen, so that reading the list can't use up the single failure.
  await simulate('/fault', { path: '/ingredients/', status: 500, times: 1 })
  await minimum('Awokado').fill('7')
  await minimum('Botwinka').click()
  await expect.element(rowOf('Awokado').getByRole('alert')).toBeVisible()
  await expect.element(minimum('Awokado')).toHaveValue('7')
  // Entering and leaving the field is enough for a second try: nothing is typed again, and the 7
  // still goes out.
  await minimum('Awokado').click()
  await minimum('Botwinka').click()
  await expect.element(rowOf('Awokado').getByRole('alert')).not.toBeInTheDocument()
  // Looks only for the 7 being among them, as the refused try may be on record too.
  expect(await savedLevels()).toContain('{"minQuantity":7}')
})

test('a spoken minimum lands on the ingredient for which it was begun', async () => {
  const { minimum, getByRole } = await showLibrary()
  const microphone = (name: string) => getByRole('button', { name: `Asystent głosowy: ${name}` })
  await microphone('Awokado').click()
  await expect.element(microphone('Awokado')).toHaveAttribute('aria-pressed', 'true')
  say('dwanaście', false)
  await expect.element(minimum('Awokado')).toHaveValue('12')
  // The next tap ends that sentence, and begins another.
  await microphone('Botwinka').click()
  await expect.element(microphone('Botwinka')).toHaveAttribute('aria-pressed', 'true')
  // "Twenty point four" has to end as a whole number, 20, as typed levels do.
  say('dwadzieścia przecinek cztery')
  await expect.element(minimum('Botwinka')).toHaveValue('20')
  await expect.poll(savedLevels).toEqual(['{"minQuantity":12}', '{"minQuantity":20}'])
  // The bodies don't say whose level they are, so the field is looked at again: Awokado keeps its
  // 12 after Botwinka got 20.
  await expect.element(minimum('Awokado')).toHaveValue('12')

  await microphone('Awokado').click()
  await expect.element(microphone('Awokado')).toHaveAttribute('aria-pressed', 'true')
  // A word that is no number: listening ends, the 12 stays, and no third request follows.
  say('buraki')
  await expect.element(microphone('Awokado')).toHaveAttribute('aria-pressed', 'false')
  await expect.element(minimum('Awokado')).toHaveValue('12')
  expect(await savedLevels()).toHaveLength(2)
})

test('of those marked for deletion the ones in use come back, with the reason', async () => {
  const { getByRole, getByText, rowOf } = await showLibrary()
  await expect.element(rowOf('Cebula')).toBeVisible()
  // No recipe uses what was added just now, so its deletion goes through while that of Cebula is
  // refused.
  await addElsewhere('Agrest')
  await getByRole('button', { name: 'Usuń: Agrest' }).click()
  await getByRole('button', { name: 'Usuń: Cebula', exact: true }).click()
  await expect.element(rowOf('Cebula')).not.toBeInTheDocument()
  // Without the exact name this would also match the button of each row, whose name begins with
  // the same word.
  await getByRole('button', { name: 'Usuń', exact: true }).click()
  // The page's own status line is rendered before the panel, so it is the first; it holds the
  // library's error.
  await expect
    .element(getByRole('status').first())
    .toHaveTextContent('Cebula: Składnik jest używany')
  await expect.element(rowOf('Cebula')).toBeVisible()
  await expect.element(getByText('Agrest')).not.toBeInTheDocument()
})

test('a deletion whose answer was lost is no failure', async () => {
  const { getByRole, getByText, rowOf } = await showLibrary()
  await expect.element(rowOf('Cebula')).toBeVisible()
  await addElsewhere('Agrest')
  // The deletion is carried out but its answer doesn't arrive, so only a look at the list can tell
  // that Agrest is gone.
  await simulate('/fault', { path: '/ingredients/', method: 'DELETE', lose: true, times: 1 })
  await getByRole('button', { name: 'Usuń: Agrest' }).click()
  await getByRole('button', { name: 'Usuń', exact: true }).click()
  await expect.element(getByRole('button', { name: 'Usuń', exact: true })).not.toBeInTheDocument()
  await expect.element(getByText('Agrest')).not.toBeInTheDocument()
  await expect.element(getByRole('status').first()).toBeEmptyDOMElement()
})

test('a search finds what belongs to the other station, and says so', async () => {
  const { station, search, rowOf } = await showLibrary()
  await expect.element(rowOf('Awokado')).toBeVisible()
  station.value = 'bar'
  await expect.element(rowOf('Awokado')).not.toBeInTheDocument()
  // The station still hides Awokado from the plain list; the search reaches past it, and the row
  // then names the kitchen.
  search.value = 'awok'
  await expect.element(rowOf('Awokado')).toHaveTextContent('Kuchnia')
})

test('an ingredient is renamed, told of its allergens and found again by its address', async () => {
  // The id is asked for before the page is rendered, so somebody has to be signed in already.
  await signInAs('owner')
  const onion = await ingredientNamed('Cebula')
  const { getByRole, getByText, router, minimum } = await showLibrary({
    path: `/recipes?tab=ingredients&ing=${onion?.id}`,
  })
  const name = getByRole('textbox', { name: 'Nazwa składnika' })
  await expect.element(name).toHaveValue('Cebula')
  await expect.element(getByText(/Ten składnik jest w \d+\srecepturach/)).toBeVisible()
  // The library takes the ingredient out of the address before it opens it, and leaves the tab as
  // it was.
  expect(router.currentRoute.value.fullPath).toBe('/recipes?tab=ingredients')

  await name.fill('Awokado')
  await getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(getByText('Taki składnik już istnieje.')).toBeVisible()
  await name.fill('Cebula biała')
  await getByText('seler', { exact: true }).click()
  await getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(minimum('Cebula biała')).toBeVisible()
  // The refused try is on record as well. It changed only the name, so it carries no allergens;
  // the second one ticked celery and sends the list.
  const bodies = (await requestsTo(`PATCH /ingredients/`)).map(({ body }) => body)
  expect(bodies[0]).not.toHaveProperty('allergens')
  expect(bodies[1]).toMatchObject({ allergens: ['seler'] })
})

test('what a colleague changed of an ingredient stays, and a name that both changed is asked about', async () => {
  await signInAs('owner')
  const onion = await ingredientNamed('Cebula')
  const { getByRole, minimum } = await showLibrary({
    path: `/recipes?tab=ingredients&ing=${onion?.id}`,
  })
  const name = getByRole('textbox', { name: 'Nazwa składnika' })
  await expect.element(name).toHaveValue('Cebula')
  // Changes the name without the stock event, so the open dialog still works with the name it was
  // opened with.
  const rename = (to: string) =>
    apiCall(`/ingredients/${onion?.id}`, { method: 'PATCH', body: { name: to, unit: 'g' } })
  await rename('Cebula żółta')
  // Only an allergen is touched here, so saving must not put the old name back over the
  // colleague's.
  await getByRole('dialog').getByText('seler', { exact: true }).click()
  await getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(minimum('Cebula żółta')).toBeVisible()

  await getByRole('button', { name: 'Edytuj: Cebula żółta' }).click()
  await expect.element(name).toHaveValue('Cebula żółta')
  await rename('Cebula złota')
  // Now both have moved away from "Cebula żółta", to different names, so the save can't settle it
  // without an answer.
  await name.fill('Cebula biała')
  await getByRole('button', { name: 'Zapisz' }).click()
  await getByRole('button', { name: 'Zostaw moje' }).click()
  await expect.element(minimum('Cebula biała')).toBeVisible()
})

test('a card that is counted in pieces is linked once it is known what one piece holds', async () => {
  const { getByRole } = await showLibrary()
  await getByRole('button', { name: 'Edytuj: Awokado' }).click()
  await getByRole('button', { name: 'Podłącz towar' }).click()
  const cards = getByRole('combobox', { name: 'Towar z magazynu' })
  await cards.click()
  // Whichever card is counted in pieces will do. Awokado is measured in grams, so the link needs a
  // factor between the two.
  await getByRole('option', { name: /\(szt\)/ })
    .first()
    .click()
  const attach = getByRole('button', { name: 'Podłącz', exact: true })
  // No amount has been given yet; 250 makes one piece 250 g, and the same number is sent as the
  // factor.
  await expect.element(attach).toBeDisabled()
  await getByRole('textbox', { name: 'Ile g w 1 szt?' }).fill('250')
  await attach.click()
  await expect.element(getByRole('dialog').getByText(/^1 szt = 250 g/)).toBeVisible()
  expect((await requestsTo('POST /ingredients/bulk/link/')).at(-1)?.body).toMatchObject({
    ingredientPerUnit: 250,
  })
})

test('of the ready ingredients only those are added that the venue lacks', async () => {
  const { getByRole, getByText } = await showLibrary()
  await getByRole('button', { name: 'Gotowa lista składników' }).click()
  await getByRole('textbox', { name: 'Szukaj składnika' }).fill('cebul')
  await expect.element(getByRole('checkbox', { name: /^Cebula · g — już jest/ })).toBeDisabled()
  // Ticks the group only as far as the search shows it and the venue lacks it: Cebula is there
  // already, which leaves one, Cebula czerwona.
  await getByRole('checkbox', { name: 'Warzywa' }).click()
  await getByRole('button', { name: 'Dodaj zaznaczone (1)' }).click()
  await expect.element(getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(getByText('Cebula czerwona')).toBeVisible()
})

test('a group of the ready list is ticked as a whole, and its box shows it', async () => {
  const screen = await showLibrary()
  await screen.getByRole('button', { name: 'Gotowa lista składników' }).click()
  const group = screen.getByRole('dialog').getByRole('checkbox').first()
  const add = screen.getByRole('button', { name: /^Dodaj zaznaczone/ })
  await group.click()
  await expect.element(group).toBeChecked()
  await expect.element(add).toBeEnabled()
  await group.click()
  await expect.element(group).not.toBeChecked()
  // The count shows that the ingredients were unticked too, not just the box of their group.
  await expect.element(add).toHaveTextContent('(0)')
})
