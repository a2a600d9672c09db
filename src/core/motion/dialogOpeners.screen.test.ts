/*
 * Opens and closes Vuetify dialogs in a browser and follows where the keyboard focus goes. Each
 * test takes away the easy answer in another way: the opener sat in a dialog that has closed, in a
 * menu that has closed, or is no longer drawn at all. The focus must then land on the nearest
 * place where the person can go on.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { VBtn, VDialog, VList, VListItem, VMenu } from 'vuetify/components'
import { renderScreen } from '../../../tests/screens/renderScreen'

const button = (name: string) => page.getByRole('button', { name })

test('who closes a dialog goes on at the button that opened it, also where another one came between', async () => {
  // Names the one open dialog, empty for none; naming the next therefore closes the one before in
  // the same step.
  const open = ref('')
  const dialog = (name: string, next: string) =>
    h(
      VDialog,
      {
        modelValue: open.value === name,
        'onUpdate:modelValue': (isOpen: boolean) => !isOpen && (open.value = ''),
      },
      () =>
        h(VBtn, { autofocus: true, onClick: () => (open.value = next) }, () => `Dalej: ${next}`),
    )
  const Screen = defineComponent(() => () => [
    h('button', { onClick: () => (open.value = 'pytanie') }, 'Zacznij'),
    dialog('pytanie', 'formularz'),
    dialog('formularz', ''),
  ])
  await renderScreen(Screen)
  const start = button('Zacznij')
  ;(start.element() as HTMLElement).focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(button('Dalej: formularz')).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  await expect.element(start).toHaveFocus()
  // Opened while it still fades, it would go on as it was.
  await expect.poll(() => document.querySelector('.v-dialog')).toBeNull()

  await userEvent.keyboard('{Enter}')
  await expect.element(button('Dalej: formularz')).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  // The first dialog may still be fading out with its own button, so the last match is the second
  // dialog's.
  await expect.element(button('Dalej:').last()).toHaveFocus()
  // The second dialog was opened from a button inside the first, which is closed by now, so the
  // focus has to go back one step further, to the start button.
  await userEvent.keyboard('{Enter}')
  await expect.element(start).toHaveFocus()
})

test('who has opened it from a menu goes on at the menu’s button', async () => {
  const open = ref(false)
  const choices = () =>
    h(VList, () => h(VListItem, { title: 'Zmień nazwę', onClick: () => (open.value = true) }))
  const Screen = defineComponent(() => () => [
    h(VMenu, null, {
      activator: ({ props }: { props: object }) => h(VBtn, props, () => 'Więcej'),
      default: choices,
    }),
    h(
      VDialog,
      { modelValue: open.value, 'onUpdate:modelValue': (isOpen: boolean) => (open.value = isOpen) },
      () => h(VBtn, { autofocus: true }, () => 'Zapisz'),
    ),
  ])
  await renderScreen(Screen)
  await button('Więcej').click()
  await page.getByText('Zmień nazwę').click()
  await expect.element(button('Zapisz')).toHaveFocus()
  await userEvent.keyboard('{Escape}')
  // The list item that opened the dialog went away with its menu, which leaves the menu's button.
  await expect.element(button('Więcej')).toHaveFocus()
})

test('who has sent the order of a table goes on in the table’s dialog, where nothing is left to send', async () => {
  const question = ref(false)
  const isSent = ref(false)
  // Both values change in one update: the question closes just as the button that opened it
  // disappears from the table's dialog.
  const send = () => {
    isSent.value = true
    question.value = false
  }
  const Screen = defineComponent(() => () => [
    h(VDialog, { modelValue: true, 'aria-label': 'Stolik 4' }, () => [
      h(VBtn, null, () => 'Schowaj'),
      !isSent.value && h(VBtn, { onClick: () => (question.value = true) }, () => 'Zamów'),
    ]),
    h(VDialog, { modelValue: question.value }, () =>
      h(VBtn, { autofocus: true, onClick: send }, () => 'Wyślij'),
    ),
  ])
  await renderScreen(Screen)
  // Any element in the table's dialog will do, the dialog itself included, since `closest` begins
  // with the element it is called on.
  const hasFocus = () => !!document.activeElement?.closest('[aria-label="Stolik 4"]')
  // This dialog is open from the start; the focus has to arrive in it before the test moves it to
  // a button by hand.
  await expect.poll(hasFocus).toBe(true)
  ;(button('Zamów').element() as HTMLElement).focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(button('Wyślij')).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.poll(hasFocus).toBe(true)
})
