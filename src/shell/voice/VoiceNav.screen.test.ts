/*
 * Drives the voice button through a fake recognizer and checks what a spoken sentence leads to: a
 * page, a choice among places, an answer to an open dialog or a question to the assistant.
 * openPage renders the button beside a confirm dialog and the find dialog, and its ask function
 * taps the button and speaks. The last two tests render the button without openPage, because they
 * are about the button itself.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { installRecognizer, say } from '../../../tests/screens/recognizer'
import { renderScreen } from '../../../tests/screens/renderScreen'
import ConfirmDialog from '@/components/ConfirmDialog.vue'
import { staffAskAvailable, staffAskSpoken } from '@/components/staffPanels'
import { useVoiceEnabled } from '@/device/voice/useVoiceEnabled'
import VoiceFindDialog from '../find/VoiceFindDialog.vue'
import VoiceNav from './VoiceNav.vue'

installRecognizer()
// A choice stored by one test would otherwise decide whether the next one sees the button.
beforeEach(() => localStorage.removeItem('voiceEnabled'))

const button = { name: 'Sterowanie głosem' }

async function openPage(dialog: Record<string, unknown> = {}) {
  // The confirm dialog starts open only for tests that pass it a title.
  const open = ref('title' in dialog)
  // Closes the dialog as a real handler would, and counts the calls.
  const confirm = vi.fn(() => (open.value = false))
  const close = (isOpen: boolean) => (open.value = isOpen)
  const question = () =>
    h(ConfirmDialog, {
      modelValue: open.value,
      'onUpdate:modelValue': close,
      onConfirm: confirm,
      ...dialog,
    })
  const screen = await renderScreen(() => [h(VoiceNav), question(), h(VoiceFindDialog)], {
    as: 'owner',
  })

  async function ask(sentence: string) {
    // An open dialog can hide the rest of the page from the accessibility tree, so hidden buttons
    // are searched too.
    const microphone = screen.getByRole('button', { ...button, includeHidden: true })
    await expect.element(microphone).toBeInTheDocument()
    // A dialog lies over it; the page's own bar stands above the dialogs of a station.
    microphone.element().dispatchEvent(new MouseEvent('click', { bubbles: true }))
    // Speaking must wait until the listening has visibly begun.
    await expect.element(screen.getByText('Słucham…')).toBeInTheDocument()
    say(sentence)
  }

  return { ...screen, ask, open, confirm }
}

test('a screen opens by its everyday name, and what nobody understands is said back', async () => {
  const { ask, getByRole, router } = await openPage()
  await ask('gdzie jest lista zakupów')
  await expect.poll(() => router.currentRoute.value.path).toBe('/shopping')
  // The second sentence runs on the page that the first one opened, so the button has to work
  // after a navigation as well.
  await ask('bla bla')
  await expect.element(getByRole('status')).toHaveTextContent('Nie rozumiem: „bla bla"')
})

test('the next sentence takes the place of a choice that is still open', async () => {
  const { ask, getByRole, router } = await openPage()
  await ask('zdjęcia')
  await expect.element(getByRole('dialog')).toHaveTextContent(/Zdjęcia/)
  // This sentence fits several places, so the dialog stays and its field takes over the words. The
  // third fits one screen, which opens and closes the dialog.
  await ask('e papier')
  await expect.element(getByRole('textbox')).toHaveValue('e papier')
  await expect.element(getByRole('dialog')).toHaveTextContent('Pasuje kilka miejsc')
  await ask('gdzie jest lista zakupów')
  await expect.poll(() => router.currentRoute.value.path).toBe('/shopping')
  await expect.element(getByRole('dialog')).not.toBeInTheDocument()
})

// Each row holds the sentence, the dialog's props, the text shown in reply and whether confirm
// runs. A plain yes confirms and a plain no closes. Saying the button's own label is refused when
// the title speaks of deleting, and finds nothing to press when the button is disabled.
test.each([
  ['tak', { title: 'Zamknąć dzień?', confirmLabel: 'Zatwierdź' }, 'Zapisane', true],
  ['nie', { title: 'Zamknąć dzień?', cancelLabel: 'Później' }, 'Zamknięte', false],
  [
    'zapisz',
    { title: 'Usunąć stolik?', confirmLabel: 'Zapisz' },
    'Kasowanie zostaje na palec',
    false,
  ],
  [
    'zapisz',
    { title: 'Nowe danie', confirmLabel: 'Zapisz', disabled: true, cancelLabel: 'Dodaj zdjęcie' },
    'Nie ma tu czego wcisnąć',
    false,
  ],
])('"%s" answers the dialog %o: %s', async (sentence, dialog, answer, isConfirmed) => {
  const { ask, confirm, getByText } = await openPage(dialog)
  await expect.element(getByText(dialog.title)).toBeVisible()
  await ask(sentence)
  await expect.element(getByText(answer)).toBeVisible()
  // The count also proves that the refused sentences left the handler alone.
  expect(confirm).toHaveBeenCalledTimes(isConfirmed ? 1 : 0)
  if (sentence === 'nie') await expect.element(getByText(dialog.title)).not.toBeInTheDocument()
})

test('after the name alone the next sentence is the question', async () => {
  const { ask, getByText } = await openPage()
  // Signing in has forgotten what the person before was offered.
  staffAskAvailable.value = true
  await ask('Morenta')
  await expect.element(getByText('O co chcesz zapytać?')).toBeVisible()
  // Spoken without another tap on the button: the listening has to go on by itself after the name.
  say('pokaż wczorajszy utarg')
  await expect.poll(() => staffAskSpoken.value?.text).toBe('pokaż wczorajszy utarg')
})

test('the button stays free for the tap that ends the listening, also in a bar of two lines', async () => {
  // The padding moves the button down and to the right, as in a bar with a second line.
  const bar = () => h('div', { style: 'padding: 60px 0 0 200px' }, h(VoiceNav))
  const screen = await renderScreen(bar, { as: 'owner' })
  const microphone = screen.getByRole('button', button)
  await microphone.click()
  await expect.element(screen.getByText('Słucham…')).toBeVisible()
  // A real click, unlike the one in ask, so it fails if anything shown while listening covers the
  // button.
  await microphone.click()
  await expect.element(screen.getByText('Słucham…')).not.toBeInTheDocument()
})

test('nobody is offered it who has switched the voice off, or has only a few screens', async () => {
  // The toggle and the button share the same setting, so a click on one must show or remove the
  // other at once.
  const Switch = defineComponent(() => {
    const isOn = useVoiceEnabled()
    return () => [h('button', { onClick: () => (isOn.value = !isOn.value) }, 'Głos'), h(VoiceNav)]
  })
  const { getByRole } = await renderScreen(Switch, { as: 'owner' })
  await expect.element(getByRole('button', button)).toBeVisible()
  await getByRole('button', { name: 'Głos', exact: true }).click()
  await expect.element(getByRole('button', button)).not.toBeInTheDocument()
  // Switched on again, so that the button's absence for the waiter comes from the role and not
  // from the setting.
  await getByRole('button', { name: 'Głos', exact: true }).click()
  await renderScreen(VoiceNav, { as: 'waiter' })
  await expect.element(getByRole('button', button)).not.toBeInTheDocument()
})
