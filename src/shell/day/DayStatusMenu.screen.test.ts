import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import DayStatusMenu from './DayStatusMenu.vue'
import { useDayStatus } from './useDayStatus'

const StatusOfDay = defineComponent(() => {
  useDayStatus()
  return () => h(DayStatusMenu)
})

test('ending the day ends the guests’ orders too, and the menu stays behind on its page', async () => {
  await simulate('/last-guests-leave')
  const { router } = await renderScreen(StatusOfDay, { as: 'manager', path: '/manager' })
  await page.getByRole('button', { name: 'Status' }).click()
  const ending = page.getByRole('button', { name: 'Zakończ dzień', exact: true })
  await ending.click()
  await expect.element(page.getByText('dopóki nie rozpoczniesz dnia')).toBeVisible()

  await router.push('/schedule')
  await expect.element(page.getByText('dopóki nie rozpoczniesz dnia')).not.toBeInTheDocument()
})
