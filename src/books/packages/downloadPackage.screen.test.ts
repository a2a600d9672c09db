/*
 * Checks how a package is fetched and under which name it is kept, with fetch and the link's click
 * replaced so that nothing leaves the browser.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { setTrainingSession } from '@/core/session/trainingSession'
import { downloadPackage } from './downloadPackage'

afterEach(() => {
  setTrainingSession(null)
  vi.restoreAllMocks()
})

test('a file comes by the browser’s session, and while somebody practises by that one’s token', async () => {
  const saved = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  // Each call gets a Response of its own, because a body can be read only once.
  const asked = vi.spyOn(window, 'fetch').mockImplementation(async () => new Response('zip'))
  // Without a file name, the download falls back to dane.zip.
  const one = { id: 'a', fileName: null }
  await downloadPackage(one)
  expect(asked.mock.lastCall?.[1]).toEqual({ credentials: 'include' })
  expect(saved.mock.contexts[0]).toMatchObject({ download: 'dane.zip' })

  const practice = { base: 'https://train.example', token: 'ola', venueId: 'v', venueName: 'Demo' }
  setTrainingSession({ ...practice, voluntary: true })
  await downloadPackage(one)
  expect(asked.mock.lastCall).toEqual([
    'https://train.example/api/v1/venue/exports/a/download',
    { credentials: 'omit', headers: { Authorization: 'Bearer ola' } },
  ])
})
