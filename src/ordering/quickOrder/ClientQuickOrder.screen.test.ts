/*
 * Takes orders through the menu picker in a real browser page, spoken, typed or tapped, and reads
 * the draft that comes out. Before each test the simulated server is reset, a waiter signs in and
 * voice input is switched on. `openMenu` then shows the picker over a draft held by the test, and
 * `speak` runs one whole round of listening. Most effects arrive later than the click that causes
 * them, so the tests poll `ordered` or wait for a row.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { computed, defineComponent, h, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { voiceInputOn } from '@/device/voice/dictation/dictationState'
import type { MenuBoard } from '@/menu/records'
import { installRecognizer, say } from '../../../tests/screens/recognizer'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import MenuPicker from '../ClientMenuPicker.vue'
import type { DraftLine } from '../records'

installRecognizer()

beforeEach(async () => {
  await simulate('/reset')
  await signInAs('waiter')
  voiceInputOn.value = true
})

/** The menu of a waiter who takes an order, and what is on it, such as "2 rosol-z-kury − makaron". */
async function openMenu() {
  const query = { availability: 1, channel: 'dine_in' }
  const categories = await apiCall<MenuBoard>('/menu/board', { query })
  const draft = ref<DraftLine[]>([])
  // The picker doesn't keep the draft: it hands over the next one, and this parent passes it back
  // in. That lets a test empty the order from outside by setting `draft.value`.
  const waiter = defineComponent(
    () => () =>
      h(MenuPicker, {
        categories,
        quickOrder: true,
        draft: draft.value,
        'onUpdate:draft': (next: DraftLine[]) => (draft.value = next),
      }),
  )
  await renderScreen(waiter)
  const groups = categories.flatMap(({ items }) => items.flatMap((item) => item.optionGroups ?? []))
  const names = new Map(groups.flatMap(({ options }) => options.map(({ id, name }) => [id, name])))
  // Options are shown by name and without their group, so a soup without noodles reads "2
  // rosol-z-kury makaron". Empty notes and names that aren't found drop out.
  const ordered = computed(() =>
    draft.value.map(({ menuItemId, qty, note, optionIds }) =>
      [qty, menuItemId, ...optionIds.map((id) => names.get(id)), note].filter(Boolean).join(' '),
    ),
  )
  return { draft, ordered }
}

const button = (name: string | RegExp) => page.getByRole('button', { name })
const row = (text: string | RegExp) => page.getByRole('listitem').filter({ hasText: text })

/**
 * One button starts and ends the listening and changes its name in between. The words wait until
 * it reads "Słucham…", and the second click finds it by that name.
 */
async function speak(words: string) {
  await button('Powiedz zamówienie').click()
  await expect.element(button('Słucham…')).toBeVisible()
  say(words)
  await button('Słucham…').click()
}

test('what is said is on the order with its wishes, and in no log', async () => {
  // The spy has to be in place before the menu opens, or earlier messages would escape the last
  // check.
  const log = vi.spyOn(console, 'info')
  const { draft, ordered } = await openMenu()
  await speak('dwa rosoły bez makaronu i cola')
  await expect.poll(() => ordered.value).toEqual(['2 rosol-z-kury makaron', '1 cola'])
  await expect.element(row('Rosół z kury')).toHaveTextContent('− makaron')

  // Once more of the same is no new line.
  await speak('jeszcze cola')
  // A plain cola with no note joins the line that is there: 1 + 1 = 2.
  await expect.poll(() => ordered.value).toEqual(['2 rosol-z-kury makaron', '2 cola'])
  await button('Mniej: Cola').click()
  expect(ordered.value).toEqual(['2 rosol-z-kury makaron', '1 cola'])
  // Emptying the draft from outside is what a sent order looks like to the picker.
  draft.value = []
  await expect.element(row('Cola')).not.toBeInTheDocument()
  // These three letters occur in the spoken "rosoły" as well as in the id "rosol-z-kury", so both
  // would be noticed.
  expect(JSON.stringify(log.mock.calls)).not.toContain('ros')
})

