import {
  fieldsOf,
  normalizeBuffetSources,
  normalizeFromFridge,
  normalizeShortfall,
  textOf,
  textOrNull,
  toNumberOrNull,
  type BuffetSource,
  type FridgeStock,
  type ShortfallItem,
} from '../productionFields'
import type { PrepTask, PrepTimes } from '../records'

/** Reads a time of today as a moment (ms); null when it is none. */
export type MomentOf = (time: string | null | undefined) => number | null

/** One preparation with all that is known of it. */
export interface DayTask extends Omit<PrepTask, keyof PrepTimes> {
  /** When the cook must begin. */
  startBy: number | null
  targetQty: number | null
  fromFridge: FridgeStock | null
  shortfall: ShortfallItem[] | null
  sources: BuffetSource[]
}

/** What the plan itself says of a task goes before what the day says of it. */
export function dayTask(task: PrepTask, told: PrepTimes = {}, momentOf: MomentOf): DayTask {
  const { buffetSources } = Array.isArray(task.buffetSources) ? task : told
  return {
    ...task,
    startBy: momentOf(task.startBy ?? told.startBy),
    targetQty: toNumberOrNull(task.targetQty ?? told.targetQty),
    fromFridge: normalizeFromFridge(task.fromFridge ?? told.fromFridge),
    shortfall: normalizeShortfall(task.shortfall ?? told.shortfall),
    sources: normalizeBuffetSources(buffetSources),
  }
}

/** What was asked for at once comes first, then whatever has to begin earliest. */
export function taskOrder({ asap, startBy, targetTime }: DayTask, momentOf: MomentOf): number {
  return asap ? -1 : (startBy ?? momentOf(targetTime) ?? Number.MAX_SAFE_INTEGER)
}

/** What kitchen or bar make for a buffet or an event. */
export interface ProductionRow {
  productionId: string
  itemId: string | null
  name: string
  qty: number | null
  unit: string | null
  startBy: number | null
  serveAt: string | null
  done: boolean
  doneQty: number | null
  fromFridge: FridgeStock | null
  shortfall: ShortfallItem[] | null
}

/** Rows come from planners of their own; one that can't be told from others is left out. */
export function productionRows(rows: unknown, momentOf: MomentOf): ProductionRow[] {
  return fieldsOf(rows).flatMap((row) => {
    const productionId = textOf(row.productionId) || textOf(row.id)
    if (!productionId) return []
    return {
      productionId,
      itemId: textOrNull(row.itemId) || textOrNull(row.buffetItemId) || null,
      name: textOf(row.name),
      qty: toNumberOrNull(row.qty) ?? toNumberOrNull(row.plannedQty),
      unit: textOrNull(row.unit) || null,
      startBy: momentOf(textOrNull(row.startBy)),
      serveAt: textOrNull(row.serveAt) || null,
      done: row.done === true,
      doneQty: toNumberOrNull(row.doneQty),
      fromFridge: normalizeFromFridge(row.fromFridge),
      shortfall: normalizeShortfall(row.shortfall),
    }
  })
}
