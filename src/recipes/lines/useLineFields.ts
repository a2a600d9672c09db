import { nextTick, useTemplateRef } from 'vue'

interface Field {
  focus: () => void
}

/**
 * Whoever writes a recipe goes on without a tap: from an ingredient to its quantity, and with Enter to
 * the next ingredient. The fields are those that the template calls `ingredientField` and
 * `quantityField`.
 */
export function useLineFields() {
  const ingredient = useTemplateRef<Field>('ingredientField')
  const quantity = useTemplateRef<Field>('quantityField')

  return {
    goToQuantity(chosen: string | null) {
      // The tab key, which chooses too, moves the focus by itself first.
      if (chosen) setTimeout(() => quantity.value?.focus())
    },
    async goToNext() {
      // In the focus, the field would keep the name that it held.
      await nextTick()
      ingredient.value?.focus()
    },
  }
}
