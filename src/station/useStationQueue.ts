import { ref } from 'vue'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { repeatEvery } from '@/core/repeatEvery'
import { useAuthStore } from '@/core/session/auth'
import { playSignal } from '@/device/signals/player'
import { tellOrderCancelled } from '@/takeout/tellOrderCancelled'
import type { StationTab } from './records'
import { tellCancelled } from './tickets/tellCancelled'
import { useExpectedTimes } from './tickets/useExpectedTimes'
import { useOverdueSignal } from './tickets/useOverdueSignal'
import { useTicketChat } from './tickets/useTicketChat'
import { useStationTickets, type StationPlace } from './tickets/useStationTickets'
import { useTicketWork } from './tickets/useTicketWork'

const clockTicks = 60_000

/** The work of one kitchen or bar station: what waits there, and what the crew does with it. */
export function useStationQueue(place: StationPlace, noteNew: (tab: StationTab) => void) {
  const labels = useLabels()
  const auth = useAuthStore()

  /** All minutes on the screen are counted from here, so they move together. */
  const now = ref(Date.now())
  function tick() {
    now.value = Date.now()
  }
  repeatEvery(clockTicks, tick)

  let soundedAt = -Infinity
  function announceNew(tab: StationTab, aloud = true) {
    // One look may bring both orders and production.
    const sounds = aloud && performance.now() - soundedAt > 500
    if (sounds) {
      playSignal('station.new')
      soundedAt = performance.now()
    }
    noteNew(tab)
  }
  const queue = useStationTickets(
    place,
    () => announceNew('orders'),
    (gone) => tellCancelled(labels, gone),
  )
  const work = useTicketWork(place, queue)
  const times = useExpectedTimes(
    now,
    queue,
    ({ id, ...sent }) => {
      queue.change(id, sent)
      tick()
    },
    work.refuseTicket,
  )
  const chat = useTicketChat(queue.change)
  useOverdueSignal(queue.tickets, now)

  onLive<{ sessionId?: string; pickupCode?: string }>(
    'takeout.cancelled',
    ({ sessionId, pickupCode }) => {
      if (!queue.tickets.value.some((ticket) => ticket.sessionId === sessionId)) return
      tellOrderCancelled(labels, pickupCode)
      // Everybody else hears it wherever they are.
      if (auth.venueRole === 'kitchen') playSignal('order.cancelled')
      void queue.loadStationQueue()
    },
  )

  return { now, announceNew, ...queue, ...work, ...times, ...chat }
}
