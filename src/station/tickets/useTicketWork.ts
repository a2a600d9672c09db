import { ref, shallowReactive } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { keepUntilAnswered, sendOrQueue, type EnqueuedWrite } from '@/core/api/outbox'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useSyncQueue } from '@/core/api/syncQueue'
import { useLabels } from '@/core/i18n/labels'
import { liveConnected } from '@/core/live/channel'
import type { SessionOrder } from '@/waiter/records'
import type { StationTicket } from '../records'
import type { SessionGroup } from './sessionGroups'
import { placeHints, sessionLabel, ticketTitle } from './ticketPlaces'
import type { StationPlace, useStationTickets } from './useStationTickets'

type Tickets = Pick<
  ReturnType<typeof useStationTickets>,
  | 'tickets'
  | 'loadStationQueue'
  | 'change'
  | 'drop'
  | 'dropWhile'
  | 'whileLeaving'
  | 'refuseWork'
  | 'comeAbout'
>

/** What a station does with its tickets. Marks are never lost; everything else needs an answer. */
export function useTicketWork(
  place: StationPlace,
  {
    tickets: waiting,
    loadStationQueue,
    change,
    drop,
    dropWhile,
    whileLeaving,
    refuseWork,
    comeAbout,
  }: Tickets,
) {
  const labels = useLabels()
  const { refreshCount } = useSyncQueue()
  const { writeOrLook } = createRepeatableWrite()
  /** The tickets on whose cancellation a decision is being sent. */
  const deciding = shallowReactive(new Set<string>())
  /** A whole party's tickets are being finished. */
  const finishingSession = ref(false)

  /** What is ordered at a stool goes straight over the counter; all else waits for the waiter. */
  function markOf({ id, name, objectType }: StationTicket): EnqueuedWrite {
    return objectType === 'bar'
      ? {
          path: `/sessions/items/${id}/served`,
          method: 'PATCH',
          label: `${labels.KDS_HANDOUT}: ${name}`,
        }
      : {
          path: `/station/items/${id}/ready`,
          method: 'PATCH',
          label: `${labels.KDS_READY}: ${name}`,
        }
  }

  const titleOf = (ticket: StationTicket) => ticketTitle(labels, ticket, placeHints(waiting.value))

  function refuseTicket(error: unknown, ticket: StationTicket) {
    refuseWork(error, titleOf(ticket))
  }

  async function finishTicket(ticket: StationTicket) {
    const { path, ...write } = markOf(ticket)
    const title = titleOf(ticket)
    try {
      await dropWhile([ticket.id], async () => {
        if (!(await sendOrQueue(path, write))) await refreshCount()
      })
      comeAbout(title)
    } catch (error) {
      refuseWork(error, title)
    }
  }

  async function markSessionReady(group: SessionGroup) {
    if (finishingSession.value) return
    finishingSession.value = true
    await finishSession(group)
    finishingSession.value = false
  }

  async function finishSession({ sessionId, first, tickets }: SessionGroup) {
    // Without the live stream the list may lack what the party has just ordered: a mark for the whole
    // table would have that served, too.
    if (first.objectType === 'bar' || !liveConnected.value) {
      for (const ticket of tickets) await finishTicket(ticket)
      return
    }
    const ids = tickets.map(({ id }) => id)
    const label = sessionLabel(labels, first, placeHints(waiting.value))
    try {
      await dropWhile(ids, async () => {
        const path = `/station/sessions/${sessionId}/ready`
        // Sent again later, a mark for the whole table would also hit what is ordered meanwhile.
        const taken = await keepUntilAnswered(tickets.map(markOf), () =>
          apiCall(path, { method: 'PATCH', query: { ...place } }),
        )
        if (!taken) await refreshCount()
      })
      comeAbout(label)
    } catch (error) {
      refuseWork(error, label)
    }
  }

  /** Its dialog says why it failed. */
  async function cancelTicket({ id, sessionId }: StationTicket, reason: string) {
    const wanted = { method: 'PATCH', body: { reason: reason.trim() || undefined } } as const
    let isCancelled = false
    // It may have left the list because a colleague served it: only its order tells.
    const look = async () => {
      const path = `/sessions/${sessionId}/order`
      const { items } = await apiCall<SessionOrder>(path, { silentBackground: true })
      isCancelled = items.some((line) => line.id === id && line.status === 'cancelled')
    }
    await whileLeaving(id, () =>
      writeOrLook(`/station/items/${id}/cancel`, wanted, look, () => isCancelled),
    )
    drop(id)
  }

  /** The cook's word on a cancellation that somebody asked for. */
  async function decideCancel(ticket: StationTicket, approve: boolean) {
    const { id } = ticket
    const title = titleOf(ticket)
    // Two fingers may come down on both answers.
    if (deciding.has(id)) return
    deciding.add(id)
    try {
      const path = `/station/items/${id}/cancel-decision`
      const body = { approve }
      const isDecided = () =>
        waiting.value.every((one) => one.id !== id || one.cancelState !== 'pending')
      const decide = () =>
        changeOrLook(
          apiCall<{ waiting: number }>(path, { method: 'PATCH', body }),
          loadStationQueue,
          isDecided,
        )
      // Whoever says no goes on cooking: that a colleague has said yes, they must read.
      const reply = await (approve ? whileLeaving(id, decide) : decide())
      comeAbout(title)
      if (!reply) return
      if (!approve) change(id, { cancelState: undefined, cancelRequestReason: undefined })
      else if (reply.waiting > 0) change(id, { cancelState: 'approved' })
      else {
        drop(id)
        // Unless a colleague has said no before: then it is still to be made.
        void loadStationQueue()
      }
    } catch (error) {
      refuseWork(error, title)
    } finally {
      deciding.delete(id)
    }
  }

  return {
    deciding,
    finishingSession,
    finishTicket,
    markSessionReady,
    cancelTicket,
    decideCancel,
    refuseTicket,
  }
}
