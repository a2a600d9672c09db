/*
 * Lists the bars, shows the stools of one bar and opens a session on a stool. Stools aren't
 * stored: they are counted out from the bar's capacity and matched with seated sessions by number.
 */
import { orderTotal } from '../../../src/waiter/orderLines.ts'
import type { BarStool } from '../../../src/waiter/records.ts'
import { barsOf } from '../../floor/plan.ts'
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import { seatParty } from './seating.ts'
import { serviceOf } from '../service.ts'

/** Guests at the bar are served on their stools, each stool an order of its own. */
export const stoolEndpoints: Endpoint[] = [
  staff('GET', '/sessions/bars', ({ venue }) =>
    barsOf(venue).map(({ id, label }) => ({ id, label })),
  ),

  staff('GET', '/sessions/bar', ({ venue, query }) => {
    const bar = barsOf(venue).find(({ id }) => id === query.get('barId'))
    // For an unknown bar this compares with undefined, but the capacity of 0 below still gives an
    // empty list.
    const seated = serviceOf(venue).sessions.filter(
      ({ barElementId, status }) => status === 'seated' && barElementId === bar?.id,
    )
    // Stools are numbered from 1, so a capacity of 3 gives 1, 2 and 3.
    const stools = Array.from({ length: bar?.barCapacity ?? 0 }, (_, index): BarStool => {
      const session = seated.find(({ stoolNo }) => stoolNo === index + 1)
      return {
        stoolNo: index + 1,
        status: session ? 'seated' : 'free',
        sessionId: session?.id,
        orderTotal: session ? orderTotal(session.lines) : 0,
      }
    })
    return { stools }
  }),

  staff<{ barElementId?: unknown; stoolNo?: unknown }>('POST', '/sessions/open-stool', (call) => {
    const { barElementId, stoolNo } = call.body
    const bar = barsOf(call.venue).find(({ id }) => id === barElementId)
    // An unknown bar counts as capacity 0, so no number passes.
    const exists = typeof stoolNo === 'number' && stoolNo >= 1 && stoolNo <= (bar?.barCapacity ?? 0)
    if (!bar || !exists) throw new Refusal(404, 'NOT_FOUND')
    return { id: seatParty(call, { barElementId: bar.id, stoolNo }).id }
  }),
]
