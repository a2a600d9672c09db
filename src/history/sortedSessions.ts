import type { Labels } from '@/core/i18n/labels'
import { compareNames } from '@/core/i18n/nameOrder'
import { sessionPlace } from './sessionPlace'
import type { SessionSummary } from './records'

/** "action": every event of the day in one list, newest first. */
export type HistoryView = 'table' | 'opened' | 'action'

/** By table, "Stolik 2" stands before "Stolik 10". */
export function sortedSessions(
  labels: Labels,
  sessions: readonly SessionSummary[],
  view: HistoryView,
): SessionSummary[] {
  const byOpening = [...sessions].sort((a, b) => Date.parse(a.openedAt) - Date.parse(b.openedAt))
  if (view !== 'table') return byOpening
  return byOpening
    .map((session) => ({ session, place: sessionPlace(labels, session) }))
    .sort((a, b) => compareNames(a.place, b.place))
    .map(({ session }) => session)
}
