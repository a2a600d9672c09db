import { ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'

/** What goes into a dish, looked up when the cook asks for the first time. */
export function useRecipe<Recipe>(path: () => string) {
  const labels = useLabels()
  const open = ref(false)
  const recipe = shallowRef<Recipe>()
  const failure = ref('')
  let asking = false

  async function toggleRecipe() {
    open.value = !open.value
    if (!open.value || recipe.value || asking) return
    asking = true
    failure.value = ''
    try {
      recipe.value = await apiCall<Recipe>(path())
    } catch (error) {
      failure.value = errorText(labels, error)
    }
    asking = false
  }

  return { open, recipe, failure, toggleRecipe }
}
