import { computed, reactive, ref, shallowRef } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { useLabels } from '@/core/i18n/labels'
import type { Ingredient, IngredientCatalogue, RecipeBook } from '../records'
import { visibleAtStation, type RecipeStation } from '../visibleAtStation'
import { groupIngredients } from './ingredientGroups'
import { useIngredientDeletion } from './useIngredientDeletion'
import { useLevelDictation } from './useLevelDictation'
import { useStockLevels } from './useStockLevels'

/** What the screen around the library knows. */
interface LibraryPlace {
  station: () => RecipeStation
  mayEdit: () => boolean
  /** All recipes, which a new name of an ingredient changes too. */
  book: () => RecipeBook | null
}

export interface IngredientOpening {
  /** Nothing to begin a new one. */
  ingredient?: Ingredient
  /** The new one is made in the venue itself. */
  isSemi?: boolean
  /** What somebody looked for in vain. */
  name?: string
  /** Hears the id of the new one. */
  onCreated?: (id: string) => void
}

/**
 * Everything that the venue's recipes can use. One for the recipes screen, whose tabs all work on
 * it: `ingredients` and `catalogue` are filled by `load` and `loadCatalogue`.
 */
export function useIngredientLibrary({ station, mayEdit, book }: LibraryPlace) {
  const labels = useLabels()
  const route = useRoute()
  const router = useRouter()
  const ingredients = shallowRef<readonly Ingredient[]>([])
  const catalogue = shallowRef<IngredientCatalogue>({
    categories: [],
    items: [],
    categoryDomains: {},
  })
  /** What couldn't be done, for the screen's own alert. */
  const error = ref('')
  const nextAnswer = dropLateAnswers()

  async function load() {
    const isNewest = nextAnswer()
    const list = await apiCall<Ingredient[]>('/ingredients')
    if (isNewest()) ingredients.value = list
  }

  async function loadCatalogue(language: string) {
    const query = new URLSearchParams({ lang: language })
    catalogue.value = await apiCall<IngredientCatalogue>(`/ingredients/catalog?${query}`)
  }

  /** What a list says that was asked for before this change is no longer true. */
  function change(update: (list: readonly Ingredient[]) => Ingredient[]) {
    nextAnswer()()
    ingredients.value = update(ingredients.value)
  }

  function changeOne(id: string, fields: Partial<Ingredient>) {
    change((list) => list.map((one) => (one.id === id ? { ...one, ...fields } : one)))
  }

  const levels = useStockLevels(changeOne)
  const deletion = useIngredientDeletion({
    error,
    ingredients,
    forget: (ids) => change((list) => list.filter(({ id }) => !ids.has(id))),
  })

  const isHere = (ingredient: Ingredient) =>
    visibleAtStation(ingredient, station(), catalogue.value.categoryDomains)

  const groupsOf = (list: readonly Ingredient[]) =>
    groupIngredients(labels, list, catalogue.value.categories)

  const opening = shallowRef<IngredientOpening & { key: number }>()
  let openings = 0

  function open(what: IngredientOpening = {}) {
    opening.value = { ...what, key: ++openings }
  }

  /** An address may name an ingredient; whoever comes back from its stock card finds it open. */
  async function openLinked() {
    const { ing, ...query } = route.query
    if (!ing) return
    await router.replace({ query })
    const ingredient = ingredients.value.find(({ id }) => id === ing)
    if (ingredient) open({ ingredient })
  }

  return reactive({
    ingredients,
    catalogue,
    error,
    load,
    loadCatalogue,
    changeOne,
    add: (ingredient: Ingredient) => change((list) => [...list, ingredient]),
    station: computed(station),
    mayEdit: computed(mayEdit),
    book: computed(book),
    isHere,
    /** By category, of both stations; those that are about to be deleted are gone. */
    groups: computed(() => groupsOf(deletion.kept.value)),
    /** The same for the station that is shown. */
    stationGroups: computed(() => groupsOf(deletion.kept.value.filter(isHere))),
    levels,
    dictation: useLevelDictation(levels),
    deletion,
    opening,
    open,
    openLinked,
  })
}

export type IngredientLibrary = ReturnType<typeof useIngredientLibrary>
