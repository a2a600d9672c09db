import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { VBtn, VDialog } from 'vuetify/components'
import { renderScreen } from '../../../tests/screens/renderScreen'

const button = (name: string) => page.getByRole('button', { name })

test('who closes a dialog goes on at the button that opened it, also where another one came between', async () => {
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

  await userEvent.keyboard('{Enter}')
  await expect.element(button('Dalej: formularz')).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(button('Dalej:').last()).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(start).toHaveFocus()
})
