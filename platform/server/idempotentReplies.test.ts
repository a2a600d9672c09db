/*
 * Sends writes with an Idempotency-Key through a test browser and checks when a repetition runs
 * again: not after a success, but after a refusal, and separately for each person.
 */
import { expect, test } from 'vitest'
import { openBrowser } from './testBrowser.ts'

/**
 * The count shows how often the write really ran; the number beside it may be anything.
 */
const uses = (count: number) => ({ uiPrefs: { recent: { '/desk': [count, expect.any(Number)] } } })

test('a write whose answer was lost happens once, and its repetition hears the answer', async () => {
  const { call, simulate, signIn } = openBrowser()
  await signIn('waiter')
  const openDesk = (key: string) =>
    call('POST /auth/ui-prefs', { hit: '/desk' }, { 'Idempotency-Key': key })

  // With `lose` the write is carried out before its answer vanishes, and `times: 1` spends the
  // fault on the first request, so the repetition gets through.
  await simulate('/fault', { lose: true, times: 1 })
  expect(await openDesk('first')).toMatchObject({ status: 0 })
  expect(await openDesk('first')).toMatchObject({ status: 200, data: uses(1) })
  expect(await openDesk('second')).toMatchObject({ data: uses(2) })
})

test('a refused write may be tried again under the same key', async () => {
  const { call, simulate, signIn } = openBrowser({ headers: { 'X-Device-Key': 'tablet' } })
  await signIn('waiter')
  const { code } = (await simulate('/device-lock', { on: true })) as { code: string }
  const pair = (typed: string) =>
    call('POST /venue/devices/pair', { code: typed }, { 'Idempotency-Key': 'pair' })

  // Only successful replies are kept, so this refusal leaves the key free.
  expect(await pair('000')).toMatchObject({ status: 400, error: 'PAIRING_CODE_INVALID' })
  expect(await pair(` ${code} `)).toMatchObject({ status: 200 })
})

test('one person can not fetch the answer to another person’s write', async () => {
  const waiter = openBrowser()
  // Sharing the world lets both people meet the same kept replies.
  const cook = openBrowser({ world: waiter.world })
  await waiter.signIn('waiter')
  await cook.signIn('kitchen')
  const key = { 'Idempotency-Key': 'same' }

  await waiter.call('POST /auth/ui-prefs', { hit: '/desk' }, key)
  const reply = await cook.call('POST /auth/ui-prefs', { collapsed: ['day'] }, key)
  expect(reply).toMatchObject({ data: { uiPrefs: { collapsed: ['day'] } } })
})
