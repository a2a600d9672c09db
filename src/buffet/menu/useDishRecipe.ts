/*
 * Holds the state of a dialog that edits one dish's recipe as a map from ingredient id to
 * quantity. Opening reads the recipe from the server and restarts the shared form from it; adding
 * and removing change only local state, which is joined with names and units for display. Saving
 * sends the whole list, closes the dialog and has the menu reload what depends on the dish. A
 * successful opening has to come first, because the path for saving is built from the dish it
 * sets.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { useSharedForm } from '@/components/editing/useSharedForm'
import { useTask } from '@/core/api/useTask'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { formatQuantity } from '@/core/i18n/numbers'
import { baseUnitLabel } from '@/stock/unitLabels'
import type { BuffetItem, BuffetRecipeLine } from './records'
import type { BuffetMenu } from './useBuffetMenu'

/** By ingredient. Whoever changes another one than a colleague takes nothing back. */
type Quantities = Record<string, number | undefined>

export type DishRecipe = ReturnType<typeof useDishRecipe>

/** What one guest's portion of a dish takes. It can only be changed once it has been read. */
export function useDishRecipe(menu: BuffetMenu) {
  const labels = useLabels()
  const { running: saving, error, run: attempt } = useTask()
  const { write } = createRepeatableWrite()
  const dish = shallowRef<BuffetItem>()
  const stored = shallowRef<readonly BuffetRecipeLine[]>([])
  const isOpen = ref(false)
  const added = reactive({ ingredientId: null as string | null, quantity: null as number | null })
  let opening = 0

  function clearAdded() {
    added.ingredientId = added.quantity = null
  }

  const path = (id = '') => `/buffet/items/${id}/recipe`
  const read = async (id?: string) => (await apiCall<{ lines: BuffetRecipeLine[] }>(path(id))).lines

  const { form, conflict, restart, agree } = useSharedForm({
    stored: () => stored.value,
    refresh,
    toForm: (all = []): Quantities =>
      Object.fromEntries(all.map(({ ingredientId, quantity }) => [ingredientId, quantity])),
    labelOf: (id) => lineOf(id)?.name ?? id,
    formatOf: (id, quantity) =>
      typeof quantity === 'number'
        ? formatQuantity(quantity, baseUnitLabel(labels, lineOf(id)?.unit))
        : undefined,
  })

  async function refresh() {
    const about = dish.value
    const now = await read(about?.id)
    // The answer is dropped if another dish was opened while it was on its way, since the stored
    // lines must belong to the dish shown.
    if (about === dish.value) stored.value = now
  }

  /** What is known of an ingredient in this recipe. */
  function lineOf(id: string): Omit<BuffetRecipeLine, 'quantity'> | undefined {
    const line = stored.value.find(({ ingredientId }) => ingredientId === id)
    const ingredient = menu.ingredients.find((one) => one.id === id)
    // A line of the stored recipe goes first. The menu's ingredient serves for one that was just
    // added, and an id known to neither gives undefined.
    if (line || !ingredient) return line
    const { name, unit, isSemiFinished: isSemi } = ingredient
    return { ingredientId: id, name, unit, isSemi }
  }
  const lines = computed(() =>
    Object.entries(form.value).flatMap(([id, quantity]): BuffetRecipeLine[] => {
      // An id without a known line, or without a quantity, is left out here, and therefore also
      // out of what is saved.
      const line = lineOf(id)
      return line && quantity !== undefined ? [{ ...line, quantity }] : []
    }),
  )

  async function open(wanted: BuffetItem) {
    // Each call takes the next number. Of two quick calls, 1 and 2, only the second still equals
    // the counter when the answers arrive, whichever comes first.
    const own = ++opening
    const { selection } = menu
    // Another dish may have been asked for meanwhile, or another service.
    const isWanted = () => own === opening && menu.selection === selection
    menu.error = error.value = ''
    try {
      const now = await read(wanted.id)
      if (!isWanted()) return
      clearAdded()
      dish.value = wanted
      stored.value = now
      // Has to follow the new stored lines, because they are what the shared form is given to
      // start from.
      restart()
      isOpen.value = true
    } catch (failure) {
      if (isWanted()) menu.error = errorText(labels, failure)
    }
  }

  const chosen = computed(() => menu.ingredients.find(({ id }) => id === added.ingredientId))

  /** Once more, an ingredient only gets another quantity. */
  function add() {
    const { quantity } = added
    // An empty or zero quantity adds nothing, so saving with an untouched last line does no harm
    // to the form.
    if (!chosen.value || !quantity) return
    form.value[chosen.value.id] = quantity
    clearAdded()
  }

  function remove(ingredientId: string) {
    delete form.value[ingredientId]
  }

  async function save() {
    // Whoever has filled in the last line means it.
    add()
    await attempt(async () => {
      // Without agreement nothing is written and the dialog stays open.
      if (!(await agree())) return
      // Read only after the agreement, so that it holds whatever the form has become by then.
      const sent = lines.value.map(({ ingredientId, quantity }) => ({ ingredientId, quantity }))
      await write(path(dish.value?.id), { method: 'PUT', body: { lines: sent } })
      isOpen.value = false
      // Not awaited: the attempt ends with the write, while the menu reloads by itself.
      void menu.dishesChanged()
    })
  }

  return reactive({
    dish,
    lines,
    conflict,
    isOpen,
    added,
    chosen,
    saving,
    error,
    open,
    add,
    remove,
    save,
  })
}
