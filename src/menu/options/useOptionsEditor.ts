import { computed, reactive, ref, shallowRef, watch, type Ref } from 'vue'
import { useSharedForm } from '@/components/editing/useSharedForm'
import { useTask } from '@/core/api/useTask'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { useMoney } from '@/core/i18n/useMoney'
import { onLive } from '@/core/live/onLive'
import type { Ingredient, RecipeLine } from '@/recipes/records'
import type { OptionGroup } from '../editor/records'
import { groupForm, groupsInput, groupText, type GroupForm } from './optionsForm'

export interface OptionsTarget {
  itemId?: string
  /** Then it is about what is asked with each dish of this category. */
  categoryId?: string
  /** The category's dishes are put together step by step. */
  categoryConfigurable?: boolean
  categoryItemIds?: readonly string[]
}

/** The questions of a dish or a category, from the opening of their editor until they are saved. */
export function useOptionsEditor(target: OptionsTarget, open: Ref<boolean>, onSaved: () => void) {
  const labels = useLabels()
  const { money } = useMoney()
  const { running: saving, error, run: attempt } = useTask()
  const loading = ref(false)
  /** Only questions that were read can be replaced. */
  const loaded = ref(false)
  const stored = shallowRef<readonly OptionGroup[]>([])
  const ingredients = shallowRef<Ingredient[]>([])
  /** The most that a recipe at hand takes of each ingredient. */
  const inRecipe = shallowRef<ReadonlyMap<string, number>>(new Map())
  const configurable = ref(false)
  let opening = 0

  const path = () =>
    target.categoryId ? `/menu/categories/${target.categoryId}` : `/menu/items/${target.itemId}`

  const read = () => apiCall<OptionGroup[]>(`${path()}/options`)
  const isInherited = ({ fromCategoryId }: OptionGroup) => !target.categoryId && !!fromCategoryId

  const { form, conflict, restart, agree } = useSharedForm({
    stored: () => stored.value,
    refresh,
    toForm: (all = []) => ({ groups: all.filter((group) => !isInherited(group)).map(groupForm) }),
    savedAs: (_, groups) => groupsInput(groups as GroupForm[], nameOf),
    labelOf: () => labels.OPT_TITLE,
    formatOf: (_, groups) =>
      (groups as GroupForm[]).map((group) => groupText(group, nameOf, money)).join('\n'),
  })
  const nameOf = (id: string) => ingredients.value.find((one) => one.id === id)?.name ?? ''

  async function refresh() {
    const own = opening
    const questions = await read()
    // Meanwhile the editor may be open for another dish.
    if (own === opening) stored.value = questions
  }

  async function loadRecipes(): Promise<Map<string, number>> {
    const dishes = target.categoryId ? (target.categoryItemIds ?? []) : [target.itemId ?? '']
    const recipes = dishes.map((id) =>
      apiCall<RecipeLine[]>(`/menu/items/${id}/recipe`).catch((): RecipeLine[] => []),
    )
    const most = new Map<string, number>()
    for (const { ingredientId, quantity } of (await Promise.all(recipes)).flat()) {
      most.set(ingredientId, Math.max(quantity, most.get(ingredientId) ?? 0))
    }
    return most
  }

  async function load() {
    const own = ++opening
    error.value = ''
    loaded.value = false
    loading.value = true
    configurable.value = target.categoryConfigurable ?? false
    try {
      const [questions, library, recipes] = await Promise.all([
        read(),
        apiCall<Ingredient[]>('/ingredients'),
        loadRecipes(),
      ])
      if (own !== opening) return
      stored.value = questions
      restart()
      ingredients.value = library
      inRecipe.value = recipes
      loaded.value = true
    } catch (failure) {
      if (own === opening) error.value = errorText(labels, failure)
    } finally {
      if (own === opening) loading.value = false
    }
  }

  watch(open, (isOpen) => isOpen && load(), { immediate: true })
  onLive('reconnected', () => {
    if (open.value && !loaded.value) void load()
  })

  async function save() {
    if (!loaded.value) return
    const own = opening
    await attempt(async () => {
      if (!(await agree()) || own !== opening) return
      const body = { groups: groupsInput(form.value.groups, nameOf) }
      await apiCall(`${path()}/options`, { method: 'PUT', body })
      if (target.categoryId && configurable.value !== (target.categoryConfigurable ?? false)) {
        const change = { configurable: configurable.value }
        await apiCall(path(), { method: 'PATCH', body: change })
      }
      onSaved()
    })
  }

  return reactive({
    form,
    conflict,
    /** Those that a dish has from its category. */
    inherited: computed(() => stored.value.filter(isInherited)),
    ingredients,
    inRecipe,
    configurable,
    loading,
    loaded,
    saving,
    error,
    load,
    save,
  })
}
