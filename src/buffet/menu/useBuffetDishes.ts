/*
 * Loads the dishes of the current selection and keeps them together with the id they belong to, so
 * a changed selection shows an empty list at once.
 */
import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import type { BuffetItem } from './records'

/** The dishes of what is open. An answer for what no longer is counts for nothing. */
export function useBuffetDishes(selection: Ref<string>, onFailure: (failure: unknown) => void) {
  const answer = shallowRef<{ of: string; dishes: readonly BuffetItem[] }>({ of: '', dishes: [] })
  const isLoading = ref(false)
  const isLoaded = computed(() => answer.value.of === selection.value)
  const dishes = computed(() => (isLoaded.value ? answer.value.dishes : []))
  const beginLoad = dropLateAnswers()

  async function loadDishes() {
    const of = selection.value
    const isNewest = beginLoad()
    isLoading.value = true
    try {
      const found = of
        ? await apiCall<BuffetItem[]>(`/buffet/items?serviceId=${encodeURIComponent(of)}`)
        : []
      // Both checks are needed: after going away and back the id matches again, but an older
      // request for it may still be on its way.
      if (of === selection.value && isNewest()) answer.value = { of, dishes: found }
    } catch (failure) {
      if (of === selection.value) onFailure(failure)
    } finally {
      if (of === selection.value) isLoading.value = false
    }
  }
  // This runs on changes only, so the first load is up to the caller.
  watch(selection, loadDishes)

  return { dishes, isLoading, isLoaded, loadDishes }
}
