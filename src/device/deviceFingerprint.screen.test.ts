/*
 * Checks that only the first call reports a new fingerprint, and that requests then carry it.
 */
import { expect, test } from 'vitest'
import { apiCall } from '@/core/api/client'
import { clearDeviceFp } from '@/core/api/device'
import { requestsTo } from '../../tests/screens/world'
import { loadDeviceFingerprint } from './deviceFingerprint'

test('a fingerprint is taken once and goes with every request', async () => {
  // With a fingerprint already stored, the first call would return false too.
  clearDeviceFp()
  expect(await loadDeviceFingerprint()).toBe(true)
  expect(await loadDeviceFingerprint()).toBe(false)
  await apiCall('/auth/policy')
  const [request] = await requestsTo('GET /auth/policy')
  expect(request?.headers['x-device-fp']).toMatch(/^\w{16,}$/)
})
