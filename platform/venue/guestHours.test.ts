/*
 * Checks how long a decision about guest hours holds. Each row decides at 20:00 on Wednesday the
 * 24th, moves the clock and asks again.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openBrowser } from '../server/testBrowser.ts'

// On a Wednesday the venue is open from 10:00 to 23:00.
const itIs = (moment: string) => vi.setSystemTime(new Date(`2027-03-${moment}+01:00`))
beforeEach(() => {
  // Faking Date alone leaves timers running, so the awaited calls can finish.
  vi.useFakeTimers({ toFake: ['Date'] })
  itIs('24T20:00')
})
afterEach(() => vi.useRealTimers())

// An hour before 04:00 belongs to the next calendar day, so '00:30' ends on the 25th. By noon that
// day a new business day has begun and the plan counts again.
test.each([
  ['extend', { until: '23:15' }, '24T23:10', 'open'],
  ['extend', { until: '23:15' }, '24T23:20', 'closed'],
  ['extend', { until: '00:30' }, '25T00:20', 'open'],
  ['extend', { until: '00:30' }, '25T00:40', 'closed'],
  ['close', {}, '24T21:00', 'closed'],
  ['close', {}, '25T12:00', 'open'],
])('after "%s" %o the venue is, on %s, %s for guests', async (decision, body, moment, status) => {
  const manager = openBrowser()
  await manager.signIn('manager')
  await manager.call(`POST /venue/hours/service/${decision}`, body)
  itIs(moment)
  const { data } = await manager.call('GET /venue/hours/service')
  expect(data).toMatchObject({ status: { status } })
})
