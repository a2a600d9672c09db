import { computed, reactive, ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { useLabels } from '@/core/i18n/labels'
import { cameOrFailed } from '@/core/layout/hasCome'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { runsVenue } from '@/core/session/roles'
import type { MenuBoard, MenuBoardItem } from '@/menu/records'
import type { StockProduct } from '@/stock/records'
import { recipePricing } from '../editor/recipeCost'
import type { RecipeOwner } from '../editor/recipeFigures'
import { useRecipeEditor } from '../editor/useRecipeEditor'
import { useIngredientLibrary } from '../library/useIngredientLibrary'
import type { RecipeAccess, RecipeBook } from '../records'
import { dishesWithOwnRecipe } from '../stationDishes'
import { missingRecipes } from './missingRecipes'
import type { RecipeStation } from '../visibleAtStation'

const readDishes = async (query = '') =>
  dishesWithOwnRecipe(await apiCall<MenuBoard>(`/menu/board${query}`))

/** What all tabs of the recipes screen share: whose recipes are shown, and who may change them. */
export function useRecipesPage() {
  const labels = useLabels()
  const auth = useAuthStore()
  const isOwner = auth.venueRole === 'owner'
  const leads = runsVenue(auth.venueRole)
  // Who helps out at the other station still writes the recipes of their own.
  const helpsAtBar = !leads && auth.hasRole('bar') && !auth.hasRole('kitchen')
  const worksAtBar = auth.venueRole === 'bar' || helpsAtBar

  const station = ref<RecipeStation>(worksAtBar ? 'bar' : 'kitchen')
  const access = shallowRef<RecipeAccess>({ kitchenCanEdit: true, barCanEdit: true })
  const rightOf = { kitchen: 'kitchenCanEdit', bar: 'barCanEdit' } as const
  const stationMayEdit = computed(() => access.value[rightOf[station.value]])
  const mayEdit = computed(() => isOwner || stationMayEdit.value)

  const loading = ref(true)
  /** What a failed load left behind is no empty kitchen. */
  const loaded = ref(false)
  const hasAssistant = ref(false)
  const dishes = shallowRef<readonly MenuBoardItem[]>([])
  const book = shallowRef<RecipeBook | null>(null)
  /** Dishes that neither the kitchen nor the bar makes. */
  const withoutStation = shallowRef<ReadonlySet<string>>(new Set())
  const cards = shallowRef<readonly StockProduct[]>()
  const library = useIngredientLibrary({
    station: () => station.value,
    mayEdit: () => mayEdit.value,
    book: () => book.value,
  })

  const nextDishes = dropLateAnswers()
  async function loadDishes() {
    const isNewest = nextDishes()
    const list = await readDishes(`?prepKind=${station.value}`)
    if (isNewest()) dishes.value = list
  }

  async function loadAccess() {
    access.value = await apiCall<RecipeAccess>('/menu/recipe-access')
  }

  async function load() {
    loading.value = true
    library.error = ''
    // What has no recipe yet is told above all recipes.
    const bookCame = cameOrFailed(loadBook())
    try {
      const language = (auth.language || 'pl').toLowerCase()
      await Promise.all([
        library.load(),
        loadDishes(),
        loadAccess(),
        library.loadCatalogue(language),
      ])
      await bookCame
      loaded.value = true
    } catch (error) {
      library.error = errorText(labels, error)
    } finally {
      loading.value = false
    }
    if (!loaded.value) return
    await library.openLinked()
    void probeAssistant()
    void loadPrices()
  }

  const nextBook = dropLateAnswers()
  async function loadBook() {
    const isNewest = nextBook()
    const withoutStationFound = leads && findWithoutStation()
    const reply = await apiCall<RecipeBook>('/menu/recipes/book').catch(() => null)
    if (reply && isNewest()) book.value = reply
    await withoutStationFound
  }

  async function findWithoutStation() {
    const boards = ['', '?prepKind=kitchen', '?prepKind=bar'].map(readDishes)
    const [all = [], ...made] = await Promise.all(boards).catch(() => [])
    const known = new Set(made.flat().map(({ id }) => id))
    withoutStation.value = new Set(all.map(({ id }) => id).filter((id) => !known.has(id)))
  }

  async function probeAssistant() {
    const probe = apiCall<{ available: boolean }>('/menu/recipes/estimate')
    hasAssistant.value = (await probe.catch(() => null))?.available === true
  }

  async function loadPrices() {
    cards.value = await apiCall<StockProduct[]>('/products').catch(() => undefined)
  }

  const costOf = computed(() =>
    cards.value ? recipePricing(cards.value, book.value?.semis ?? []) : undefined,
  )

  const editor = useRecipeEditor({
    ingredients: () => library.ingredients,
    yieldOf({ type, id }) {
      if (type === 'dish') return dishes.value.find((one) => one.id === id)?.recipeYield ?? null
      return library.ingredients.find((one) => one.id === id)?.batchYield ?? null
    },
    changed({ type, id }, recipeYield) {
      if (recipeYield !== undefined) setYield(type, id, recipeYield)
      void loadBook()
    },
  })

  function setYield(type: RecipeOwner['type'], id: string, batchYield: number | null) {
    if (type === 'semi') return library.changeOne(id, { batchYield })
    const recipeYield = batchYield && batchYield > 1 ? batchYield : undefined
    dishes.value = dishes.value.map((one) => (one.id === id ? { ...one, recipeYield } : one))
  }

  /** The dishes of the station, then what it makes ahead. */
  const owners = computed((): RecipeOwner[] => [
    ...dishes.value.map(({ id, name }) => ({ type: 'dish' as const, id, name })),
    ...library.ingredients
      .filter((one) => one.isSemiFinished && library.isHere(one))
      .map(({ id, name }) => ({ type: 'semi' as const, id, name })),
  ])

  /** The owners whose recipe is still to be written, as far as that is known. */
  const missing = computed((): ReadonlySet<string> => {
    if (!book.value) return new Set()
    const dishes = missingRecipes(book.value, () => true).flatMap((group) => group.dishes)
    const written = new Set(
      book.value.semis.flatMap(({ name, lines }) => (lines.length ? name : [])),
    )
    const semis = owners.value.filter(({ type, name }) => type === 'semi' && !written.has(name))
    return new Set([...dishes, ...semis].map(({ id }) => id))
  })

  /** What the station works with stands first. */
  const offeredIngredients = computed(() => {
    const all = library.ingredients
    return [...all.filter(library.isHere), ...all.filter((one) => !library.isHere(one))]
  })

  async function changeStation(next: RecipeStation) {
    const before = station.value
    if (editor.busy || next === before) return
    void editor.open(null)
    station.value = next
    library.error = ''
    try {
      await loadDishes()
    } catch (error) {
      // The dishes that still stand there are those of the station before.
      if (station.value !== next) return
      station.value = before
      library.error = errorText(labels, error)
    }
  }

  const settingAccess = ref(false)
  async function setRecipeAccess(isAllowed: boolean) {
    if (settingAccess.value) return
    settingAccess.value = true
    library.error = ''
    const right = rightOf[station.value]
    try {
      const body = { [right]: isAllowed }
      await apiCall('/menu/recipe-access', { method: 'PATCH', body })
      access.value = { ...access.value, [right]: isAllowed }
    } catch (error) {
      library.error = errorText(labels, error)
    } finally {
      settingAccess.value = false
    }
  }

  /** The assistants have filled in recipes. */
  async function reloadAll() {
    await Promise.all([library.load(), loadDishes()]).catch(() => undefined)
    await loadBook()
  }

  const reloadIngredients = () => loaded.value && library.load().catch(() => undefined)
  onLive('stock.changed', reloadIngredients, { debounce: 400 })
  onLive('reconnected', () => (loaded.value ? reloadAll() : load()))

  return reactive({
    isOwner,
    station,
    changeStation,
    mayEdit,
    stationMayEdit,
    settingAccess,
    setRecipeAccess,
    loading,
    loaded,
    load,
    dishes,
    book,
    loadBook,
    withoutStation,
    hasAssistant,
    costOf,
    library,
    editor,
    owners,
    missing,
    offeredIngredients,
    reloadAll,
  })
}

export type RecipesPageState = ReturnType<typeof useRecipesPage>
