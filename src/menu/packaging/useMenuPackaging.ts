import { reactive, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { sameSession } from '@/core/session/sessionReset'
import type { CategoryPackaging, ItemPackaging, PackagingOption } from '../editor/records'

export type MenuPackaging = ReturnType<typeof useMenuPackaging>

/** What the dishes of the menu are packed in to be taken away. The editor does without it. */
export function useMenuPackaging() {
  const products = shallowRef<readonly PackagingOption[]>([])
  /** Nothing until they were read: a list that nobody has seen must not be replaced. */
  const byCategory = shallowRef<CategoryPackaging>()
  const byItem = shallowRef<ItemPackaging>()
  const newAnswer = dropLateAnswers()

  async function loadLists() {
    const [isSame, isNewest] = [sameSession(), newAnswer()]
    try {
      const [categories, items] = await Promise.all([
        apiCall<CategoryPackaging>('/menu/packaging'),
        apiCall<ItemPackaging>('/menu/packaging/items'),
      ])
      if (!isSame() || !isNewest()) return
      byCategory.value = categories
      byItem.value = items
    } catch {
      // The lists stay as they were.
    }
  }

  async function loadProducts() {
    const isSame = sameSession()
    try {
      const options = await apiCall<PackagingOption[]>('/products/packaging-options')
      if (isSame()) products.value = options
    } catch {
      // The same.
    }
  }

  const load = () => Promise.all([loadProducts(), loadLists()])

  /** Before a list is edited, which is then replaced as a whole: somebody else may have changed it. */
  const refresh = () => (products.value.length ? loadLists() : load())

  function clear() {
    newAnswer()()
    products.value = []
    byCategory.value = byItem.value = undefined
  }

  return reactive({ products, byCategory, byItem, load, loadLists, refresh, clear })
}
