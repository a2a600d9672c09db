/*
 * Tests the menu from which a waiter orders, together with the review shown before sending.
 * `openMenu` plays the parent: it holds the draft, the confirmation and the delay as refs, passes
 * them down and takes every update back. The tests can therefore change the order from outside or
 * read it after each click. Sending is only recorded, so the order stays where it is afterwards.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import type { MenuBoard } from '@/menu/records'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import MenuPicker from './ClientMenuPicker.vue'
import type { DraftLine } from './records'

/** The demo menu with somebody's order. */
async function openMenu(props: Record<string, unknown> = {}) {
  await signInAs('waiter')
  const categories = await apiCall<MenuBoard>('/menu/board')
  const draft = ref<DraftLine[]>([])
  const confirm = ref(false)
  const delay = ref(0)
  const submit = vi.fn()
  // The models come after the test's own props, so a test can't cut the link between the picker
  // and the refs it returns.
  const order = defineComponent(
    () => () =>
      h(MenuPicker, {
        categories,
        promoAtOrder: false,
        ...props,
        draft: draft.value,
        'onUpdate:draft': (next: DraftLine[]) => (draft.value = next),
        confirm: confirm.value,
        'onUpdate:confirm': (next: boolean) => (confirm.value = next),
        delay: delay.value,
        'onUpdate:delay': (next: number) => (delay.value = next),
        onSubmit: submit,
      }),
  )
  const screen = await renderScreen(order)
  const button = (name: string | RegExp) => screen.getByRole('button', { name })
  return {
    ...screen,
    draft,
    confirm,
    delay,
    submit,
    button,
    review: screen.getByRole('dialog', { name: 'Potwierdź zamówienie' }),
    /** What is ordered, such as "2 zurek-na-zakwasie". */
    ordered: () => draft.value.map(({ qty, menuItemId }) => `${qty} ${menuItemId}`),
  }
}

test('what is sold out can be looked at and taken off the order, but not added', async () => {
  const { button, getByRole, draft, ordered } = await openMenu()
  await button('ZUPY').click()
  const soldOut = getByRole('listitem').filter({ hasText: 'Zupa rybna' })
  await expect.element(soldOut).toHaveTextContent('Chwilowo niedostępne')
  await expect.element(button('Więcej: Zupa rybna')).toBeDisabled()
  const wishes = { optionIds: [], portionFactor: 1, delayMinutes: 0, note: '' }
  // Put into the draft directly, because the picker itself offers no way to add a dish that is
  // sold out.
  draft.value.push({ uid: 1, menuItemId: 'zupa-rybna', qty: 2, ...wishes })
  await button('Mniej: Zupa rybna').click()
  // Two became one: taking off still works where adding is locked.
  expect(ordered()).toEqual(['1 zupa-rybna'])
})

test('all that a guest may be allergic to is read off a phone without a tap', async () => {
  // A narrow phone, where the text and the buttons have to share one row.
  await page.viewport(360, 740)
  const { button, getByRole } = await openMenu()
  await button('PRZYSTAWKI').click()
  const contains = getByRole('listitem')
    .filter({ hasText: 'Krewetki' })
    .getByText('gluten, skorupiaki, mleko, siarczyny')
  // A range measures the text itself. The element's own box could be wider than its words and
  // would say nothing about an overlap.
  const lines = document.createRange()
  lines.selectNodeContents(contains.element())
  const buttons = button('Mniej: Krewetki w maśle czosnkowym').element().getBoundingClientRect()
  expect(lines.getBoundingClientRect().right).toBeLessThanOrEqual(buttons.left)
})

test('a dish composed again and again gives a line each, and can be changed later', async () => {
  const { button, getByRole, draft, confirm, review } = await openMenu()
  await button('PIZZA').click()
  await button('Skomponuj: Margherita').click()
  const configurator = getByRole('dialog').filter({ hasText: 'Skomponuj' })
  await configurator.getByRole('button', { name: 'Podsumowanie' }).click()
  // The same dialog stays open, so the clicks that follow compose a second Margherita: the first
  // keeps the 32 cm it started with, the second gets 45 cm.
  await configurator.getByRole('button', { name: 'Dodaj i następne' }).click()
  await configurator.getByRole('radio', { name: '45 cm' }).click()
  await configurator.getByRole('button', { name: 'Podsumowanie' }).click()
  await configurator.getByRole('button', { name: /^Dodaj ·/ }).click()
  // The menu has one row for the dish and counts both lines there.
  await expect
    .element(getByRole('listitem').filter({ hasText: /^Margherita/ }))
    .toHaveTextContent('×2')
  expect(draft.value.map(({ optionIds }) => optionIds[0])).toEqual([
    'margherita-rozmiar-32-cm',
    'margherita-rozmiar-45-cm',
  ])

  // The configurator is never given this note by hand, so it shows whether composing the line
  // again keeps what else belongs to it.
  if (draft.value[0]) draft.value[0].note = 'krojona'
  confirm.value = true
  await review.getByRole('button', { name: 'Zmień' }).first().click()
  await configurator.getByRole('radio', { name: '45 cm' }).click()
  await configurator.getByRole('button', { name: 'Podsumowanie' }).click()
  await configurator.getByRole('button', { name: /^Zapisz/ }).click()
  // Both lines now have the same size and still stay two: the edited one is replaced in its place,
  // not merged or added.
  expect(draft.value).toHaveLength(2)
  expect(draft.value[0]).toMatchObject({ note: 'krojona', qty: 1 })
  expect(draft.value[0]?.optionIds[0]).toBe('margherita-rozmiar-45-cm')
})

