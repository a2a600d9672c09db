import { reactive, ref, shallowRef } from 'vue'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { tellMadeBefore } from '../tellMadeBefore'
import type { PrepState } from '../usePrep'
import type { DayTask, ProductionRow } from './dayWork'
import { missingToTarget, type MadeQuestion } from './madeQuantity'

/** Ticks off what is made, and asks how much it came to. */
export function useMaking(prep: PrepState) {
  const asking = ref(false)
  const question = shallowRef<MadeQuestion>()
  /** The buffets' and events' work that is being ticked off. */
  const running = shallowRef<ReadonlySet<string>>(new Set())
  const { write } = createRepeatableWrite()
  const labels = useLabels()

  function ask(next: MadeQuestion) {
    question.value = next
    asking.value = true
  }

  function tick(task: DayTask) {
    const { id, status, name, quantity, unit } = task
    const isNow = (wanted: DayTask['status']) => () => prep.taskNow(id)?.status === wanted
    if (status === 'done') return void prep.changePlan(`tasks/${id}/undone`, {}, isNow('todo'))
    const missing = missingToTarget(task)
    if (quantity === null && missing === null) {
      return void prep.changePlan(`tasks/${id}/done`, {}, isNow('done'))
    }
    ask({
      name,
      unit,
      value: quantity ?? missing,
      planned: quantity,
      async save(made) {
        const body = made === null ? {} : { producedQty: made }
        const { plan } = await prep.writePlan(`tasks/${id}/done`, { body })
        tellMadeBefore(labels, plan, id, made)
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
      save: (made) =>
        prep.writePlan(`tasks/${id}/produced`, { method: 'PATCH', body: { producedQty: made } }),
    })
  }

  async function markMade({ productionId, itemId }: ProductionRow, made: number | null) {
    running.value = new Set([...running.value, productionId])
    const body = made === null ? {} : { qty: made }
    try {
      await write(`/buffet/items/${itemId ?? productionId}/prepared`, { body })
    } finally {
      await prep.load()
      running.value = new Set([...running.value].filter((id) => id !== productionId))
    }
  }

  function tickRow(row: ProductionRow) {
    const { productionId, done, name, qty, unit } = row
    if (done || running.value.has(productionId)) return
    if (qty === null) return void prep.attempt(() => markMade(row, null))
    ask({ name, unit, value: qty, planned: qty, save: (made) => markMade(row, made) })
  }

  return reactive({ asking, question, running, tick, correct, tickRow })
}