test('the dishes to choose from stay under the finger when the listening ends', async () => {
  await openMenu()
  await button('Powiedz zamówienie').click()
  await expect.element(button('Słucham…')).toBeVisible()
  say('woda')
  const water = button('Woda gaz.')
  await expect.element(water).toBeVisible()
  // Measured anew at each call, and compared exactly: a shift of the list by a single pixel fails
  // the test.
  const top = () => water.element().getBoundingClientRect().top
  const before = top()
  await button('Słucham…').click()
  await expect.element(button('Powiedz zamówienie')).toBeVisible()
  expect(top()).toBe(before)
})

test('what is not clear is a question, and orders nothing by itself', async () => {
  const { ordered } = await openMenu()
  await speak('trzy wody i jednorożec')
  await expect.element(row('„jednorożec”')).toHaveTextContent('Nie ma w menu:')
  expect(ordered.value).toEqual([])
  const [asked] = await requestsTo('POST /menu/voice-match')
  // Only the word that the device can't place goes to the server. "wody" fits several dishes of
  // the menu, which is a question for the waiter.
  expect(asked?.body).toMatchObject({ fragments: ['jednorożec'], lang: 'pl' })

  // The quantity is kept in the question, so a single tap on a dish orders three.
  await row('Które? „wody” × 3').getByRole('button', { name: 'Woda ngaz.' }).click()
  await expect.poll(() => ordered.value).toEqual(['3 woda-niegazowana'])
  await expect.element(row('Które?')).not.toBeInTheDocument()
})

test('what is still asked about stays when the rest of the order has been sent', async () => {
  const { draft, ordered } = await openMenu()
  await speak('cola i woda')
  await expect.poll(() => ordered.value).toEqual(['1 cola'])
  // The settled cola row leaves with the order, while the open question about water has to outlive
  // it.
  draft.value = []
  await expect.element(row('Cola')).not.toBeInTheDocument()
  await button('Woda gaz.').click()
  expect(ordered.value).toEqual(['1 woda-gazowana'])
})

test('dishes with steps open one after the other, once nobody speaks any more', async () => {
  const { ordered } = await openMenu()
  await button('Powiedz zamówienie').click()
  await expect.element(button('Słucham…')).toBeVisible()
  say('dwie margherity bez cebuli i hawajska')
  await expect.element(row('2 × Margherita')).toBeVisible()
  const configurator = page.getByRole('dialog')
  // Looked at only once the row is visible: by then the dish is known to need composing, and just
  // the listening holds the configurator back.
  expect(configurator.elements()).toEqual([])
  await button('Słucham…').click()

  await expect.element(configurator).toHaveTextContent('Margherita')
  await configurator.getByRole('button', { name: /^Podsumowanie/ }).click()
  await configurator.getByRole('button', { name: /^Dodaj · / }).click()
  await expect.poll(() => ordered.value).toEqual([expect.stringMatching(/^2 margh.* bez cebuli$/)])
  await expect.element(configurator).toHaveTextContent('Hawajska')
  // Closing leaves the dish uncomposed, so its row stays with a button to try again and nothing
  // joins the draft.
  await configurator.getByRole('button', { name: 'Zamknij' }).click()
  await expect.element(row('Hawajska').getByRole('button', { name: 'Skomponuj' })).toBeVisible()
  expect(ordered.value).toHaveLength(1)
})

test('an order can be typed as it would be said', async () => {
  const { ordered } = await openMenu()
  const field = page.getByRole('textbox', { name: 'Szukaj dania' })
  await field.fill('dwa rosoły bez makaronu i cola')
  await button('Dodaj do zamówienia').click()
  await expect.poll(() => ordered.value).toEqual(['2 rosol-z-kury makaron', '1 cola'])
  await expect.element(field).toHaveValue('')
})

test('a dish is found by its first letters, and what sells best without any', async () => {
  const { ordered } = await openMenu()
  await page.getByRole('group', { name: 'Najczęściej zamawiane' }).getByText('Żurek').click()
  // Each typed piece is the beginning of a word in "Woda gazowana".
  await page.getByRole('textbox', { name: 'Szukaj dania' }).fill('wo gaz')
  await button('Więcej: Woda gazowana').click()
  expect(ordered.value).toEqual(['1 zurek-na-zakwasie', '1 woda-gazowana'])
  await page.getByRole('textbox', { name: 'Szukaj dania' }).fill('jednorożec')
  await expect.element(page.getByText('Nic nie pasuje.')).toBeVisible()
})
