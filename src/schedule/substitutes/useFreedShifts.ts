import { computed, reactive, ref, shallowRef } from 'vue'
import { isOpen } from '../board/staffing'
import type { ScheduleState, Shift } from '../records'
import type { Schedule } from '../useSchedule'

/** The eye sees one question go before the next one comes (ms). */
const pause = 300

/** The shifts that somebody is wanted for, one question after the other. */
export function useFreedShifts(schedule: Schedule) {
  const wanted = shallowRef<Shift>()
  const opening = ref(0)
  const isShown = ref(false)
  let queue: readonly string[] = []

  function find(shift: Shift) {
    wanted.value = shift
    opening.value++
    isShown.value = true
  }

  /** Whatever has been taken meanwhile is passed over. */
  function next() {
    while (queue.length) {
      const [id, ...rest] = queue
      queue = rest
      const shift = schedule.state?.shifts.find((one) => one.id === id)
      if (shift && isOpen(shift)) return find(shift)
    }
  }

  function offerAll(ids: readonly string[]) {
    queue = ids
    next()
  }

  /** The state after a question was sent or withdrawn. Any other answer, or none, says nothing. */
  function takeView(reply: unknown) {
    const isState = typeof reply === 'object' && reply !== null && 'shifts' in reply
    if (isState) schedule.show(reply as ScheduleState)
    else void schedule.load()
  }

  return reactive({
    /** As it is now. */
    shift: computed(
      () => schedule.state?.shifts.find(({ id }) => id === wanted.value?.id) ?? wanted.value,
    ),
    /** Who has been asked about it already. */
    offer: computed(() =>
      schedule.state?.offers.find(
        ({ shiftId, status }) => shiftId === wanted.value?.id && status === 'open',
      ),
    ),
    opening,
    isOpen: computed({
      get: () => isShown.value,
      set(open: boolean) {
        isShown.value = open
        if (!open && queue.length) setTimeout(next, pause)
      },
    }),
    find,
    offerAll,
    takeView,
  })
}

export type FreedShifts = ReturnType<typeof useFreedShifts>
