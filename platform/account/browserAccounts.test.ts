/*
 * Checks how several people share one browser: adding, switching, removing and signing in afresh.
 * Each test starts from its own tablet with two people on it and judges the outcome by asking the
 * endpoints who is listed and who is at work.
 */
import { expect, test } from 'vitest'
import type { DeviceAccount, MeReply } from '../../src/core/session/records.ts'
import { demoPassword, nameOf } from '../seed/people.ts'
import { openBrowser } from '../server/testBrowser.ts'

/**
 * The waiter signs in first and the bar is added after, so the list runs waiter, bar, and the bar
 * is at work.
 */
async function sharedTablet() {
  const { call, signIn } = openBrowser()
  const add = (name: string) =>
    call('POST /auth/add-account', { email: `${name}@demo.pl`, password: demoPassword })
  const accounts = async () =>
    (await call<{ accounts: DeviceAccount[] }>('GET /auth/accounts')).data.accounts
  // Reads the list anew at each call and gives undefined for a name that is no longer on it.
  const idOf = async (name: string) =>
    (await accounts()).find(({ firstName }) => firstName === name)?.userId
  // Turns the 401 of a signed-out browser into null, so a test can expect nobody.
  const atWork = async () => {
    const { status, data } = await call<MeReply>('GET /auth/me')
    return status === 401 ? null : data.user.firstName
  }
  await signIn('waiter')
  await add('bar')
  return { call, signIn, accounts, idOf, atWork }
}

test('staff who share a tablet switch without a password', async () => {
  const { call, accounts, idOf, atWork } = await sharedTablet()
  expect(await accounts()).toMatchObject([
    { firstName: nameOf('waiter'), venueRole: 'waiter', venueName: 'Demo' },
    { firstName: nameOf('bar'), venueRole: 'bar', venueName: 'Demo' },
  ])
  // Whoever was added last is at work, without a separate switch.
  expect(await atWork()).toBe(nameOf('bar'))
  await call('POST /auth/switch', { userId: await idOf(nameOf('waiter')) })
  expect(await atWork()).toBe(nameOf('waiter'))
  // An id that isn't on this browser is refused and not looked up among all users.
  const stranger = await call('POST /auth/switch', { userId: 'somebody' })
  expect(stranger).toMatchObject({ status: 404, error: 'ACCOUNT_NOT_ON_DEVICE' })
})

test('removing the person at work hands the tablet to the next, and the last one signs it out', async () => {
  const { call, idOf, atWork } = await sharedTablet()
  const remove = async (name: string) =>
    (await call('POST /auth/remove-account', { userId: await idOf(name) })).data

  // The bar is at work here, so its removal has to pass the tablet on to the waiter.
  expect(await remove(nameOf('bar'))).toEqual({ loggedOut: false })
  expect(await atWork()).toBe(nameOf('waiter'))
  expect(await remove(nameOf('waiter'))).toEqual({ loggedOut: true })
  expect(await atWork()).toBeNull()
})

test('a fresh sign-in leaves nobody else on the tablet', async () => {
  const { signIn, accounts } = await sharedTablet()
  // A full sign-in replaces the browser's list, where adding an account extends it.
  await signIn('manager')
  expect((await accounts()).map(({ firstName }) => firstName)).toEqual([nameOf('manager')])
})
