/*
 * One mounted screen takes four presses in a row, and each must reach only the topmost thing left:
 * a panel's handler, then the open dialog, then the page's arrow. The order matters, as the dialog
 * has to outlast the first press to be there for the second.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { VBtn } from 'vuetify/components/VBtn'
import { VCard } from 'vuetify/components/VCard'
import { VDialog } from 'vuetify/components/VDialog'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { onBackButton, pressBack } from './backButton'

const arrowPressed = vi.fn()
const dialogOpen = ref(false)
const arrowDisabled = ref(false)

const screen = defineComponent({
  setup: () => () => [
    h(
      VBtn,
      { 'data-back-arrow': '', disabled: arrowDisabled.value, onClick: arrowPressed },
      () => 'Back',
    ),
    h(
      VDialog,
      {
        modelValue: dialogOpen.value,
        'onUpdate:modelValue': (open: boolean) => (dialogOpen.value = open),
      },
      () => h(VCard, { title: 'Bill' }),
    ),
  ],
})

test('the phone’s back button leaves the topmost thing first, and never the application', async () => {
  const { router } = await renderScreen(screen)
  const back = vi.spyOn(router, 'back')
  dialogOpen.value = true
  await expect.element(page.getByText('Bill')).toBeVisible()

  const closePanel = vi.fn()
  const release = onBackButton(closePanel)
  pressBack(router)
  // Until it is given back, the handler would take the next press as well.
  release()
  expect(closePanel).toHaveBeenCalledOnce()
  expect(dialogOpen.value).toBe(true)

  pressBack(router)
  // An overlay that is still active would take the next press away from the arrow.
  await expect.element(page.getByText('Bill')).not.toBeInTheDocument()
  expect(arrowPressed).not.toHaveBeenCalled()

  pressBack(router)
  expect(arrowPressed).toHaveBeenCalledOnce()

  arrowDisabled.value = true
  await expect.element(page.getByRole('button')).toBeDisabled()
  // A disabled button ignores click(), so the count stays at one; since an arrow was found,
  // router.back() isn't reached either.
  pressBack(router)
  expect(arrowPressed).toHaveBeenCalledOnce()
  expect(back).not.toHaveBeenCalled()
})
