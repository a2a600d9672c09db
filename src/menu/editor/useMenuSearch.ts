import { computed, ref, shallowRef, type Ref } from 'vue'
import { foldPolishText } from '@/core/i18n/foldPolishText'
import type { MenuCategory, MenuItem } from './records'

/** Which cards of the menu are shown and open; a search opens all that hold what is looked for. */
export function useMenuSearch(categories: Readonly<Ref<readonly MenuCategory[]>>) {
  const search = ref('')
  const query = computed(() => foldPolishText(search.value.trim()))
  const opened = shallowRef<ReadonlySet<string>>(new Set())

  const isFound = ({ name, shortName }: MenuItem) =>
    foldPolishText(`${name} ${shortName ?? ''}`).includes(query.value)

  /** A card that is searched shows some of its dishes, and still stands for the whole category. */
  const found = computed(() => {
    const cards = categories.value.map((category) => ({ category, items: category.items }))
    if (!query.value) return cards
    return cards
      .map(({ category, items }) => ({ category, items: items.filter(isFound) }))
      .filter(({ items }) => items.length)
  })

  const isOpen = (id: string) => !!query.value || opened.value.has(id)

  function toggle(id: string) {
    const next = new Set(opened.value)
    if (!next.delete(id)) next.add(id)
    opened.value = next
  }

  /** Before something is added, which the search would hide; its category stays open. */
  function endSearch(id?: string) {
    if (query.value && id) opened.value = new Set(opened.value).add(id)
    search.value = ''
  }

  /** In all open cards together. */
  const rowCount = computed(() =>
    found.value.reduce(
      (sum, { category, items }) => sum + (isOpen(category.id) ? items.length : 0),
      0,
    ),
  )

  return { search, endSearch, found, isOpen, toggle, rowCount }
}
