import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { VApp } from 'vuetify/components'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import type { VenueRole } from '@/core/session/roles'
import { useVenueSignals } from '@/device/signals/player'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { simulate } from '../../tests/screens/world'
import Frame from './ShellFrame.vue'

/** The venue's own recordings, as they are played. */
const heard: string[] = []
vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(function (this: HTMLMediaElement) {
  heard.push(atob(this.src.split(',')[1] ?? ''))
  return Promise.resolve()
})

beforeEach(() => {
  liveChannel.disconnect()
  heard.length = 0
})
afterAll(() => liveChannel.disconnect())

test.each<[VenueRole, string[]]>([
  ['waiter', ['guest.call']],
  ['kitchen', []],
])('a guest who calls is heard by the %s so: %j', async (role, signals) => {
  await signInAs('owner')
  for (const kind of ['guest.call', 'staff.message']) {
    const body = { dataUrl: `data:audio/wav;base64,${btoa(kind)}`, fileName: `${kind}.wav` }
    await apiCall(`/venue/signals/${kind}`, { method: 'PUT', body })
  }
  await signInAs(role)
  useVenueSignals().value = []
  await renderScreen(() => h(VApp, () => [h('div', { id: 'frame-bars' }), h(Frame)]), {
    path: '/desk',
  })
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  await vi.waitFor(() => expect(useVenueSignals().value).toHaveLength(2))

  await simulate('/event', { type: 'guest.call' })
  const { user } = await apiCall<{ user: { id: string } }>('/auth/me')
  await simulate('/event', { type: 'staff.message', data: { toUserId: user.id } })
  await vi.waitFor(() => expect(heard).toEqual([...signals, 'staff.message']))
})
