import type { BuffetStatsReport } from '../records'

/** Guests who still eat: told by the report, or else counted over the services that run. */
export function coversInProgress({
  summary,
  inProgressCovers,
  services,
}: BuffetStatsReport): number {
  const running = services.filter(({ state }) => state === 'in_progress')
  const counted = running.reduce((sum, { covers }) => sum + (Number(covers) || 0), 0)
  return Number(summary.inProgressCovers ?? inProgressCovers ?? counted) || 0
}
