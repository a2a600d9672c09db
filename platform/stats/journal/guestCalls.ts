import { groupBy } from '../../../src/core/groupBy.ts'
import type { HistoryEventType } from '../../../src/history/records.ts'
import type { Venue } from '../../server/world.ts'
import { serviceOf } from '../../service/service.ts'
import type { Visit } from '../book/records.ts'

type Answers = Pick<Visit, 'callReactMin' | 'callUnanswered' | 'billWaitMin'>

/**
 * How long guests waited for a waiter and for their bill: of past visits the book knows it, of
 * today's the history of their tables.
 */
export function guestCalls(venue: Venue): (visit: Visit) => Answers {
  const bySession = groupBy(serviceOf(venue).history, ({ sessionId }) => sessionId)

  return ({ id, status, paidAt, ...known }) => {
    const events = bySession.get(id) ?? []
    const first = (type: HistoryEventType, after = '') =>
      events.find((event) => event.type === type && event.time >= after)?.time
    const called = first('waiter_called')
    const came = called && first('attended', called)
    const asked = first('bill_requested')
    return {
      callReactMin: minutesBetween(called, came) ?? known.callReactMin,
      callUnanswered: called && !came ? status !== 'open' : known.callUnanswered,
      billWaitMin: minutesBetween(asked, paidAt) ?? known.billWaitMin,
    }
  }
}

/** Nothing as long as one of them hasn't come about. */
export function minutesBetween(
  from: string | undefined,
  to: string | undefined,
): number | undefined {
  return from && to ? Math.round((Date.parse(to) - Date.parse(from)) / 60_000) : undefined
}
