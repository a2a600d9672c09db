import { fieldsOf, textOf, textOrNull, toNumberOrNull } from '../productionFields'

/** How much of one ingredient all of the day's work takes. */
export interface RawTotal {
  id: string
  name: string
  total: number
  unit: string
  parts: RawPart[]
  /** Nobody has said which ingredient this is. */
  unmatched: boolean
}

/** One of the tasks that want it. */
export interface RawPart {
  /** Of the preparations, not of a buffet or an event. */
  prep: boolean
  label: string
  qty: number | null
  unit: string | null
  task: string | null
}

export function rawTotals(value: unknown): RawTotal[] {
  if (!Array.isArray(value)) return []
  return value.flatMap((entry: unknown, position) => {
    const [raw] = fieldsOf([entry])
    const name = textOf(raw?.name).trim()
    const total = toNumberOrNull(raw?.total) ?? toNumberOrNull(raw?.qty)
    if (!raw || !name || total === null) return []
    const unit = textOrNull(raw.unit) ?? ''
    return {
      id: textOf(raw.ingredientId) || `u${position}:${name}|${unit}`,
      name,
      total,
      unit,
      parts: fieldsOf(Array.isArray(raw.parts) ? raw.parts : raw.sources).map(rawPart),
      unmatched: raw.unmatched === true,
    }
  })
}

function rawPart({ kind, section, label, qty, unit, task }: Record<string, unknown>): RawPart {
  return {
    prep: (kind ?? section) === 'prep',
    label: textOf(label).trim(),
    qty: toNumberOrNull(qty),
    unit: textOrNull(unit) || null,
    task: textOf(task).trim() || null,
  }
}
