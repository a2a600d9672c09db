/*
 * Asks the server how a plan compares with recent sales, and lets somebody correct what one person
 * manages in an hour. Typed capacities lie over the answer as pending edits, by skill, until a
 * recalculation sends them. Its answer then takes the place of the last one and the edits that
 * went out are settled.
 */
import { computed, reactive } from 'vue'
import { usePendingEdits } from '@/components/editing/usePendingEdits'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import type { DemandRow } from '../records'
import type { TrafficComparison, TrafficFunction, TrafficInput } from './records'

/** Sets a plan beside what the last weeks have sold. */
export function useTraffic(rows: readonly DemandRow[]) {
  const compare = (capacity?: TrafficInput['capacity']) => {
    // The rows are copied at the time of the request, so a later call sends the plan as it then
    // is. Without typed capacities the field is left out.
    const body: TrafficInput = { rows: [...rows], ...(capacity && { capacity }) }
    return apiCall<TrafficComparison>('/schedule/plan/traffic', { method: 'POST', body })
  }
  const { answer, loading, failure, load, take } = useLiveAnswer(() => compare())
  const { running, error, run } = useTask()

  /** What one person manages, as somebody has just typed it. */
  const edits = usePendingEdits<{ capacity: number | null }>()
  // A function that sold nothing and has no capacity would be an empty line.
  const functions = computed(() =>
    (answer.value?.functions ?? []).filter(({ total, capacity }) => total > 0 || capacity != null),
  )
  function capacityOf({ skill, capacity = null }: TrafficFunction): number | null {
    // Null is an edit too: it clears the capacity. A mere ?? would bring the old number back, so
    // undefined is asked for.
    const edit = edits.changes.value.get(skill)?.capacity
    return edit === undefined ? capacity : edit
  }
  // Typing 12 over 10 is a change; typing 10 again is none, though the edit is still there.
  const changed = computed(() =>
    functions.value.filter((one) => capacityOf(one) !== (one.capacity ?? null)),
  )

  /** Whether it is done. */
  async function recalculate(): Promise<boolean> {
    // Noted before the wait, so that what is settled afterwards is what was there when the request
    // went out.
    const sent = edits.changes.value
    const capacity = Object.fromEntries(changed.value.map((one) => [one.skill, capacityOf(one)]))
    failure.value = ''
    // After a failure the edits stay, and somebody can try again without typing them anew.
    if (!(await run(() => take(compare(capacity))))) return false
    edits.settle(sent)
    return true
  }

  return reactive({
    answer,
    loading: computed(() => loading.value || running.value),
    failure: computed({
      get: () => error.value || failure.value,
      // Whatever is assigned, both messages are cleared; this is how a message is dismissed.
      set: () => (error.value = failure.value = ''),
    }),
    load,
    functions,
    capacityOf,
    setCapacity: ({ skill }: TrafficFunction, capacity: number | null) =>
      edits.change(skill, { capacity }),
    isChanged: computed(() => changed.value.length > 0),
    recalculate,
  })
}
