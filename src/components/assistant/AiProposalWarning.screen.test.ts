/*
 * Closes the warning's explanation and checks what brings it back.
 */
import { expect, test } from 'vitest'
import { renderScreen } from '../../../tests/screens/renderScreen'
import AiProposalWarning from './AiProposalWarning.vue'

test('once read, the warning stays slim until the next proposals', async () => {
  const screen = await renderScreen(AiProposalWarning, { props: { visible: true, count: 12 } })
  const body = screen.getByText('Sprawdź każdą pozycję przed zapisem')
  await expect.element(screen.getByText('12')).toBeVisible()
  await screen.getByRole('button', { name: 'Zamknij' }).click()
  // A new count alone, 12 to 13, leaves the heading and keeps the explanation closed.
  await screen.rerender({ visible: true, count: 13 })
  await expect.element(screen.getByText('TO ZROBIŁA SZTUCZNA INTELIGENCJA')).toBeVisible()
  await expect.element(body).not.toBeInTheDocument()

  // Hiding the warning and showing it again is what counts as new proposals and opens the
  // explanation.
  await screen.rerender({ visible: false })
  await expect.element(screen.getByRole('status')).not.toBeInTheDocument()
  await screen.rerender({ visible: true })
  await expect.element(body).toBeVisible()
})
