import { onBeforeUnmount, shallowRef, watch } from 'vue'
import { useLabels } from '@/core/i18n/labels'
import { sameSession } from '@/core/session/sessionReset'
import type { FloorElement, FloorTable } from '../records'
import { plainLabel } from './tableNames'
import type { FloorPlanEditor, PlanSelection } from './useFloorPlan'

/** What is typed, rather than picked or pulled. */
type TypedField = 'label' | 'maxCapacity' | 'width' | 'height' | 'barCapacity'
type Typed = string | number | null

interface PendingEdit extends PlanSelection {
  field: TypedField
  value: Typed
}

const tableLimits = { maxCapacity: [1, 99], width: [20], height: [20] } as const
const elementLimits = { width: [10], height: [10], barCapacity: [0, 99] } as const

/** Keeps what is being typed beside the plan until the field is left. */
export function usePlanFields(plan: FloorPlanEditor) {
  const labels = useLabels()
  const pending = shallowRef<ReadonlyMap<string, PendingEdit>>(new Map())
  const isSameSession = sameSession()
  const keyOf = ({ kind, id }: PlanSelection, field: TypedField) => [kind, id, field].join(':')

  function type(item: PlanSelection, field: TypedField, value: Typed) {
    const edit = { ...item, field, value }
    pending.value = new Map(pending.value).set(keyOf(item, field), edit)
  }

  /** What a field shows: the pending value, else the stored one. */
  function valueOf(item: PlanSelection, field: TypedField, stored: Typed | undefined) {
    const edit = pending.value.get(keyOf(item, field))
    return edit ? edit.value : stored
  }

  /** Saves all that was typed, a record at a time. A name that is taken stays in its field. */
  function flushPendingEdits(discardTaken = false) {
    const edits = [...pending.value.values()]
    if (edits.length === 0) return
    pending.value = new Map()
    // The page is taken away because somebody else took over: it isn't theirs to save.
    if (!isSameSession()) return
    const tableChanges = new Map<string, Partial<FloorTable>>()
    const elementChanges = new Map<string, Partial<FloorElement>>()
    for (const edit of edits) {
      const { kind, id, field, value } = edit
      if (kind === 'element') {
        const stored = plan.elements.find(id)
        const change = stored && elementChange(stored, field, value)
        if (change) elementChanges.set(id, { ...elementChanges.get(id), ...change })
        continue
      }
      const stored = plan.tables.find(id)
      if (stored && field === 'label' && isTaken(stored, value)) {
        plan.notify(labels.TABLE_NAME_TAKEN, 'error')
        if (!discardTaken) type({ kind, id }, field, value)
        continue
      }
      const change = stored && tableChange(stored, field, value)
      if (change) tableChanges.set(id, { ...tableChanges.get(id), ...change })
    }
    for (const [id, fields] of tableChanges) void plan.tables.patch(id, fields)
    for (const [id, fields] of elementChanges) void plan.elements.patch(id, fields)
  }

  function isTaken({ id }: FloorTable, value: Typed): boolean {
    const label = plainLabel(String(value ?? ''))
    return plan.tables.records.some(
      (other) => other.id !== id && label !== '' && plainLabel(other.label) === label,
    )
  }

  // Before anything else is shown there: what was typed belongs to what is still chosen.
  watch(
    () => plan.selection,
    () => flushPendingEdits(true),
    { flush: 'sync' },
  )
  onBeforeUnmount(() => flushPendingEdits(true))

  return { type, valueOf, flushPendingEdits }
}

export type PlanFields = ReturnType<typeof usePlanFields>

function tableChange(
  stored: FloorTable,
  field: TypedField,
  value: Typed,
): Partial<FloorTable> | undefined {
  if (field === 'label') {
    const label = String(value ?? '').trim()
    return label && label !== stored.label ? { label } : undefined
  }
  if (field === 'barCapacity') return undefined
  const number = wholeWithin(value, tableLimits[field])
  return number === undefined || number === stored[field] ? undefined : { [field]: number }
}

function elementChange(
  stored: FloorElement,
  field: TypedField,
  value: Typed,
): Partial<FloorElement> | undefined {
  if (field === 'label') {
    const label = String(value ?? '').trim()
    return label === (stored.label || '') ? undefined : { label }
  }
  if (field === 'maxCapacity') return undefined
  const number = wholeWithin(value, elementLimits[field])
  return number === undefined || number === stored[field] ? undefined : { [field]: number }
}

/** Nothing for an empty field and for what is no number. */
function wholeWithin(value: Typed, [least, most = Infinity]: readonly number[]) {
  const number = value === null || value === '' ? NaN : Math.round(Number(value))
  return Number.isFinite(number) ? Math.min(Math.max(number, least ?? number), most) : undefined
}
