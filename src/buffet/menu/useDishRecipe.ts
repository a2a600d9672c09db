import { computed, reactive, ref, shallowRef } from 'vue'
import { useTask } from '@/core/api/useTask'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import type { BuffetItem, BuffetRecipeLine } from './records'
import type { BuffetMenu } from './useBuffetMenu'

export type DishRecipe = ReturnType<typeof useDishRecipe>

/** What one guest's portion of a dish takes. It can only be changed once it has been read. */
export function useDishRecipe(menu: BuffetMenu) {
  const labels = useLabels()
  const { running: saving, error, run: attempt } = useTask()
  const { write } = createRepeatableWrite()
  const dish = shallowRef<BuffetItem>()
  const lines = shallowRef<readonly BuffetRecipeLine[]>([])
  const isOpen = ref(false)
  const added = reactive({ ingredientId: null as string | null, quantity: null as number | null })
  let opening = 0

  function clearAdded() {
    added.ingredientId = added.quantity = null
  }

  async function open(wanted: BuffetItem) {
    const own = ++opening
    const { selection } = menu
    // Another dish may have been asked for meanwhile, or another service.
    const isWanted = () => own === opening && menu.selection === selection
    menu.error = error.value = ''
    try {
      const stored = await apiCall<{ lines: BuffetRecipeLine[] }>(
        `/buffet/items/${wanted.id}/recipe`,
      )
      if (!isWanted()) return
      clearAdded()
      dish.value = wanted
      lines.value = stored.lines
      isOpen.value = true
    } catch (failure) {
      if (isWanted()) menu.error = errorText(labels, failure)
    }
  }

  const chosen = computed(() => menu.ingredients.find(({ id }) => id === added.ingredientId))

  /** Once more, an ingredient only gets another quantity. */
  function add() {
    const { quantity } = added
    if (!chosen.value || !quantity) return
    const { id: ingredientId, name, unit, isSemiFinished: isSemi } = chosen.value
    const isThere = lines.value.some((line) => line.ingredientId === ingredientId)
    lines.value = isThere
      ? lines.value.map((line) =>
          line.ingredientId === ingredientId ? { ...line, quantity } : line,
        )
      : [...lines.value, { ingredientId, name, unit, quantity, isSemi }]
    clearAdded()
  }

  function remove(ingredientId: string) {
    lines.value = lines.value.filter((line) => line.ingredientId !== ingredientId)
  }

  async function save() {
    const { id } = dish.value ?? {}
    if (!id) return
    // Whoever has filled in the last line means it.
    add()
    const body = {
      lines: lines.value.map(({ ingredientId, quantity }) => ({ ingredientId, quantity })),
    }
    const path = `/buffet/items/${id}/recipe`
    if (!(await attempt(() => write(path, { method: 'PUT', body })))) return
    isOpen.value = false
    await menu.dishesChanged()
  }

  return reactive({ dish, lines, isOpen, added, chosen, saving, error, open, add, remove, save })
}
