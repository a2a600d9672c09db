import { computed, reactive } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { CategoryPackaging, ItemPackaging, PackagingOption } from '../editor/records'

export type MenuPackaging = ReturnType<typeof useMenuPackaging>

/** What the dishes of the menu are packed in to be taken away. The editor does without it. */
export function useMenuPackaging() {
  const products = useLiveAnswer(() => apiCall<PackagingOption[]>('/products/packaging-options'))
  const lists = useLiveAnswer(async () => {
    const [byCategory, byItem] = await Promise.all([
      apiCall<CategoryPackaging>('/menu/packaging'),
      apiCall<ItemPackaging>('/menu/packaging/items'),
    ])
    return { byCategory, byItem }
  })
  const load = () => Promise.all([products.load(), lists.load()])

  return reactive({
    products: computed(() => products.answer.value ?? []),
    /** Nothing until they were read: a list that nobody has seen must not be replaced. */
    byCategory: computed(() => lists.answer.value?.byCategory),
    byItem: computed(() => lists.answer.value?.byItem),
    load,
    loadLists: lists.load,
    /** Before a list is edited, which is then replaced as a whole: somebody else may have changed it. */
    refresh: () => (products.answer.value ? lists.load() : load()),
  })
}
