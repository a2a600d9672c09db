/*
 * Checks which address guests' links start with, and how the links are built on it. Each case sets
 * the page's address, the server's address and whether the app runs on a phone, then asks the
 * functions for their result. Those settings are global stubs, which are taken away after each
 * test.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { fakeServer } from '../../../tests/rules/fakeServer'
import {
  configuredGuestBase,
  guestLinkBase,
  kioskPairingLink,
  printedGuestBase,
  resolveGuestBase,
  tableQrLink,
  venueGuestLink,
} from './guestLinks'

/**
 * vi.mock is moved above the imports, so what its factory uses has to be hoisted too. The flag is
 * read at each call, which lets openPage change it between cases.
 */
const shell = vi.hoisted(() => ({ isPhone: false }))
vi.mock('@capacitor/core', () => ({
  Capacitor: { isNativePlatform: () => shell.isPhone, getPlatform: () => 'android' },
}))

const settings = {
  defaultGuestBase: 'https://menu.example',
  staffHostLabel: 'panel',
  guestHostLabel: 'menu',
}

function openPage(address: string, { apiBase = '', isPhone = false } = {}) {
  shell.isPhone = isPhone
  vi.stubGlobal('location', new URL(address))
  vi.stubGlobal('runtimeConfig', { ...settings, apiBase })
}

beforeEach(fakePage)
afterEach(() => vi.unstubAllGlobals())

describe('where the guests’ application answers', () => {
  // Only the host name counts, so port 8080 is dropped in the first row. 'panelowy' merely begins
  // like the staff label, without the dot, and gets the guest port instead. The server's host
  // matters only for the two local addresses; where it is empty, the page's own host stays.
  test.each([
    ['http://panel.lokal.pl:8080/owner', 'https://menu.lokal.pl', ''],
    ['http://192.168.1.20:3000/owner', 'http://192.168.1.20:3105', ''],
    ['https://panelowy.lokal.pl', 'https://panelowy.lokal.pl:3105', ''],
    ['http://localhost:3000', 'http://192.168.1.7:3105', '192.168.1.7'],
    ['https://127.0.0.1', 'https://127.0.0.1:3105', ''],
  ])('seen from %s: %s', async (page, base, host) => {
    fakeServer(() => ({ data: { host } }))
    openPage(page)
    expect(await resolveGuestBase()).toBe(base)
  })

  test('a server that names no address leaves the page’s own', async () => {
    fakeServer(() => ({ status: 500, error: 'BROKEN' }))
    openPage('http://localhost:3000')
    expect(await resolveGuestBase()).toBe('http://localhost:3105')
  })

  // Neither another first name nor text that is no address yields a neighbour, so both end at the
  // default.
  test.each([
    ['https://panel.lokal.pl', 'https://menu.lokal.pl'],
    ['https://api.lokal.pl', 'https://menu.example'],
    ['not an address', 'https://menu.example'],
  ])('on a phone whose server is %s: %s', (apiBase, base) => {
    openPage('https://localhost', { apiBase, isPhone: true })
    expect(configuredGuestBase()).toBe(base)
  })
})

test('a typed address serves posters inside the venue’s network, and never gets onto cards', async () => {
  localStorage.setItem('qrGuestBase', 'http://10.0.0.5:3105')
  openPage('http://192.168.1.20:3000')
  expect(await guestLinkBase()).toBe('http://10.0.0.5:3105')
  expect(printedGuestBase()).toBe('https://menu.example')
  openPage('https://panel.lokal.pl')
  expect(await guestLinkBase()).toBe('https://menu.lokal.pl')
})

test('links survive slashes in the address and signs in the key', () => {
  const base = 'https://menu.example//'
  expect(venueGuestLink(base, 'demo')).toBe('https://menu.example/v/demo')
  const table = (codes?: { slug: string; token?: string }) =>
    tableQrLink(base, 'sala-1', 'venue-9', codes)
  // Unencoded, the plus in the key would be read back as a space.
  expect(table({ slug: 'demo', token: 'a+b/c' })).toBe(
    'https://menu.example/t/demo/sala-1?k=a%2Bb%2Fc',
  )
  expect(table({ slug: 'demo' })).toBe('https://menu.example/t/demo/sala-1')
  expect(table()).toBe('https://menu.example/t/venue-9/sala-1')
  expect(kioskPairingLink(base, { id: 'k1', pairKey: 'a+b/c' })).toBe(
    'https://menu.example/kiosk/k1?key=a%2Bb%2Fc',
  )
})
