/*
 * Drives the form dialog and the table in a browser, because focus, window size and rendered
 * attributes are what is checked. Small parent components hold the state in refs and play the
 * caller: they count saves, or end `saving` with the dialog still open for a refusal and closed
 * for a success. The last two tests change the server status and the rows after mounting, to see
 * that the components follow.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { page as browserPage, userEvent } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { VTextField } from 'vuetify/components'
import { serverStatus } from '@/core/live/serverMonitor'
import { renderScreen } from '../../../tests/screens/renderScreen'
import DataTable from './DataTable.vue'
import FormDialog from './FormDialog.vue'

test('a form is saved once its faults are mended, and the first of them is shown', async () => {
  const saved = ref(0)
  const name = ref('')
  const page = defineComponent(() => () => {
    const others = Array.from({ length: 14 }, (_, index) =>
      h(VTextField, { label: `Pole ${index}` }),
    )
    const required = h(VTextField, {
      label: 'Nazwa',
      modelValue: name.value,
      'onUpdate:modelValue': (text: string) => (name.value = text),
      rules: [(text: string) => !!text || 'Podaj nazwę'],
    })
    const props = { modelValue: true, title: 'Dodaj dostawcę', onSave: () => saved.value++ }
    return h(FormDialog, props, () => [required, ...others])
  })
  const screen = await renderScreen(page)
  const field = screen.getByRole('textbox', { name: 'Nazwa' })
  // Puts the focus on the last field, so that finding it on the first one later proves that it was
  // moved there.
  await screen.getByRole('textbox', { name: 'Pole 13' }).click()
  await screen.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(screen.getByText('Podaj nazwę')).toBeInViewport()
  await expect.element(field).toHaveFocus()
  expect(saved.value).toBe(0)

  await field.fill('Smakosz')
  await screen.getByRole('button', { name: 'Zapisz' }).click()
  // Validation is asynchronous, so the save comes some time after the click and has to be polled
  // for.
  await expect.poll(() => saved.value).toBe(1)
})

test('nothing is typed into a form while it is saved, and a refused one goes on where it was', async () => {
  const saving = ref(false)
  const open = ref(true)
  const name = ref('')
  const page = defineComponent(() => () => {
    const field = h(VTextField, {
      label: 'Nazwa',
      modelValue: name.value,
      'onUpdate:modelValue': (text: string) => (name.value = text),
    })
    const props = {
      modelValue: open.value,
      title: 'Dodaj dostawcę',
      saving: saving.value,
      // Saving starts here and goes on until the test itself resets the flag, which leaves time to
      // type in between.
      onSave: () => (saving.value = true),
    }
    return h(FormDialog, props, () => field)
  })
  const screen = await renderScreen(page)
  // `includeHidden` keeps the field findable even if it leaves the accessibility tree during the
  // save.
  const field = screen.getByRole('textbox', { name: 'Nazwa', includeHidden: true })
  const button = screen.getByRole('button', { name: 'Zapisz' })
  await field.click()
  await userEvent.keyboard('Smak{Enter}')
  await expect.element(button).toHaveFocus()
  await userEvent.keyboard('osz')
  expect(name.value).toBe('Smak')

  // Ending the save with the dialog open stands for a refusal. The caret must be back behind
  // 'Smak', so that typing 'osz' gives 'Smakosz'.
  saving.value = false
  await expect.element(field).toHaveFocus()
  await userEvent.keyboard('osz{Enter}')
  await expect.element(button).toHaveFocus()
  expect(name.value).toBe('Smakosz')

  // Saved this time: no keyboard comes up once more on a phone.
  const focused = vi.spyOn(field.element() as HTMLElement, 'focus')
  saving.value = false
  // One microtask lets the update for `saving` run while the dialog is still open, as with a
  // caller that closes it just after its request. Setting both refs together would skip that
  // moment.
  await Promise.resolve()
  open.value = false
  // Waits until the field is gone, so that a focus call during the closing would be caught too.
  await expect.element(field).not.toBeInTheDocument()
  expect(focused).not.toHaveBeenCalled()
})

test('a form that covers the page’s own bar says by itself that the network is gone', async () => {
  await browserPage.viewport(360, 740)
  // The status is shared module state: left at 'offline', it would reach whatever runs next.
  onTestFinished(() => {
    serverStatus.value = 'ok'
  })
  const screen = await renderScreen(FormDialog, { props: { modelValue: true, title: 'Karta' } })
  const told = screen.getByText('Brak internetu w tym urządzeniu')
  // The dialog has to be there first, or the missing message would prove nothing: `query()` looks
  // once and doesn't wait.
  await expect.element(screen.getByRole('dialog')).toBeVisible()
  expect(told.query()).toBeNull()
  serverStatus.value = 'offline'
  await expect.element(told).toBeVisible()
  // The status is still 'offline', so the width alone takes the message away.
  await browserPage.viewport(1024, 768)
  await expect.element(told).not.toBeInTheDocument()
})

test('on a phone every value of a table bears the name of its column', async () => {
  const rows = ref(['Mąka'])
  const page = defineComponent(() => () => {
    const heading = h('tr', [h('th', 'Pozycja'), h('th', { 'data-number': '' }, 'Cena')])
    const body = rows.value.map((name) =>
      h('tr', { key: name }, [h('td', name), h('td', '3,20 zł')]),
    )
    // A cell across both columns belongs to neither, so it must not be marked as a number.
    const across = h('tr', [h('td', { colspan: 2 }, 'Razem')])
    return h(DataTable, () => [h('thead', heading), h('tbody', [...body, across])])
  })
  const screen = await renderScreen(page)
  // The second row comes after mounting, and `nth(1)` counts from zero, so the checks below are on
  // the price in the added row.
  rows.value = ['Mąka', 'Cukier']
  await expect.element(screen.getByText('3,20 zł').nth(1)).toHaveAttribute('data-column', 'Cena')
  await expect.element(screen.getByText('3,20 zł').nth(1)).toHaveAttribute('data-number')
  await expect.element(screen.getByText('Razem')).not.toHaveAttribute('data-number')
})
