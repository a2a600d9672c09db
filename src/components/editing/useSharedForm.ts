import { nextTick, ref, watch, type Ref } from 'vue'
import { mergeEdits } from './mergeEdits'
import { ownSaves, type SavedAs } from './ownSaves'
import { useEditConflict } from './useEditConflict'

interface SharedForm<Stored, Form extends object> {
  /** The record as it is known now; nothing for a new one. */
  stored: () => Stored | undefined
  /** Reads it anew before each save, where no live event tells of changes. */
  refresh?: () => Promise<unknown>
  /** Fills the form from the record: equal records have to give equal forms. */
  toForm: (stored: Stored | undefined) => Form
  labelOf: (key: keyof Form & string) => string
  formatOf?: (key: keyof Form & string, value: unknown) => string | null | undefined
  /** Groups of fields that only mean something together, such as a kind and what is chosen by it. */
  together?: readonly (readonly (keyof Form)[])[]
  savedAs?: SavedAs<Form>
}

/**
 * The form of a record that others may change meanwhile, where the server refuses no old version:
 * whoever saves last would put their changes back. A field that nobody has touched here carries the
 * newest value, also while the form is open. `conflict` belongs to an `EditConflictDialog`.
 */
export function useSharedForm<Stored, Form extends object>({
  stored,
  refresh,
  toForm,
  labelOf,
  formatOf,
  together,
  savedAs,
}: SharedForm<Stored, Form>) {
  const conflict = useEditConflict()
  const saves = ownSaves(savedAs)
  const form = ref(toForm(stored())) as Ref<Form>
  /** What the fields held before anybody here touched them. */
  let base = toForm(stored())
  let changedAt: string | undefined
  let opening = 0

  /** For a dialog that opens anew: what was typed before is gone. */
  function restart() {
    opening++
    form.value = toForm(stored())
    base = toForm(stored())
    saves.forget()
  }

  watch(stored, (record) => {
    const theirs = toForm(record)
    saves.recognize(base, toForm(record))
    const { merged, conflicts } = mergeEdits(base, form.value, theirs, together)
    form.value = merged
    // A list that is changed within the form must not change what the form is compared with.
    const known = toForm(record)
    // Of what both have changed, the old value stays known until people have chosen.
    for (const key of conflicts) known[key] = base[key]
    base = known
    changedAt = new Date().toISOString()
  })

  /**
   * To be asked before each save: whose values count where two people changed the same field. False
   * when the person here would rather go on editing, or has opened it for something else by then.
   */
  async function agree(): Promise<boolean> {
    const own = opening
    if (refresh && stored()) {
      await refresh()
      // Until then the record that was handed down is the old one.
      await nextTick()
      if (own !== opening) return false
    }
    const theirs = toForm(stored())
    const told = { editedAt: changedAt }
    const agreed = await conflict.resolve(
      told,
      base,
      form.value,
      theirs,
      labelOf,
      formatOf,
      together,
    )
    if (!agreed || own !== opening) return false
    form.value = agreed
    base = toForm(stored())
    saves.note(saves.marksOf(agreed))
    return true
  }

  return { form, conflict, restart, agree }
}
