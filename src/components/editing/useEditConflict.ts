import { reactive, readonly } from 'vue'
import { useLabels } from '@/core/i18n/labels'
import { editValueText } from './editValue'
import { mergeEdits } from './mergeEdits'
import type { StaleEdit } from './staleEdit'

interface ConflictRow {
  /** The field's key in the form. */
  key: string
  label: string
  mine: string
  theirs: string
}

export interface ConflictState {
  open: boolean
  rows: readonly ConflictRow[]
  who: string | null
  at: string | null
}

/** Whose value the fields get that both changed; null leaves everything as it was. */
export type ConflictChoice = 'mine' | 'theirs' | null

/**
 * Joins a form with what somebody else has saved meanwhile, and asks only about the fields that
 * both changed. One for each editor; its `state` belongs to an `EditConflictDialog`.
 */
export function useEditConflict() {
  const labels = useLabels()
  const state: ConflictState = reactive({ open: false, rows: [], who: null, at: null })
  let answer: ((choice: ConflictChoice) => void) | undefined

  /** The values to save now; null when the user would rather go on editing. */
  async function resolve<Form extends object>(
    conflict: Pick<StaleEdit, 'editedBy' | 'editedAt'>,
    base: Form,
    mine: Form,
    theirs: Form,
    labelOf: (key: keyof Form & string) => string,
    formatOf?: (key: keyof Form & string, value: unknown) => string | null | undefined,
    together?: readonly (readonly (keyof Form)[])[],
  ): Promise<Form | null> {
    const { merged, conflicts } = mergeEdits(base, mine, theirs, together)
    if (!conflicts.length) return merged

    state.rows = (conflicts as (keyof Form & string)[]).map((key) => {
      const text = (value: unknown) => formatOf?.(key, value) ?? editValueText(labels, value)
      return { key, label: labelOf(key), mine: text(mine[key]), theirs: text(theirs[key]) }
    })
    state.who = conflict.editedBy ?? null
    state.at = conflict.editedAt ?? null
    state.open = true
    const choice = await new Promise<ConflictChoice>((settle) => (answer = settle))
    if (choice !== 'theirs') return choice && merged
    for (const key of conflicts) merged[key] = theirs[key]
    return merged
  }

  function choose(choice: ConflictChoice) {
    state.open = false
    answer?.(choice)
    answer = undefined
  }

  return { state: readonly(state), resolve, choose }
}
