import { showNotice } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import type { Labels } from '@/core/i18n/labels'
import type { SessionOrder } from '@/waiter/records'
import type { StationTicket } from '../records'
import { placeHints, ticketTitle } from './ticketPlaces'

/**
 * Says which of the tickets that left the list were cancelled: a cook may have begun with one. The
 * others were finished at another screen, and only their order tells the one from the other.
 */
export async function tellCancelled(labels: Labels, gone: readonly StationTicket[]) {
  const cancelled: StationTicket[] = []
  for (const sessionId of new Set(gone.map((ticket) => ticket.sessionId))) {
    const path = `/sessions/${sessionId}/order`
    const order = await apiCall<SessionOrder>(path, { silentBackground: true }).catch(
      () => undefined,
    )
    const lines = new Set(
      order?.items.flatMap(({ id, status }) => (status === 'cancelled' ? id : [])),
    )
    const ofParty = gone.filter(({ id }) => lines.has(id))
    // A takeout order that is cancelled whole is announced by its number.
    if (order?.status !== 'cancelled' || !ofParty[0]?.takeout) cancelled.push(...ofParty)
  }
  if (!cancelled.length) return
  const hints = placeHints(cancelled)
  showNotice({
    hook: 'kds-cancelled',
    text: [
      labels.ORDER_ITEM_CANCELLED,
      ...cancelled.map((ticket) => ticketTitle(labels, ticket, hints)),
    ],
    color: 'error',
    timeout: 10_000,
  })
}
