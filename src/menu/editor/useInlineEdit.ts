import { onScopeDispose, ref, shallowRef } from 'vue'
import { parseTypedNumber } from '@/components/fields/numberEntry'
import { onSessionReset } from '@/core/session/sessionReset'
import type { MenuItem } from './records'
import type { QuickChange } from './menuPlace'

export type InlineField = 'name' | 'shortName' | 'price'

/** One field of one dish, edited where it stands; what is typed outlives a reload of the menu. */
export function useInlineEdit(save: (id: string, change: QuickChange) => unknown) {
  const edited = shallowRef<{ item: MenuItem; field: InlineField } | null>(null)
  const text = ref('')

  function start(item: MenuItem, field: InlineField) {
    // A tap on another field leaves the one that is open, which is to be saved.
    commit()
    text.value = String(item[field] ?? '')
    edited.value = { item, field }
  }

  function cancel() {
    edited.value = null
  }

  function commit() {
    if (!edited.value) return
    const { item, field } = edited.value
    cancel()
    const change = changeOf(item, field, text.value)
    if (change) void save(item.id, change)
  }

  // Whoever goes back with a gesture has left no field, but means what they have typed.
  onScopeDispose(commit)
  onScopeDispose(onSessionReset(cancel))

  return { edited, text, start, cancel, commit }
}

/** Nothing where the field was left as it was, or holds what can't be. */
function changeOf(item: MenuItem, field: InlineField, text: string): QuickChange | null {
  if (field === 'price') {
    const price = parseTypedNumber(text)
    return price === null || price < 0 || price === item.price ? null : { price }
  }
  const typed = text.trim()
  if (typed === (item[field] ?? '')) return null
  if (field === 'shortName') return { shortName: typed }
  return typed ? { name: typed } : null
}
