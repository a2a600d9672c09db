/*
 * Puts the hint inside a card that reacts to clicks and Enter, and checks that showing the text by
 * either leaves the card's handler uncalled.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { renderScreen } from '../../tests/screens/renderScreen'
import InfoHint from './InfoHint.vue'

test('a tap or Enter shows the text and leaves the card around it alone', async () => {
  const openCard = vi.fn<() => void>()
  const card = defineComponent(
    () => () =>
      h(
        'div',
        {
          onClick: openCard,
          // Key presses bubble from the hint up to this element, so the mock hears any Enter that
          // the hint lets through.
          onKeydown: (event: KeyboardEvent) => event.key === 'Enter' && openCard(),
        },
        [h(InfoHint, { text: 'Kod ważny 2 min' })],
      ),
  )
  const screen = await renderScreen(card)
  const hint = screen.getByRole('button', { name: 'Kod ważny 2 min' })
  const text = screen.getByText('Kod ważny 2 min')
  await hint.click()
  await expect.element(text).toBeVisible()
  await userEvent.keyboard('{Escape}')
  // The pointer still rests on the hint after the click, and hovering could keep the text in
  // sight.
  await userEvent.unhover(hint)
  await expect.element(text).not.toBeInTheDocument()
  await userEvent.keyboard('{Enter}')
  await expect.element(text).toBeVisible()
  expect(openCard).not.toHaveBeenCalled()
})
