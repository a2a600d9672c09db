/*
 * Checks with a faked clock and a faked geolocation how long one reading is reused, and how long a
 * payment waits for it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

const getCurrentPosition = vi.fn()

beforeEach(() => {
  // The last reading lives in a variable of the module, so each test imports a fresh copy.
  vi.resetModules()
  vi.useFakeTimers()
  getCurrentPosition.mockReset()
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('one reading serves the receipt and the payment after it', async () => {
  const { receiptGeo } = await import('./receiptGeo')
  getCurrentPosition.mockImplementation((found: PositionCallback) =>
    found({ coords: { latitude: 52.2, longitude: 21, accuracy: NaN } } as GeolocationPosition),
  )
  expect(await receiptGeo(false)).toBeNull()
  expect(await receiptGeo(true)).toEqual({ lat: 52.2, lng: 21 })
  await receiptGeo(true)
  expect(getCurrentPosition).toHaveBeenCalledOnce()
  // The reading is now exactly 60,000 ms old; only a younger one is reused.
  vi.advanceTimersByTime(60_000)
  await receiptGeo(true)
  expect(getCurrentPosition).toHaveBeenCalledTimes(2)
})

test('a device that never answers holds a payment up once, for 4.5 seconds', async () => {
  const { receiptGeo } = await import('./receiptGeo')
  const geo = receiptGeo(true)
  await vi.advanceTimersByTimeAsync(4500)
  expect(await geo).toBeNull()
  // The failure was kept as a reading too, so this answers without asking the device again.
  expect(await receiptGeo(true)).toBeNull()
  expect(getCurrentPosition).toHaveBeenCalledOnce()
})
