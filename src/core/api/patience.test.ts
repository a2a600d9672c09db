/*
 * Holds `patienceFor` to its spans: 20 seconds as a rule, 120 for slow work and no end for
 * assistants.
 */
import { expect, test } from 'vitest'
import { patienceFor } from './patience'

test.each([
  ['/api/v1/sessions/7/pay', 20],
  ['/api/v1/fiscal/device/daily-report', 120],
  ['/api/v1/venue/router/backup-wifi', 120],
  ['/api/v1/ksef/sales/issue', 120],
  ['/api/v1/ksef/sales?limit=20', 20],
  ['/api/v1/ai/menu', Infinity],
])('%s may take %d seconds', (url, seconds) => {
  // Without a body no time is added for sending, and Infinity stays Infinity when multiplied.
  expect(patienceFor(url, undefined)).toBe(seconds * 1000)
})
