import { shallowRef } from 'vue'
import { oneSaveForEach } from '@/components/editing/oneSaveAtATime'
import { outcomeUnknown } from '@/core/api/errors'
import type { ShiftPlace } from '../board/boardRows'
import type { Schedule } from '../useSchedule'

/**
 * Shifts that somebody has just put elsewhere stand there at once, over whatever the server says,
 * until it has answered. One that is moved twice goes out twice, in this order.
 */
export function useShiftMoves(schedule: Schedule) {
  const moves = shallowRef<ReadonlyMap<string, ShiftPlace>>(new Map())

  function move(id: string, place: ShiftPlace) {
    moves.value = new Map(moves.value).set(id, place)
    void save(id)
  }

  const save = oneSaveForEach(async (id) => {
    const place = moves.value.get(id)
    if (!place) return
    try {
      await schedule.write(`/schedule/shifts/${id}`, { method: 'PATCH', body: place })
    } catch (error) {
      // Nobody knows where it stands: it stays under the finger until the server says.
      if (outcomeUnknown(error)) await schedule.load()
      if (!isThere(id, place)) schedule.failing.refuse(error)
    }
    if (moves.value.get(id) === place) settle(id)
  })

  function isThere(id: string, { userId, day }: ShiftPlace): boolean {
    const shift = schedule.state?.shifts.find((one) => one.id === id)
    return shift?.day === day && (shift.userId ?? null) === userId
  }

  function settle(id: string) {
    const others = new Map(moves.value)
    others.delete(id)
    moves.value = others
  }

  return { moves, move }
}
