import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { apiCall } from '@/core/api/client'
import { joinFailures } from '@/core/api/joinFailures'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import type { Ingredient, IngredientCatalogue, RecipeBook } from '../records'
import { visibleAtStation, type RecipeStation } from '../visibleAtStation'
import { groupIngredients } from './ingredientGroups'
import { useIngredientDeletion } from './useIngredientDeletion'
import { useLevelDictation } from './useLevelDictation'
import { useStockLevels } from './useStockLevels'

const emptyCatalogue: IngredientCatalogue = { categories: [], items: [], categoryDomains: {} }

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
 * Everything that the venue's recipes can use. One for the recipes screen, whose tabs all work on it.
 */
export function useIngredientLibrary({ station, mayEdit, book }: LibraryPlace) {
  const labels = useLabels()
  const route = useRoute()
  const router = useRouter()
  const stored = useLiveAnswer(() => apiCall<readonly Ingredient[]>('/ingredients'), {
    follows: ['stock.changed'],
    debounce: 400,
  })
  const ingredients = computed(() => stored.answer.value ?? [])
  const lang = (useAuthStore().language || 'pl').toLowerCase()
  const offered = useLiveAnswer(() =>
    apiCall<IngredientCatalogue>('/ingredients/catalog', { query: { lang } }),
  )
  const catalogue = computed(() => offered.answer.value ?? emptyCatalogue)
  const loaded = computed(() => !!stored.answer.value && !!offered.answer.value)
  /** What couldn't be done or read, for the screen's own alert. */
  const error = joinFailures(ref(''), [stored.failure, offered.failure])

  const change = (update: (list: readonly Ingredient[]) => readonly Ingredient[]) =>
    stored.show(update(ingredients.value))

  function changeOne(id: string, fields: Partial<Ingredient>) {
    change((list) => list.map((one) => (one.id === id ? { ...one, ...fields } : one)))
  }

  const levels = useStockLevels(
    changeOne,
    (id) => ingredients.value.find((one) => one.id === id)?.name ?? '',
  )
  const deletion = useIngredientDeletion({
    error,
    ingredients,
    forget: (ids) => change((list) => list.filter(({ id }) => !ids.has(id))),
    load: stored.load,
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
  watch(loaded, openLinked, { once: true })

  return reactive({
    ingredients,
    catalogue,
    error,
    loaded,
    loading: computed(() => stored.loading.value || offered.loading.value),
    load: () => Promise.all([stored.load(), offered.load()]),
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
  })
}

export type IngredientLibrary = ReturnType<typeof useIngredientLibrary>
