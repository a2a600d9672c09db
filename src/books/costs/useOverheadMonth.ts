/*
 * Keeps one month's overhead costs on screen: it reads them for the chosen month, splits the rows
 * by kind, and adds new ones or copies those of another month. A single answer is the shared
 * state; added rows reach it through showRows, which useOverheadEdits gets as well. Adding and
 * copying both clear the failure first and report a new one in the same place.
 */
import { computed, reactive, ref, watch } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { OverheadCost, OverheadKind, OverheadMonth } from './records'
import { useOverheadEdits } from './useOverheadEdits'

const readMonth = (month: string) => apiCall<OverheadMonth>('/overhead-costs', { query: { month } })

/** A month's running costs, each of which is saved as soon as it is typed. */
export function useOverheadMonth() {
  const month = ref(new Date().toISOString().slice(0, 7))
  const failing = useBoardFailure()
  const { answer, loading, load, show, take } = useLiveAnswer(readMonth, {
    chosen: month,
    failing,
  })

  /** Another month may be in sight by the time something is stored. */
  function showRows(
    about: string,
    rows: (known: readonly OverheadCost[]) => readonly OverheadCost[],
  ) {
    if (about !== month.value) return
    // Without a loaded answer there are no rows to build on, so the month is read instead.
    if (answer.value) show({ ...answer.value, rows: rows(answer.value.rows) })
    else void load()
  }

  /** What failed before is no longer what people want to know. */
  const begin = () => (failing.failure.value = '')

  const edits = useOverheadEdits({ month, readMonth, showRows, begin, refuse: failing.refuse })

  const writes = { fixed: createRepeatableWrite(), variable: createRepeatableWrite() }
  // Whoever comes back to a month sees whether the cost of before has arrived.
  watch(month, () => Object.values(writes).forEach(({ forget }) => forget()))

  async function add(cost: Omit<OverheadCost, 'id'>) {
    // Kept before the wait, since the month can be changed while the request runs; showRows
    // compares it with the one in sight.
    const about = month.value
    begin()
    try {
      const body = { month: about, ...cost }
      const added = await writes[cost.kind].write<OverheadCost>('/overhead-costs', { body })
      // A row with the same id gives way to the stored one, so a cost that the list already has
      // doesn't appear twice.
      showRows(about, (rows) => [...rows.filter(({ id }) => id !== added.id), added])
    } catch (error) {
      failing.refuse(error)
      // Unlike copy, this passes the failure on, so whoever awaits add learns of it.
      throw error
    }
  }

  const copying = ref(false)
  const { write } = createRepeatableWrite()
  async function copy() {
    const from = answer.value?.copyFrom
    // Nothing happens without a month to copy from, or while a copy is still running.
    if (!from || copying.value) return
    copying.value = true
    begin()
    try {
      const body = { from, to: month.value }
      await changeOrLook(
        take(write<OverheadMonth>('/overhead-costs/copy', { body })),
        load,
        () => !!answer.value?.rows.length,
      )
    } catch (error) {
      failing.refuse(error)
    } finally {
      copying.value = false
    }
  }

  const rowsOf = (kind: OverheadKind) => answer.value?.rows.filter((cost) => cost.kind === kind)

  return reactive({
    month,
    known: answer,
    fixed: computed(() => rowsOf('fixed') ?? []),
    variable: computed(() => rowsOf('variable') ?? []),
    loading,
    failure: failing.failure,
    load,
    edits,
    add,
    copying,
    copy,
  })
}

export type OverheadSheet = ReturnType<typeof useOverheadMonth>
