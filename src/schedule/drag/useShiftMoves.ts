import { shallowRef } from 'vue'
import { oneSaveForEach } from '@/components/editing/oneSaveAtATime'
import type { ShiftPlace } from '../board/boardRows'
import type { Shift } from '../records'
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
    const send = () => schedule.write(`/schedule/shifts/${id}`, { method: 'PATCH', body: place })
    // While nobody knows where it stands, it stays where the finger put it.
    await schedule
      .unlessDone(send, ({ shifts }) =>
        shifts.some((shift) => shift.id === id && isAt(shift, place)),
      )
      .catch(schedule.failing.refuse)
    if (moves.value.get(id) === place) settle(id)
  })

  function settle(id: string) {
    const others = new Map(moves.value)
    others.delete(id)
    moves.value = others
  }

  return { moves, move }
}

function isAt(shift: Shift, { userId, day }: ShiftPlace): boolean {
  return shift.day === day && (shift.userId ?? null) === userId
}
