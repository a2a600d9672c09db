import type { SignalKind } from '@/device/signals/tones'
import type { DeliveryQueue } from '../records'

interface Seen {
  waiting: Set<string>
  own: Set<string>
}

/** Tells by ear what is new in the queue: a delivery to take or to bring, and one that is cancelled. */
export function createQueueSignals(play: (signal: SignalKind) => void) {
  let seen: Seen | undefined
  /** Whoever takes a delivery knows of it. */
  const taken = new Set<string>()
  const cancelled = new Set<string>()

  function note(
    { orders, cancelledRecently }: Pick<DeliveryQueue, 'orders' | 'cancelledRecently'>,
    userId: string | null,
    isDismissed: (sessionId: string) => boolean,
  ) {
    const idsOf = (jobs: typeof orders) => new Set(jobs.map(({ sessionId }) => sessionId))
    const now: Seen = {
      waiting: idsOf(orders.filter(({ courierUserId }) => !courierUserId)),
      own: idsOf(orders.filter(({ courierUserId }) => courierUserId === userId)),
    }
    const before = seen
    seen = now
    // The first look tells what there is, not what is new.
    const toTake = before && [...now.waiting].some((id) => !before.waiting.has(id))
    const toBring = before && [...now.own].some((id) => !before.own.has(id) && !taken.has(id))
    if (toTake || toBring) play('courier.new')
    for (const { sessionId } of cancelledRecently) {
      if (isDismissed(sessionId) || cancelled.has(sessionId)) continue
      cancelled.add(sessionId)
      play('order.cancelled')
    }
  }

  return {
    note,
    take: (sessionId: string) => taken.add(sessionId),
  }
}
