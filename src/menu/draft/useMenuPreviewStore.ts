/*
 * Keeps an unsaved menu in memory and lets the editor change it like a stored one. A sample or an
 * import first sets the stations and the currency, then both go through the same step, which has
 * the card built with fresh ids and turns the draft on. Edits replace the list of categories and
 * whatever in it has changed. What useMenuCommit returns is offered along with them, and it is
 * handed the function that ends the draft.
 */
import { defineStore } from 'pinia'
import { ref, shallowRef } from 'vue'
import { onSessionReset } from '@/core/session/sessionReset'
import { sampleMenuCountries, type SampleKey, type SampleMenu } from '../samples/sampleCountries'
import { draftCard, newCategory, newItem } from './draftCard'
import { useMenuCommit } from './menuCommit'
import type {
  ImportedMenu,
  MenuPreviewCategory,
  MenuPreviewItem,
  MenuPreviewStation,
} from './records'

/** They stand in for the venue's own, which a sample knows nothing of. */
const sampleStationIds = { kitchen: '__sample_kitchen', bar: '__sample_bar' }

/**
 * A whole menu that nobody has stored yet: a sample to look at, or the venue's own, read off photos.
 * It outlives the editor's page, but neither its person nor their venue.
 */
export const useMenuPreviewStore = defineStore('menuPreview', () => {
  const active = ref(false)
  const source = ref<'sample' | 'import'>('sample')
  // Shallow: a change inside the array goes unnoticed, so edits must put a new array here.
  const categories = shallowRef<readonly MenuPreviewCategory[]>([])
  const stations = shallowRef<readonly MenuPreviewStation[]>([])
  /** Of the last sample. */
  const country = ref<SampleKey>('us')
  const currencySymbol = ref('$')
  // startNew stays inside the store; the rest of what comes back is exposed below.
  const { startNew, ...saving } = useMenuCommit(clear)

  let lastId = 0
  // Both kinds share one counter: a category may be preview-c-1 and its first dish preview-i-2.
  const newId = (kind: 'c' | 'i') => `preview-${kind}-${++lastId}`

  function show(from: typeof source.value, menu: ImportedMenu) {
    startNew()
    // Ids may start over because the old categories are replaced as a whole.
    lastId = 0
    source.value = from
    categories.value = draftCard(menu, newId)
    active.value = true
  }

  /** Shows a country's sample. What was changed in the one before is gone. */
  function generate(key: SampleKey, sample: SampleMenu, kitchenName: string, barName: string) {
    const { kitchen, bar } = sampleStationIds
    country.value = key
    currencySymbol.value = sampleMenuCountries[key].symbol
    stations.value = [
      { id: kitchen, name: kitchenName, kind: 'kitchen', isActive: true },
      { id: bar, name: barName, kind: 'bar', isActive: true },
    ]
    // A dish marked 'bar' gets '__sample_bar', the id of a station listed just above.
    const withStations = sample.categories.map(({ name, items }) => ({
      name,
      items: items.map((item) => ({ ...item, prepStationId: sampleStationIds[item.station] })),
    }))
    show('sample', { categories: withStations })
  }

  function loadImported(
    menu: ImportedMenu,
    venueStations: readonly MenuPreviewStation[],
    symbol: string,
  ) {
    stations.value = venueStations
    currencySymbol.value = symbol
    show('import', menu)
  }

  function clear() {
    startNew()
    active.value = false
    categories.value = []
  }
  onSessionReset(clear)

  function changeCategory(id: string, change: Partial<MenuPreviewCategory>) {
    categories.value = categories.value.map((category) =>
      category.id === id ? { ...category, ...change } : category,
    )
  }

  function addCategory(name: string, vatCode: string | null = null) {
    const sortOrder = categories.value.length
    const category = { ...newCategory, id: newId('c'), name, vatCode, sortOrder, items: [] }
    categories.value = [...categories.value, category]
  }

  function updateCategory(id: string, name: string, vatCode?: string) {
    // Without a VAT code, or with an empty one, the category keeps the code it has.
    changeCategory(id, { name, ...(vatCode && { vatCode }) })
  }

  function deleteCategory(id: string) {
    categories.value = categories.value.filter((category) => category.id !== id)
  }

  const itemsOf = (categoryId: string) =>
    categories.value.find(({ id }) => id === categoryId)?.items ?? []

  function addItem(item: Partial<MenuPreviewItem>): MenuPreviewItem {
    // The id comes last, so one that is passed in can't win over the new one.
    const added = { ...newItem, ...item, id: newId('i') }
    changeCategory(added.categoryId, { items: [...itemsOf(added.categoryId), added] })
    return added
  }

  /** A dish that changes its category goes to the end of the new one. */
  function updateItem(id: string, change: Partial<MenuPreviewItem>): MenuPreviewItem {
    const category = categories.value.find(({ items }) => items.some((item) => item.id === id))
    const before = category?.items.find((item) => item.id === id)
    // Later parts win: defaults, then the dish as it was, then the change.
    const changed = { ...newItem, ...before, ...change, id }
    if (changed.categoryId === category?.id) {
      const items = category.items.map((item) => (item === before ? changed : item))
      changeCategory(category.id, { items })
    } else if (before) {
      // Removal comes first: the dish keeps its id, so removing it afterwards would take it out of
      // the new category too.
      deleteItem(id)
      changeCategory(changed.categoryId, { items: [...itemsOf(changed.categoryId), changed] })
    }
    return changed
  }

  function deleteItem(id: string) {
    categories.value = categories.value.map((category) => {
      const items = category.items.filter((item) => item.id !== id)
      // Categories without the dish stay the same objects.
      return items.length === category.items.length ? category : { ...category, items }
    })
  }

  return {
    active,
    source,
    categories,
    stations,
    country,
    currencySymbol,
    ...saving,
    generate,
    loadImported,
    clear,
    addCategory,
    updateCategory,
    deleteCategory,
    addItem,
    updateItem,
    deleteItem,
  }
})
