import { computed, reactive, ref, shallowRef } from 'vue'
import { isOpen } from '../board/staffing'
import type { Shift } from '../records'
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

  function offer(ids: readonly string[]) {
    queue = ids
    next()
  }

  return reactive({
    /** As it is now. */
    shift: computed(
      () => schedule.state?.shifts.find(({ id }) => id === wanted.value?.id) ?? wanted.value,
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
    offer,
  })
}
