import { reactive } from 'vue'
import { useRecipe } from '@/station/useRecipe'
import type { PrepRecipe } from '../records'
import type { DayTask } from './dayWork'

const newRecipe = (id: string) => reactive(useRecipe<PrepRecipe>(() => `/prep/tasks/${id}/recipe`))

export type TaskRecipe = ReturnType<typeof newRecipe>

/** The recipes that are open, wherever their rows are: a long list draws only what is in sight. */
export function useTaskRecipes() {
  const recipes = new Map<string, TaskRecipe>()

  /** It is written for the quantity that is planned, so another quantity has another one. */
  return ({ id, quantity, targetQty, unit }: DayTask): TaskRecipe => {
    const key = [id, quantity, targetQty, unit].join()
    const recipe = recipes.get(key) ?? newRecipe(id)
    recipes.set(key, recipe)
    return recipe
  }
}
