/*
 * Checks that the avatars of one person share one photo request, by counting what reached the
 * simulated server. Photos are plain squares of one colour, so `src` tells which upload is on
 * show. Uploads go straight to the server here, and the avatars learn of them only through
 * `reload`. Kept photos outlive an unmounted avatar, so each test uses another person.
 */
import { expect, test, vi } from 'vitest'
import { defineComponent, h, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import UserAvatar from './AvatarUserAvatar.vue'

/**
 * The markup is encoded because quotes and angle brackets can't stand raw in an address. The same
 * colour gives the same string, which makes it comparable with `src`.
 */
const photo = (color: string) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg"><rect width="9" height="9" fill="${color}"/></svg>`)}`

function upload(dataUrl: string) {
  return apiCall('/avatars/me/staff', { method: 'POST', body: JSON.stringify({ dataUrl }) })
}

async function showAvatar(props: Record<string, unknown>) {
  const avatar = shallowRef<InstanceType<typeof UserAvatar>>()
  const owner = defineComponent(
    () => () => h(UserAvatar, { ref: avatar, name: 'Anna Maria Nowak', ...props }),
  )
  const screen = await renderScreen(owner)
  return {
    reload: () => avatar.value?.reload(),
    leave: () => screen.unmount(),
    picture: screen.getByRole('img', { name: 'Anna Maria Nowak' }),
    initials: screen.getByText('AN'),
  }
}

test('a photo is asked for once, and everywhere anew when it was changed', async () => {
  await signInAs('waiter')
  const subjectId = useAuthStore().userId
  await upload(photo('red'))

  const first = await showAvatar({ subjectId })
  await expect.element(first.picture).toHaveAttribute('src', photo('red'))
  await first.leave()

  await upload(photo('blue'))
  const second = await showAvatar({ subjectId })
  // Still red although the server holds blue: the answer kept since the first avatar is used
  // again, and the count stays at 1.
  await expect.element(second.picture).toHaveAttribute('src', photo('red'))
  expect(await requestsTo('GET /avatars/')).toHaveLength(1)

  // A list may have been read before the person's first photo was taken.
  const known = await showAvatar({ subjectId, hasPhoto: false })
  await expect.element(known.initials).toBeVisible()

  await second.reload()
  // The locator searches the whole page, so it also finds the avatar that was told there is no
  // photo. Reloading one avatar turns both blue with a single further request: 1 + 1 = 2.
  const shown = () => second.picture.elements().map((one) => one.getAttribute('src'))
  await expect.poll(shown).toEqual([photo('blue'), photo('blue')])
  expect(await requestsTo('GET /avatars/')).toHaveLength(2)
})

test('a failed request shows the initials, and the next avatar asks again', async () => {
  await signInAs('manager')
  const subjectId = useAuthStore().userId
  await upload(photo('green'))
  await simulate('/fault', { path: '/avatars/', status: 500, times: 1 })
  const failed = await showAvatar({ subjectId })
  // Initials alone prove little while no request has gone out, so the test waits for that first.
  await vi.waitFor(async () =>
    expect((await requestsTo(`GET /avatars/staff/${subjectId}`)).length).toBe(1),
  )
  await expect.element(failed.initials).toBeVisible()
  // By the time this one is answered, the failed one is too.
  await apiCall('/auth/me')
  await failed.leave()
  // A failed request isn't kept, and the fault was used up by it, so this avatar asks again and
  // gets the photo.
  await expect.element((await showAvatar({ subjectId })).picture).toBeVisible()
})
