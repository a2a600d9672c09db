/*
 * Checks that a closing dialog leaves the accessibility tree while it is still drawn, and returns
 * to it on reopening.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { VCard } from 'vuetify/components/VCard'
import { VDialog } from 'vuetify/components/VDialog'
import { renderScreen } from '../../../tests/screens/renderScreen'

test('a dialog is over once it closes, and there again when it opens anew', async () => {
  const open = ref(true)
  // `eager` renders the content even while the dialog is closed, so the hidden mark has to come
  // off again on reopening.
  const props = { eager: true, 'aria-label': 'Korekta' }
  await renderScreen(
    defineComponent(
      () => () => h(VDialog, { modelValue: open.value, ...props }, () => h(VCard, { title: 'A' })),
    ),
  )
  const dialog = page.getByRole('dialog', { name: 'Korekta' })
  await expect.element(dialog).toBeVisible()
  open.value = false
  await new Promise(requestAnimationFrame)
  // Still drawn one frame after closing, so the empty role query below can't come from a removed
  // element.
  expect(document.querySelector('.v-dialog .v-card')?.checkVisibility()).toBe(true)
  expect(dialog.query()).toBeNull()
  open.value = true
  await expect.element(dialog).toBeVisible()
})
