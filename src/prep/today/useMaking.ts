/*
 * Handles a tap on a preparation or on a row of a buffet or event. Work without a quantity to ask
 * about is sent at once; otherwise ask() stores a question whose save sends the answer later.
 * Preparations go through the plan's own paths and rows through the buffet path, and both can look
 * afterwards whether the change arrived. The question, its open state and the set of running rows
 * are shared with whoever shows them.
 */
import { reactive, ref, shallowRef } from 'vue'
import { changeAndRead, changeOrLook } from '@/core/api/changeAndRead'
import { createRepeatableWrite, type Write } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import type { PrepPlan } from '../records'
import { tellMadeBefore } from '../tellMadeBefore'
import type { PrepState } from '../usePrep'
import { productionRows, type DayTask, type ProductionRow } from './dayWork'
import { missingToTarget, type MadeQuestion } from './madeQuantity'

/** Ticks off what is made, and asks how much it came to. What is made goes into the pots once. */
export function useMaking(prep: PrepState) {
  const asking = ref(false)
  const question = shallowRef<MadeQuestion>()
  /** The buffets' and events' work that is being ticked off. */
  const running = shallowRef<ReadonlySet<string>>(new Set())
  const { write, forget } = createRepeatableWrite()
  const labels = useLabels()

  function ask(next: MadeQuestion) {
    // Comes before the new question is set; repeated saves of one question pass through write with
    // no forget between them.
    forget()
    question.value = next
    asking.value = true
  }

  /** When no answer came, the plan tells whether it has heard of it. */
  const tellPlan = (path: string, wanted: Write, isTold: () => boolean) =>
    changeOrLook(prep.takePlan(write<PrepPlan>(`/prep/tasks/${path}`, wanted)), prep.load, isTold)

  function tick(task: DayTask) {
    const { id, status, name, quantity, unit } = task
    // Returns a function, so the status is looked up in the plan of the moment it is called and
    // not in the task that was tapped.
    const isNow = (wanted: DayTask['status']) => () => prep.taskNow(id)?.status === wanted
    if (status === 'done') return void prep.changePlan(`tasks/${id}/undone`, {}, isNow('todo'))
    const missing = missingToTarget(task)
    // With neither a planned quantity nor a target there is nothing to suggest, so no question is
    // asked.
    if (quantity === null && missing === null) {
      return void prep.changePlan(`tasks/${id}/done`, {}, isNow('done'))
    }
    // For a task without a quantity, a target of 10 and 4 left, the field begins with 6 while
    // planned stays null.
    ask({
      name,
      unit,
      value: quantity ?? missing,
      planned: quantity,
      async save(made) {
        // Without a quantity the field is left out of the body instead of being sent as null.
        const body = made === null ? {} : { producedQty: made }
        const reply = await tellPlan(`${id}/done`, { body }, isNow('done'))
        if (reply) tellMadeBefore(labels, reply.plan, id, made)
      },
    })
  }

  function correct({ id, name, quantity, producedQty, unit }: DayTask) {
    ask({
      name,
      unit,
      value: producedQty ?? quantity,
      planned: quantity,
      correcting: true,
      // A missing producedQty counts as null in the check, so a cleared quantity is recognised as
      // well.
      save: (made) =>
        tellPlan(
          `${id}/produced`,
          { method: 'PATCH', body: { producedQty: made } },
          () => (prep.taskNow(id)?.producedQty ?? null) === made,
        ),
    })
  }

  function isMade(productionId: string): boolean {
    const { buffet = [], events = [] } = prep.day?.sections ?? {}
    // Only the id and the done mark are needed here, so times are read as null.
    const rows = [...buffet, ...events].flatMap((one) => productionRows(one.rows, () => null))
    return rows.some((row) => row.done && row.productionId === productionId)
  }

  async function markMade({ productionId, itemId }: ProductionRow, made: number | null) {
    // A new set is assigned because a shallowRef doesn't notice additions to the old one.
    running.value = new Set([...running.value, productionId])
    const body = made === null ? {} : { qty: made }
    const sent = write(`/buffet/items/${itemId ?? productionId}/prepared`, { body })
    try {
      await changeAndRead(sent, prep.load, () => isMade(productionId))
    } finally {
      // Runs after a failure too, so the row can be tapped again; it filters the current set,
      // which keeps other rows that started meanwhile.
      running.value = new Set([...running.value].filter((id) => id !== productionId))
    }
  }

  function tickRow(row: ProductionRow) {
    const { productionId, done, name, qty, unit } = row
    // A second tap while the first is under way does nothing, and a done row can't be undone here.
    if (done || running.value.has(productionId)) return
    if (qty === null) return void prep.attempt(() => markMade(row, null))
    ask({ name, unit, value: qty, planned: qty, save: (made) => markMade(row, made) })
  }

  return reactive({ asking, question, running, tick, correct, tickRow })
}
