import { ref, type Ref } from 'vue'
import { outcomeUnknown } from '@/core/api/errors'
import { mergeEdits } from './mergeEdits'
import { ownSaves } from './ownSaves'
import { staleEditOf } from './staleEdit'
import { useEditConflict } from './useEditConflict'

interface VersionedForm<Stored, Form extends object> {
  /** Fills the form from the record: equal records have to give equal forms. */
  toForm: (stored: Stored) => Form
  /**
   * Saves the form; `editVersion` goes with it. A record that comes back is edited from then on.
   * `base` is the form as the stored record fills it, null for a new one.
   */
  send: (form: Form, editVersion: number, base: Form | null) => Promise<Stored | void>
  labelOf: (key: keyof Form & string) => string
  formatOf?: (key: keyof Form & string, value: unknown) => string | null | undefined
  /** Fields that others change without editing, as sales do with the stock: mine always win. */
  neverTheirs?: readonly (keyof Form)[]
}

/**
 * The form of a record that several people may edit at once. Saving joins it with what others have
 * saved since it was loaded; `conflict` belongs to an `EditConflictDialog`. Nothing can be saved
 * before a record has been opened, and none is to be opened while `saving`.
 */
export function useVersionedForm<Stored extends { editVersion?: number }, Form extends object>({
  toForm,
  send,
  labelOf,
  formatOf,
  neverTheirs = [],
}: VersionedForm<Stored, Form>) {
  const conflict = useEditConflict()
  const saves = ownSaves<Form>()
  const form = ref(null) as Ref<Form | null>
  const saving = ref(false)
  /** The values as they were loaded; null for a new record. */
  let base: Form | null = null
  let version = 0

  function open(stored: Stored) {
    base = toForm(stored)
    form.value = toForm(stored)
    version = stored.editVersion ?? 0
    saves.forget()
  }

  function openNew(values: Form) {
    saves.forget()
    base = null
    form.value = values
    version = 0
  }

  /**
   * The record was read anew. What nobody has touched here takes the newest values; where others changed
   * the same, the next save asks.
   */
  function follow(stored: Stored) {
    if (!base || !form.value) return
    const theirs = toForm(stored)
    const { merged, conflicts } = mergeEdits(base, form.value, theirs)
    if (conflicts.length) return
    form.value = merged
    base = theirs
    version = stored.editVersion ?? 0
  }

  function close() {
    base = null
    form.value = null
  }

  /** Whether it was saved: somebody who sees another's changes may rather go on editing. */
  async function save(): Promise<boolean> {
    if (saving.value || !form.value) return false
    saving.value = true
    try {
      while (!(await attempt(form.value))) {
        if (!(await join())) return false
      }
      return true
    } finally {
      saving.value = false
    }
  }

  /** What was typed while the save was on its way is still to be saved. */
  function goOnWith(stored: Stored, sent: Form) {
    const typed = form.value
    // Somebody has closed the form meanwhile.
    if (!typed) return
    open(stored)
    form.value = mergeEdits(sent, typed, toForm(stored)).merged
  }

  let refused: ReturnType<typeof staleEditOf<Stored>> = null

  async function attempt(mine: Form): Promise<boolean> {
    const sent = { ...mine }
    const marks = saves.marksOf(mine)
    try {
      const stored = await send(mine, version, base)
      if (stored) goOnWith(stored, sent)
      return true
    } catch (error) {
      if (outcomeUnknown(error)) saves.note(marks)
      refused = base && staleEditOf<Stored>(error)
      if (!refused) throw error
      return false
    }
  }

  async function join(): Promise<boolean> {
    if (!refused || !base || !form.value) return false
    const theirs = toForm(refused.current)
    saves.recognize(base, toForm(refused.current))
    for (const key of neverTheirs) theirs[key] = base[key]
    const merged = await conflict.resolve(refused, base, form.value, theirs, labelOf, formatOf)
    if (!merged) return false
    form.value = merged
    base = theirs
    version = refused.version
    return true
  }

  return { form, saving, conflict, open, openNew, follow, close, save }
}
