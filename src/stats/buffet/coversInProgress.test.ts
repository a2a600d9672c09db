/*
 * Checks that the running services are added up only when the report brings no count of its own.
 */
import { expect, test } from 'vitest'
import type { BuffetStatsReport } from '../records'
import { coversInProgress } from './coversInProgress'

test('guests who still eat are counted where the report does not tell them', () => {
  const running = (covers: unknown) => ({ state: 'in_progress', covers })
  // The undefined covers add 0 and the closed 90 is left out: 40 + 25 = 65.
  const services = [running(40), running(25), running(undefined), { state: 'closed', covers: 90 }]
  const report = { summary: {}, services } as BuffetStatsReport
  expect(coversInProgress(report)).toBe(65)
  expect(coversInProgress({ ...report, inProgressCovers: 12 })).toBe(12)
})
