/*
 * Mounts the dialog under an owner component whose refs hold its open and loading state. Closing
 * travels back through modelValue and confirming reaches a mock, so a test can change the state
 * from outside and read what the dialog asked for.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { renderScreen } from '../../tests/screens/renderScreen'
import ConfirmDialog from './ConfirmDialog.vue'

async function askToConfirm(props: Record<string, unknown> = {}) {
  const open = ref(true)
  const loading = ref(false)
  const confirmed = vi.fn<() => void>()
  const owner = defineComponent(
    () => () =>
      h(ConfirmDialog, {
        title: 'Usunąć stolik 4?',
        ...props,
        modelValue: open.value,
        'onUpdate:modelValue': (next: boolean) => (open.value = next),
        loading: loading.value,
        onConfirm: confirmed,
      }),
  )
  const screen = await renderScreen(owner)
  return {
    open,
    loading,
    confirmed,
    dialog: screen.getByRole('dialog', { name: 'Usunąć stolik 4?' }),
    confirm: screen.getByRole('button', { name: 'Usuń' }),
    cancel: screen.getByRole('button', { name: 'Anuluj' }),
    tick: screen.getByRole('checkbox'),
  }
}

test('confirming leaves the dialog open for its owner and is heard once while the work runs', async () => {
  const { loading, confirmed, confirm, dialog } = await askToConfirm()
  await confirm.click()
  loading.value = true
  await expect.element(confirm).toHaveAttribute('aria-busy', 'true')
  // Pressed while the work runs; the mock's single call shows that it did not confirm a second
  // time.
  await userEvent.keyboard('{Enter}')
  expect(confirmed).toHaveBeenCalledOnce()
  await expect.element(dialog).toBeVisible()
})

test('every opening asks for the tick again', async () => {
  const { open, confirm, cancel, tick } = await askToConfirm({ ackLabel: 'Rozumiem' })
  await expect.element(confirm).toBeDisabled()
  await tick.click()
  await expect.element(confirm).toBeEnabled()
  await cancel.click()
  await expect.element(confirm).not.toBeInTheDocument()
  // Reopened through the owner's ref without mounting anew, so a tick kept from the first opening
  // would show here.
  open.value = true
  await expect.element(tick).not.toBeChecked()
  await expect.element(confirm).toBeDisabled()
})

test('Escape closes it without confirming', async () => {
  const { open, confirmed, dialog } = await askToConfirm()
  await expect.element(dialog).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(dialog).not.toBeInTheDocument()
  expect(open.value).toBe(false)
  expect(confirmed).not.toHaveBeenCalled()
})

test('whoever taps twice to open it reads it all the same; a later tap beside it closes it', async () => {
  const { open, dialog, cancel } = await askToConfirm()
  // The dialog starts out open and has to be closed before the double click can open it.
  await cancel.click()
  await expect.element(dialog).not.toBeInTheDocument()
  const opener = document.body.appendChild(document.createElement('button'))
  opener.textContent = 'Usuń stolik 4'
  opener.addEventListener('click', () => (open.value = true))
  // The first click opens the dialog, so the second comes when its layer may already cover the
  // button. That one must not close it.
  await userEvent.dblClick(opener)
  await expect.element(dialog).toBeVisible()
  expect(open.value).toBe(true)

  const beside = () => document.querySelector('.v-overlay__scrim')
  // Taps again on each poll, since a tap soon after the opening may not count yet.
  await expect
    .poll(async () => {
      const place = beside()
      // Aimed near the corner, because a click lands in the middle by default, where the dialog
      // itself would be in the way.
      if (place) await userEvent.click(place, { position: { x: 4, y: 4 } })
      return open.value
    })
    .toBe(false)
  // This button was put into the body by hand, so it has to be taken out by hand too.
  opener.remove()
})
