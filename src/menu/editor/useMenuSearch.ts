import { computed, ref, shallowRef, type Ref } from 'vue'
import { foldPolishText } from '@/core/i18n/foldPolishText'
import type { MenuCategory } from '../editorRecords'

/** Which cards of the menu are shown and open; a search opens all that hold what is looked for. */
export function useMenuSearch(categories: Readonly<Ref<readonly MenuCategory[]>>) {
  const search = ref('')
  const query = computed(() => foldPolishText(search.value.trim()))
  const opened = shallowRef<ReadonlySet<string>>(new Set())

  const found = computed(() => {
    if (!query.value) return categories.value
    return categories.value.flatMap((category) => {
      const items = category.items.filter(({ name, shortName }) =>
        foldPolishText(`${name} ${shortName ?? ''}`).includes(query.value),
      )
      if (items.length === category.items.length) return items.length ? category : []
      return items.length ? { ...category, items } : []
    })
  })

  const isOpen = (id: string) => !!query.value || opened.value.has(id)

  function toggle(id: string) {
    const next = new Set(opened.value)
    if (!next.delete(id)) next.add(id)
    opened.value = next
  }

  /** In all open cards together. */
  const rowCount = computed(() =>
    found.value.reduce((sum, { id, items }) => sum + (isOpen(id) ? items.length : 0), 0),
  )

  return { search, found, isOpen, toggle, rowCount }
}
