import { ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { useTask } from '@/core/api/useTask'

/** What goes into a dish, looked up when the cook asks for the first time. */
export function useRecipe<Recipe>(path: () => string) {
  const open = ref(false)
  const recipe = shallowRef<Recipe>()
  const { error: failure, run } = useTask()

  async function toggleRecipe() {
    open.value = !open.value
    if (!open.value || recipe.value) return
    await run(async () => {
      recipe.value = await apiCall<Recipe>(path())
    })
  }

  return { open, recipe, failure, toggleRecipe }
}
