/*
 * Tells the server which device a request comes from. The headers combine a random key, the
 * platform and, while one is stored, a fingerprint; the client adds them to its requests. Key and
 * fingerprint lie in the device's storage, so they outlast a reload.
 */
import { Capacitor } from '@capacitor/core'
import { readStored, writeStored } from '../deviceStorage'

/** Whether the application runs inside the phone shell. */
export function isNative(): boolean {
  try {
    return Capacitor.isNativePlatform()
  } catch {
    return false
  }
}

export function nativePlatform(): string {
  try {
    return Capacitor.getPlatform()
  } catch {
    return 'web'
  }
}

const keyStorage = 'morentaDeviceKey'
const fingerprintStorage = 'morentaDeviceFp'

/** The random name of this device: made once, it outlives every session. */
export function deviceKey(): string {
  try {
    const stored = localStorage.getItem(keyStorage)
    if (stored) return stored
  } catch {
    // A key made here could not be found again, and each request would seem to come from another
    // device.
    return ''
  }
  const key = newDeviceKey()
  writeStored(keyStorage, key)
  return key
}

function newDeviceKey(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16))
  // Two digits for each byte, 32 in all: without the padding, 10 would give "a" instead of "0a".
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')
}

/**
 * The first match wins. An iPhone's agent also contains "Mac OS", so ios has to stand before mac.
 */
const platformsByAgent: [RegExp, string][] = [
  [/windows/i, 'windows'],
  [/android/i, 'android'],
  [/iphone|ipad|ipod/i, 'ios'],
  [/macintosh|mac os/i, 'mac'],
]

function clientPlatform(): string {
  if (typeof navigator === 'undefined') return 'web'
  if (isNative()) return nativePlatform() || 'web'
  return platformsByAgent.find(([agent]) => agent.test(navigator.userAgent))?.[1] ?? 'web'
}

/** The browser's fingerprint, kept only while the venue locks its devices. */
export function deviceFp(): string {
  return readStored(fingerprintStorage) ?? ''
}

export function storeDeviceFp(visitorId: string) {
  writeStored(fingerprintStorage, visitorId)
}

export function clearDeviceFp() {
  writeStored(fingerprintStorage, null)
}

export function deviceHeaders(): Record<string, string> {
  const fingerprint = deviceFp()
  return {
    'X-Device-Key': deviceKey(),
    'X-Platform': clientPlatform(),
    ...(fingerprint && { 'X-Device-FP': fingerprint }),
  }
}
