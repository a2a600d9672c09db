import { computed, reactive, ref, shallowRef } from 'vue'
import { useRemoval } from '@/components/editing/useRemoval'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import type { ShiftsToFill, LeaveReply, LeaveSpan } from '../records'

/** When somebody is on leave: each change is made at once, apart from whatever is filled in around it. */
export function usePlannedLeave(
  personId: string,
  today: () => string,
  changed: (freed: number) => void,
) {
  const labels = useLabels()
  const path = `/schedule/people/${personId}/leave`
  const {
    answer: leaves,
    loading,
    failure,
    load,
    show,
  } = useLiveAnswer(() => apiCall<readonly LeaveSpan[]>(path))
  const { write, writeOrLook } = createRepeatableWrite()
  const { running: adding, error, run } = useTask()

  const from = ref('')
  const to = ref('')
  const canAdd = computed(
    () => !!from.value && !!to.value && from.value >= today() && to.value >= from.value,
  )
  /** What came of the last leave. */
  const note = ref('')
  const freed = shallowRef<ShiftsToFill>()

  async function add() {
    if (!canAdd.value) return
    note.value = ''
    freed.value = undefined
    await run(async () => {
      const body = { from: from.value, to: to.value }
      const reply = await write<LeaveReply>(path, { body }).catch(async (failure: unknown) => {
        // It may be planned all the same. Read first, or its row would push the reason out of sight.
        await load()
        throw failure
      })
      show(reply.leaves)
      from.value = to.value = ''
      tell(reply)
    })
  }

  function tell({ freed: count = 0, freedIds = [], firstDay }: LeaveReply) {
    note.value = count
      ? formatPlural(labels.SCHED_LEAVE_FREED_N, { n: count })
      : labels.SCHED_LEAVE_SAVED
    if (freedIds.length && firstDay) freed.value = { ids: freedIds, day: firstDay }
    changed(count)
  }

  const removal = useRemoval<LeaveSpan>(async ({ from: first, to: last }) => {
    const reply = await writeOrLook<LeaveReply>(
      `${path}?from=${first}&to=${last}`,
      { method: 'DELETE' },
      load,
      () => !leaves.value?.some((one) => one.from === first && one.to === last),
    )
    if (reply) show(reply.leaves)
    // It may have been said of the one that has just gone.
    note.value = ''
    freed.value = undefined
    changed(0)
  })

  return reactive({
    leaves,
    loading,
    failure,
    load,
    from,
    to,
    canAdd,
    adding,
    error,
    add,
    note,
    freed,
    removal,
  })
}
