/*
 * Answers with a summary of each session the service holds, together with its recorded events and
 * the currency symbol. Nothing is filtered by time or status, so the reply covers whatever is held
 * at the moment of the call.
 */
import type { SessionHistory, SessionSummary } from '../../src/waiter/historyRecords.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { channelsOf } from '../venue/channels.ts'
import { placeOf } from './places.ts'
import { serviceOf } from './service.ts'

export const historyEndpoints: Endpoint[] = [
  staff('GET', '/sessions/history', ({ venue }): SessionHistory => {
    const { sessions, history } = serviceOf(venue)
    return {
      sessions: sessions.map((session): SessionSummary => {
        // A table's label is preferred, and the bar's is used when there is none.
        const { tableLabel, barLabel } = placeOf(venue, session)
        return {
          sessionId: session.id,
          objectType: session.objectType,
          channel: session.takeout?.channel,
          label: tableLabel ?? barLabel,
          stoolNo: session.stoolNo,
          pickupCode: session.takeout?.pickupCode,
          openedAt: session.openedAt,
        }
      }),
      events: history,
      currency: channelsOf(venue).currencySymbol,
    }
  }),
]
