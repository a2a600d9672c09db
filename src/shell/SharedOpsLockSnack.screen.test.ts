/*
 * Checks that a manager who looks at the kitchen's view must unlock it before a tap changes
 * anything, and that the unlocking ends with the next sign-in. A small component puts the notices,
 * the lock and one button together, and the requests that reached the server show what got
 * through.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { installOpsViewLock } from '@/core/session/opsViewLock'
import { watchSessionResets } from '@/core/session/sessionReset'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo } from '../../tests/screens/world'
import NoticeHost from '../components/notices/NoticeHost.vue'
import OpsLockSnack from './SharedOpsLockSnack.vue'

/**
 * A held back call may reject. That is expected here, so the rejection is swallowed and the
 * requests are counted instead.
 */
const markReady = () =>
  apiCall('/station/items/1/ready', { method: 'PATCH' }).catch(() => undefined)

const Kitchen = defineComponent(() => () => [
  h(NoticeHost),
  h(OpsLockSnack),
  h('button', { onClick: markReady, style: 'margin-top: 300px' }, 'Gotowe'),
])

async function marks() {
  return (await requestsTo('PATCH /station/items/1/ready')).length
}

test('a manager works for the crew only after unlocking, and unlocks for nobody else', async () => {
  watchSessionResets()
  // The role is passed as a function, so the lock can follow whoever signs in later.
  installOpsViewLock(
    () => '/kitchen',
    () => useAuthStore().venueRole,
  )
  await renderScreen(Kitchen, { as: 'manager' })
  const ready = page.getByRole('button', { name: 'Gotowe' })
  await ready.click()
  await page.getByRole('button', { name: 'Odblokuj' }).click()
  await expect.element(page.getByRole('status')).toHaveTextContent('stuknij jeszcze raz')
  // Unlocking doesn't repeat the tap that was held back; it takes a second one.
  expect(await marks()).toBe(0)
  await ready.click()
  await expect.poll(marks).toBe(1)

  await signInAs('owner')
  await ready.click()
  await expect.element(page.getByRole('alert')).toHaveTextContent('Podgląd')
  // Still the manager's one mark: the owner's tap was not let through.
  expect(await marks()).toBe(1)
})
