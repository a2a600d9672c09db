/*
 * Finds the categories with dishes that lack a recipe, asks the assistant about the chosen ones
 * and keeps the answers as groups for people to tick and correct. The book and the station's
 * dishes give the gaps, the gaps preset the choice, and `generate` turns the choice into groups.
 * What is wanted is computed from the groups; storing it is left to `useProposalSaving`.
 */
import { computed, ref, shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { sameSession } from '@/core/session/sessionReset'
import type { GeneratedDishes, RecipeBook } from '../records'
import {
  isDishComplete,
  missingByCategory,
  newGoods,
  type CategoryGap,
  type DishProposalGroup,
} from './proposals'

interface GenerationProgress {
  /** So many categories are answered. */
  done: number
  /** The one that is asked for now, counted from 1. */
  at: number
  total: number
  current: string
}

/** Recipes for the dishes that have none, category by category. */
export function useDishProposals(
  book: () => RecipeBook | null,
  stationItemIds: () => readonly string[] | null | undefined,
) {
  const gaps = computed(() => missingByCategory(book(), stationItemIds()))
  const openGaps = computed(() => gaps.value.filter(({ missing }) => missing > 0))
  const chosen = ref<readonly string[]>([])
  // Whenever the gaps are reckoned anew, every open category is chosen again and an earlier choice
  // is dropped.
  watch(gaps, () => (chosen.value = openGaps.value.map(({ id }) => id)), { immediate: true })

  const groups = ref<DishProposalGroup[]>([])
  const progress = shallowRef<GenerationProgress>()
  /** The categories for which the assistant is asked once more. */
  const retrying = ref<readonly string[]>([])

  // Fields missing from the reply become empty lists, 0 or the name already known. A dish with an
  // empty quantity starts unticked. Errors go to the caller: `generate` turns them into a failed
  // group, `retry` passes them on.
  async function ask(categoryId: string, name: string): Promise<DishProposalGroup> {
    const path = '/menu/recipes/generate/dishes'
    const request = { method: 'POST', body: { categoryId } }
    const reply = await apiCall<Partial<GeneratedDishes>>(path, request)
    const { category, dishes = [], resale = [], silent } = reply
    return {
      categoryId,
      category: category || name,
      dishes: dishes.map((dish) => ({ ...dish, ticked: isDishComplete(dish) })),
      resale: resale.map((item) => ({ ...item, ticked: true })),
      failed: false,
      silent: Number(silent) || 0,
    }
  }

  function unanswered({ id, name }: CategoryGap): DishProposalGroup {
    return { categoryId: id, category: name, dishes: [], resale: [], failed: true, silent: 0 }
  }

  /** One category after the other; what fails can be asked for again by itself. */
  async function generate() {
    const isTheirs = sameSession()
    // Fixed before the first request, so a later change of the choice affects neither the run nor
    // its total. The order is that of the menu, not of the ticking.
    const wanted = openGaps.value.filter(({ id }) => chosen.value.includes(id))
    const total = wanted.length
    groups.value = []
    for (const [done, gap] of wanted.entries()) {
      if (!isTheirs()) break
      // For the second of three categories this gives `done` 1, `at` 2 and `total` 3.
      progress.value = { done, at: done + 1, total, current: gap.name }
      groups.value.push(await ask(gap.id, gap.name).catch(() => unanswered(gap)))
    }
    progress.value = undefined
  }

  async function retry(group: DishProposalGroup) {
    const { categoryId, category } = group
    retrying.value = [...retrying.value, categoryId]
    try {
      // Filled in place, so the group keeps its position and the others stay untouched. If asking
      // fails, nothing has been assigned yet.
      Object.assign(group, await ask(categoryId, category))
    } catch (error) {
      group.failed = true
      throw error
    } finally {
      // Takes out only its own category, as others may still be waiting for their answers.
      retrying.value = retrying.value.filter((id) => id !== categoryId)
    }
  }

  /** What would be saved now. */
  const wantedDishes = computed(() =>
    groups.value
      .filter(({ failed }) => !failed)
      .flatMap(({ dishes }) => dishes.filter((dish) => dish.ticked && isDishComplete(dish))),
  )
  const wantedResale = computed(() =>
    groups.value.flatMap(({ resale }) => resale.filter(({ ticked }) => ticked)),
  )

  return {
    gaps,
    openGaps,
    chosen,
    groups,
    progress,
    retrying,
    generate,
    retry,
    wantedDishes,
    wantedResale,
    created: computed(() => newGoods(wantedDishes.value.flatMap(({ lines }) => lines))),
  }
}

export type DishProposals = ReturnType<typeof useDishProposals>
