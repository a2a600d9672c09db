/*
 * Follows the codes on a venue's table cards through the endpoints: a token is made once, replaced
 * on request, and shown to owners only. The words on the cards can be changed one field at a time.
 */
import { expect, test } from 'vitest'
import type { VenueQrConfig } from '../../../src/offers/codes/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'

async function ownerOf(name = 'owner') {
  const browser = openBrowser()
  await browser.signIn(name)
  const codes = async () => (await browser.call<VenueQrConfig>('GET /venue/qr')).data
  return { ...browser, codes }
}

test('cards are protected once, and only new codes change their token', async () => {
  const { call, codes } = await ownerOf()
  expect((await codes()).protection).toMatchObject({ token: false })
  await call('POST /venue/qr/ensure-token', {})
  const { token, protection } = await codes()
  // The token is minutes old at most, so its grace day is the one that a new token would get now.
  expect(protection).toMatchObject({ token: true, prevUntil: protection?.nextPrevUntil })
  await call('POST /venue/qr/ensure-token', {})
  expect((await codes()).token).toBe(token)
  const rotated = await call<VenueQrConfig>('POST /venue/qr/rotate', {})
  expect(rotated.data.token).not.toBe(token)
})

// The rows are two fields at once, a blank text, an unknown language and one valid change, whose
// error is null.
test.each([
  [{ text: 'Zamów', lang2: 'de' }, 'BAD_REQUEST'],
  [{ text: '  ' }, 'BAD_REQUEST'],
  [{ lang3: 'xx' }, 'BAD_REQUEST'],
  [{ lang3: 'de' }, null],
])('a change of the cards’ words, %j: %s', async (change, refusal) => {
  const { call } = await ownerOf()
  expect((await call('PATCH /venue/qr/tent', change)).error).toBe(refusal)
})

test('only owners see the token', async () => {
  const { call } = await ownerOf('manager')
  expect((await call('GET /venue/qr')).error).toBe('FORBIDDEN')
})
