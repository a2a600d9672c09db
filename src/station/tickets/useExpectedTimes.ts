import { shallowReactive, type Ref } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { opsLockHits } from '@/core/session/opsViewLock'
import type { StationTicket } from '../records'
import { shownEtaMinutes } from './ticketTimes'
import type { useStationTickets } from './useStationTickets'

/** The cook taps several times to get to a number; it is sent once the tapping has stopped. */
export const sendAfter = 5000
const longest = 600

type SentTime = Pick<StationTicket, 'id' | 'prepEtaMinutes' | 'readyEtaAt' | 'status'>

/** The expected minutes that a cook has changed and that the server doesn't know yet. */
export function useExpectedTimes(
  now: Readonly<Ref<number>>,
  {
    tickets,
    loadStationQueue,
  }: Pick<ReturnType<typeof useStationTickets>, 'tickets' | 'loadStationQueue'>,
  onSent: (reply: SentTime) => void,
  onFailure: (error: unknown, ticket: StationTicket) => void,
) {
  const edits = shallowReactive(new Map<string, number>())
  const timers = new Map<string, ReturnType<typeof setTimeout>>()

  function nudgeTicketEta(ticket: StationTicket, step: 1 | -1) {
    const { id } = ticket
    const minutes = shownEtaMinutes(ticket, now.value, edits.get(id)) + step
    edits.set(id, Math.min(longest, Math.max(0, minutes)))
    clearTimeout(timers.get(id))
    // Goes on when the screen is closed: the waiter counts on the time that was set.
    timers.set(
      id,
      setTimeout(() => sendTicketEta(id), sendAfter),
    )
  }

  async function sendTicketEta(id: string) {
    const minutes = edits.get(id)
    // Nobody waits for a dish that was finished or cancelled meanwhile.
    const waiting = tickets.value.find((ticket) => ticket.id === id)
    if (waiting) await tell(waiting, minutes)
    // A later tap has a timer of its own.
    if (edits.get(id) === minutes) edits.delete(id)
  }

  async function tell(ticket: StationTicket, minutes: number | undefined) {
    try {
      const { id, readyEtaAt } = ticket
      const sending = apiCall<SentTime>(`/station/items/${id}/eta`, {
        method: 'PATCH',
        body: { minutes },
      })
      const asNow = () => tickets.value.find((one) => one.id === id)
      const isSet = () => asNow()?.prepEtaMinutes === minutes && asNow()?.readyEtaAt !== readyEtaAt
      const sent = (await changeOrLook(sending, loadStationQueue, isSet)) ?? asNow()
      if (sent) onSent(sent)
    } catch (error) {
      onFailure(error, ticket)
      // The lock shows itself only right after a tap, and this one is seconds old.
      if (error instanceof ApiError && error.message === 'OPS_VIEW_LOCKED') opsLockHits.value++
    }
  }

  return { edits, nudgeTicketEta }
}
