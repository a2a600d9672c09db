import { ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { ApiError, outcomeUnknown } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { sameSession } from '@/core/session/sessionReset'
import type { Ingredient, Recipe, RecipeBook } from '../records'
import { isNewGood, knownUnit, type ProposedDish } from './proposals'
import type { DishProposals } from './useDishProposals'

interface Around {
  /** Reads the recipes and ingredients anew. */
  reload: () => Promise<void>
  book: () => RecipeBook | null
  ingredients: () => readonly Ingredient[]
}

const keyOf = (name: string) => name.trim().toLowerCase()

/** Stores what people have ticked, and never over a recipe that somebody wrote meanwhile. */
export function useProposalSaving(
  { groups, wantedDishes, wantedResale, created }: DishProposals,
  { reload, book, ingredients }: Around,
) {
  /** How many recipes the last save stored, with those of its attempts that broke off. */
  const saved = ref<number>()
  /** How many an attempt stored before it broke off. */
  const partly = ref(0)
  /** The dish whose recipe got no answer: it may be stored. */
  let unanswered: string | undefined
  /** How many goods are sold straight from the store room since the proposals came. */
  const linked = ref<number>()
  const { write } = createRepeatableWrite()

  function leaveOut(ids: ReadonlySet<string>) {
    for (const group of groups.value) {
      group.dishes = group.dishes.filter(({ menuItemId }) => !ids.has(menuItemId))
      group.resale = group.resale.filter(({ menuItemId }) => !ids.has(menuItemId))
    }
  }

  function leaveOutWritten() {
    const items = (book()?.categories ?? []).flatMap((category) => category.items)
    const written = items.filter(({ lines, isResale }) => lines.length || isResale)
    if (written.some(({ id }) => id === unanswered)) partly.value++
    unanswered = undefined
    leaveOut(new Set(written.map(({ id }) => id)))
  }

  async function linkResale() {
    const menuItemIds = wantedResale.value.map(({ menuItemId }) => menuItemId)
    if (!menuItemIds.length) return
    const path = '/menu/recipes/generate/resale/apply'
    const reply = await write<{ linked: unknown[] }>(path, { body: { menuItemIds } })
    linked.value = (linked.value ?? 0) + reply.linked.length
    leaveOut(new Set(menuItemIds))
  }

  /** The ids of all ingredients by name, those among them that the recipes had to bring along. */
  async function createGoods(): Promise<Map<string, string>> {
    const ids = new Map(ingredients().map(({ id, name }) => [keyOf(name), id]))
    const lines = wantedDishes.value.flatMap((dish) => dish.lines).filter(isNewGood)
    for (const name of created.value) {
      if (ids.has(keyOf(name))) continue
      const unit = knownUnit(lines.find((line) => line.name.trim() === name)?.unit ?? 'g')
      const { id } = await write<Ingredient>('/ingredients', { body: { name, unit } })
      ids.set(keyOf(name), id)
    }
    return ids
  }

  /** Whether the recipe was stored: a cook may have been faster. */
  async function store(dish: ProposedDish, ids: ReadonlyMap<string, string>): Promise<boolean> {
    const path = `/menu/items/${dish.menuItemId}/recipe`
    const lines = dish.lines.flatMap(({ ingredientId, name, quantity }) => {
      const id = ingredientId ?? ids.get(keyOf(name))
      return id && quantity ? [{ ingredientId: id, quantity }] : []
    })
    const written = await apiCall<Recipe>(`${path}?withVersion=1`)
    if (written.lines.length) return false
    const body = { lines, editVersion: written.editVersion }
    try {
      await apiCall(path, { method: 'PUT', body })
      return true
    } catch (error) {
      if (error instanceof ApiError && error.message === 'STALE_EDIT') return false
      if (outcomeUnknown(error)) unanswered = dish.menuItemId
      throw error
    }
  }

  async function storeRecipes() {
    const isTheirs = sameSession()
    const ids = await createGoods()
    for (const dish of wantedDishes.value) {
      if (!isTheirs()) return
      if (await store(dish, ids)) partly.value++
      dish.ticked = false
    }
    saved.value = partly.value
    partly.value = 0
  }

  /** What is left afterwards are the dishes that somebody still has to complete. */
  function tidy() {
    for (const group of groups.value) group.dishes = group.dishes.filter(({ ticked }) => ticked)
    groups.value = groups.value.filter(
      ({ dishes, resale, failed, silent }) => dishes.length || resale.length || failed || silent,
    )
  }

  async function save() {
    await reload()
    leaveOutWritten()
    await linkResale()
    await storeRecipes()
    tidy()
  }

  function forget() {
    saved.value = linked.value = unanswered = undefined
    partly.value = 0
  }

  return { saved, partly, linked, save, forget }
}