test('a dish that is looked at by its picture is ordered, or left as it was', async () => {
  const { button, getByRole, ordered } = await openMenu()
  await getByRole('checkbox', { name: 'Zdjęcia' }).click()
  await button('DESERY').click()
  await button(/^Sernik krakowski/).click()
  const card = getByRole('dialog', { name: 'Sernik krakowski' })
  // For a dish not yet ordered, the quantity is chosen first and the button puts it into the
  // order.
  await card.getByRole('button', { name: 'Więcej' }).click()
  await card.getByRole('button', { name: 'Zamów' }).click()
  // The card on its way out has buttons of this name too.
  await button(/^×1 Sernik krakowski/).click()
  await card.getByRole('button', { name: 'Więcej' }).click()
  await card.getByRole('button', { name: 'Więcej' }).click()
  // For a dish already ordered, each tap counts at once: 1 and two more make 3.
  expect(ordered()).toEqual(['3 sernik-krakowski'])
  await card.getByRole('button', { name: 'Anuluj' }).click()
  // Cancelling brings back the quantity from before the card was opened.
  expect(ordered()).toEqual(['1 sernik-krakowski'])
})

test('the last look splits lines, offers the gift and ends with the last line', async () => {
  const { button, review, confirm, delay, ordered, submit } = await openMenu()
  await button('LEMONIADY').click()
  await button('Więcej: Lemoniada malinowa').click()
  // The second tap raises the same line to 2, which is what there is to split later.
  await button('Więcej: Lemoniada malinowa').click()
  confirm.value = true
  // Two pieces are in the order and one is still lacking, so the offer starts at three.
  await expect.element(review).toHaveTextContent('Dodaj jeszcze 1, a gratis jest Twój')
  await review.getByRole('button', { name: /^Rozdziel/ }).click()
  expect(ordered()).toEqual(['1 lemoniada-malinowa', '1 lemoniada-malinowa'])
  await review
    .getByRole('button', { name: /^Więcej/ })
    .first()
    .click()
  // The lines now hold 2 and 1. Pieces count towards the gift across lines, so splitting them
  // doesn't lose it.
  await expect.element(review).toHaveTextContent('Gratis w koszyku')

  await review.getByRole('button', { name: 'Wyślij zamówienie' }).click()
  expect(submit).toHaveBeenCalledOnce()

  // The review is still open, since the recorder does nothing with the order.
  await review.getByRole('button', { name: 'Opóźnij' }).click()
  await review.getByRole('button', { name: '15 min' }).click()
  expect(delay.value).toBe(15)
  // Three pieces take three taps. The first line goes from 2 to 1 and then disappears, after which
  // `first` finds the other line and its last piece.
  for (let piece = 0; piece < 3; piece++) {
    await review
      .getByRole('button', { name: /^Mniej/ })
      .first()
      .click()
  }
  await expect.element(review).not.toBeInTheDocument()
  // With nothing left to send, the review closes and the 15 minutes go back to 0, so they don't
  // carry over to what is ordered next.
  expect([confirm.value, delay.value]).toEqual([false, 0])
})

test('where nothing may be sent, the reason stands there', async () => {
  const sendBlocked = 'Poza lokalem'
  const { button, review, confirm } = await openMenu({ sendBlocked })
  await button('ZUPY').click()
  await button('Więcej: Rosół z kury').click()
  confirm.value = true
  // The reason given as a prop must appear word for word, and the button is locked although the
  // order isn't empty.
  await expect.element(review.getByRole('alert')).toHaveTextContent(sendBlocked)
  await expect.element(review.getByRole('button', { name: 'Wyślij zamówienie' })).toBeDisabled()
})
