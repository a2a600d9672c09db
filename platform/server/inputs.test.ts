/*
 * Posts an empty body to the endpoints that write and need no path parameter, gathering those that
 * answer 500 or more so that one run names them all.
 */
import { expect, test } from 'vitest'
import { endpoints } from '../endpoints.ts'
import { openBrowser } from './testBrowser.ts'

test('a write without its fields is refused, and breaks nothing', async () => {
  const owner = openBrowser()
  await owner.signIn('owner')
  const broken: string[] = []
  for (const { method, path } of endpoints) {
    // Those of an account or the training end the session.
    if (method === 'GET' || /:|^\/(auth|train)\//.test(path)) continue
    const { status } = await owner.call(`${method} ${path}`, {})
    if (status >= 500) broken.push(`${method} ${path}`)
  }
  expect(broken).toEqual([])
  // The loop would also accept a success, so this pins one real refusal.
  expect(await owner.call('POST /counter/quote', {})).toMatchObject({ status: 400 })
})
