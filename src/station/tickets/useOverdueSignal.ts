/*
 * Compares the late tickets with those of the previous look whenever the list or the clock
 * changes; a newcomer sounds at once, the others wait out the interval.
 */
import { watch, type Ref } from 'vue'
import { playSignal } from '@/device/signals/player'
import type { StationTicket } from '../records'
import { isTicketOverdue } from './ticketTimes'

const repeatEvery = 60_000

/** Sounds when a ticket runs late, and about every minute while any is. */
export function useOverdueSignal(
  tickets: Readonly<Ref<readonly StationTicket[]>>,
  now: Readonly<Ref<number>>,
) {
  let lateBefore = new Set<string>()
  let lastSignal = 0

  watch([tickets, now], () => {
    const late = tickets.value.filter((ticket) => isTicketOverdue(ticket, now.value))
    const more = late.some(({ id }) => !lateBefore.has(id))
    const due = late.length > 0 && Date.now() - lastSignal >= repeatEvery
    // Stored before the early return, so that a ticket that stops being late and later runs late
    // again counts as new.
    lateBefore = new Set(late.map(({ id }) => id))
    if (!more && !due) return
    playSignal('station.overdue')
    lastSignal = Date.now()
  })
}
