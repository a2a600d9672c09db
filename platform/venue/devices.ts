/*
 * Keeps each venue's book of staff devices, its lock and its current pairing code. A device is
 * noted as private when it first touches or pairs, and becomes a company device through a pairing
 * code or by an owner's hand. While the lock is on, isAllowedDevice lets in company devices and
 * those with a running grant. The device key from the request's header is what links a call to its
 * entry, and all functions work on the same book.
 */
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { textOf } from '../server/inputs.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { owners } from './rights.ts'

interface StaffDevice {
  id: string
  deviceKey: string
  label: string
  platform: string
  /** Only a company device may be worked on while the venue locks its devices. */
  type: 'company' | 'private'
  /** The owner lets this one in for a while. */
  grantedUntil: Date | null
  lastSeenAt: Date
  active: boolean
}

interface DeviceBook {
  lockEnabled: boolean
  devices: StaffDevice[]
  pairingCode: PairingCode | null
}

interface PairingCode {
  code: string
  expiresAt: Date
  /** By person. */
  wrongTries: Map<string, number>
}

export const deviceBookOf = stateOf((_venue: Venue): DeviceBook => ({
  lockEnabled: false,
  devices: [],
  pairingCode: null,
}))

const codeLife = 15 * 60_000

/** So often somebody may mistype a code. A new one begins anew: whoever asks for it stands beside the owner. */
const allowedTries = 10

/** What the owner reads out, and somebody types on the tablet that is to belong to the venue. */
export function makePairingCode(venue: Venue) {
  // Gives 100000 to 999999, so the code has six digits and no leading zero: a random 0.5 makes
  // 550000.
  const code = String(Math.floor(100_000 + Math.random() * 900_000))
  const expiresAt = new Date(Date.now() + codeLife)
  // There is one code per venue, so a new one ends the old one at once and drops the wrong tries
  // of everybody.
  deviceBookOf(venue).pairingCode = { code, expiresAt, wrongTries: new Map() }
  return { code, expiresAt }
}

export function isAllowedDevice(venue: Venue, headers: Headers): boolean {
  const { lockEnabled, devices } = deviceBookOf(venue)
  // Without the header this compares with null, which equals no stored key, so such a call passes
  // only while the lock is off.
  const device = devices.find(({ deviceKey }) => deviceKey === headers.get('X-Device-Key'))
  return !lockEnabled || device?.type === 'company' || isGranted(device)
}

/**
 * An unknown device and one without a grant both count as 0 and so as expired. The grant ends at
 * the very moment it names.
 */
function isGranted(device?: StaffDevice): boolean {
  return (device?.grantedUntil?.getTime() ?? 0) > Date.now()
}

/** The device that the call comes from, noted when it is new to the venue. */
function thisDevice({ venue, headers }: StaffCall): StaffDevice {
  const { devices } = deviceBookOf(venue)
  const deviceKey = textOf(headers.get('X-Device-Key'))
  let device = devices.find((one) => one.deviceKey === deviceKey)
  if (!device) {
    device = {
      id: newId(),
      deviceKey,
      label: '',
      platform: headers.get('X-Platform') ?? 'web',
      type: 'private',
      grantedUntil: null,
      lastSeenAt: new Date(),
      active: true,
    }
    // The entry itself goes into the book and is returned, so what a caller sets on it, such as
    // the type when pairing, is kept.
    devices.push(device)
  }
  device.lastSeenAt = new Date()
  return device
}

/** Six digits are soon guessed by whoever may try them all. */
function checkPairingCode({ venue, user, body }: StaffCall<{ code: string }>) {
  const typed = textOf(body.code, 'PAIRING_CODE_INVALID')
  const { pairingCode } = deviceBookOf(venue)
  // No code and an expired code get the same answer as a wrong one.
  if (!pairingCode || pairingCode.expiresAt.getTime() <= Date.now()) {
    throw new Refusal(400, 'PAIRING_CODE_INVALID')
  }
  const { code, wrongTries } = pairingCode
  const tries = wrongTries.get(user.id) ?? 0
  // This has to come before the comparison: after ten wrong tries the right code is refused too,
  // until a new one is made.
  if (tries >= allowedTries) throw new Refusal(429, 'PAIRING_TOO_MANY_TRIES')
  // A right code isn't counted or used up, so it can pair further devices until it expires.
  if (typed === code) return
  wrongTries.set(user.id, tries + 1)
  throw new Refusal(400, 'PAIRING_CODE_INVALID')
}

/**
 * Checks nothing itself. One endpoint calls it after checkPairingCode, which throws unless the
 * code is right; the other is for owners, who need no code.
 */
function pairThisDevice(call: StaffCall) {
  thisDevice(call).type = 'company'
}

interface DeviceChange {
  label?: string
  type?: StaffDevice['type']
  grantMinutes?: number
  grantUntilClose?: boolean
}

/**
 * Fields that are missing leave the device as it is, and a label or type of the wrong kind is
 * ignored.
 */
function changeDevice(device: StaffDevice, change: DeviceChange) {
  const { label, type, grantMinutes, grantUntilClose } = change
  if (typeof label === 'string') device.label = label.trim()
  if (type === 'company' || type === 'private') device.type = type
  // grantUntilClose counts as 720 minutes and wins over grantMinutes. A grant of 0 minutes ends a
  // running one, since isGranted wants a time still to come.
  const minutes = grantUntilClose ? 12 * 60 : grantMinutes
  if (minutes !== undefined) device.grantedUntil = new Date(Date.now() + Number(minutes) * 60_000)
}

export const deviceEndpoints: Endpoint[] = [
  staff('POST', '/venue/devices/touch', (call) => {
    thisDevice(call)
    return { lock: deviceBookOf(call.venue).lockEnabled }
  }),

  staff<{ code: string }>('POST', '/venue/devices/pair', (call) => {
    checkPairingCode(call)
    pairThisDevice(call)
  }),

  owners('GET', '/venue/devices', ({ venue }) => {
    const { lockEnabled, devices } = deviceBookOf(venue)
    return { lockEnabled, devices }
  }),

  owners<{ enabled: boolean }>('PATCH', '/venue/device-lock', ({ venue, body }) => {
    // Anything but a literal true switches the lock off.
    deviceBookOf(venue).lockEnabled = body.enabled === true
  }),

  owners('POST', '/venue/devices/pairing-code', ({ venue }) => makePairingCode(venue)),

  owners('POST', '/venue/devices/pair-current', pairThisDevice),

  owners<DeviceChange>('PATCH', '/venue/devices/:id', ({ venue, params, body }) => {
    const device = deviceBookOf(venue).devices.find(({ id }) => id === params.id)
    if (!device) throw new Refusal(404, 'NOT_FOUND')
    changeDevice(device, body)
  }),

  owners('DELETE', '/venue/devices/:id', ({ venue, params }) => {
    const book = deviceBookOf(venue)
    // An unknown id changes nothing. A removed device that touches or pairs again is noted as a
    // new one, without its old label or grant.
    book.devices = book.devices.filter(({ id }) => id !== params.id)
  }),
]
