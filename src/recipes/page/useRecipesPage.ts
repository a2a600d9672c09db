/*
 * Reads the dishes, the recipe book, the rights to edit and the ingredients, and derives from them
 * what can be opened, what may be changed and what is still to be written. The chosen station
 * steers it: the dishes are read for it and the right is looked up by it, while the book covers
 * the whole menu. When the editor reports a change, a new yield is shown at once and the book is
 * read again, from which the missing recipes and the costs follow.
 */
import { computed, reactive, ref, toRef, watch } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { joinFailures } from '@/core/api/joinFailures'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import { hasCome } from '@/core/layout/hasCome'
import { useAuthStore } from '@/core/session/auth'
import { runsVenue } from '@/core/session/roles'
import type { MenuBoard } from '@/menu/records'
import type { StockProduct } from '@/stock/records'
import { recipePricing } from '../editor/recipeCost'
import type { RecipeOwner } from '../editor/recipeFigures'
import { useRecipeEditor } from '../editor/useRecipeEditor'
import { useIngredientLibrary } from '../library/useIngredientLibrary'
import type { RecipeAccess, RecipeBook } from '../records'
import { dishesWithOwnRecipe } from '../stationDishes'
import { missingRecipes } from './missingRecipes'
import type { RecipeStation } from '../visibleAtStation'

/**
 * An empty query reads the dishes of the whole menu, not of one station.
 */
const readDishes = async (query = '') =>
  dishesWithOwnRecipe(await apiCall<MenuBoard>(`/menu/board${query}`))

/** What all tabs of the recipes screen share: whose recipes are shown, and who may change them. */
export function useRecipesPage() {
  const auth = useAuthStore()
  const isOwner = auth.venueRole === 'owner'
  const leads = runsVenue(auth.venueRole)
  // Who helps out at the other station still writes the recipes of their own.
  const helpsAtBar = !leads && auth.hasRole('bar') && !auth.hasRole('kitchen')
  // Worked out once, at setup: a role granted later doesn't move the page to another station.
  const worksAtBar = auth.venueRole === 'bar' || helpsAtBar

  const station = ref<RecipeStation>(worksAtBar ? 'bar' : 'kitchen')
  const access = useLiveAnswer(() => apiCall<RecipeAccess>('/menu/recipe-access'))
  const rightOf = { kitchen: 'kitchenCanEdit', bar: 'barCanEdit' } as const
  // Until the rights are known the station counts as allowed; `loaded` stays false for that time.
  const stationMayEdit = computed(() => access.answer.value?.[rightOf[station.value]] ?? true)
  const mayEdit = computed(() => isOwner || stationMayEdit.value)

  /** A station whose dishes can't be read isn't chosen: those of the one before still stand there. */
  const menu = useLiveAnswer((at) => readDishes(`?prepKind=${at}`), { chosen: station })
  const dishes = computed(() => menu.lastAnswer.value ?? [])
  // Only those who run the venue pay for the three extra menu reads. These turn a failure into an
  // empty list, so they can't make the book fail.
  const recipes = useLiveAnswer(async () => {
    const [book, withoutStation] = await Promise.all([
      apiCall<RecipeBook>('/menu/recipes/book'),
      leads ? findWithoutStation() : [],
    ])
    return { book, withoutStation }
  })
  const book = computed(() => recipes.answer.value?.book ?? null)
  // Handed over as functions, so the library reads the present station, right and book at each
  // call and not those of the setup.
  const library = useIngredientLibrary({
    station: () => station.value,
    mayEdit: () => mayEdit.value,
    book: () => book.value,
  })
  // What has no recipe yet is told above all recipes.
  const bookCame = hasCome(new Promise((came) => watch(recipes.loading, came, { once: true })))
  // Dishes and rights must really be there. For the book `bookCame` is enough, so `book` may still
  // be null when this is true.
  const loaded = computed(
    () => library.loaded && !!menu.lastAnswer.value && !!access.answer.value && bookCame.value,
  )
  const { answer: assistant } = useLiveAnswer(() =>
    apiCall<{ available: boolean }>('/menu/recipes/estimate'),
  )
  const { answer: cards } = useLiveAnswer(() => apiCall<StockProduct[]>('/products'))

  /** Dishes that neither the kitchen nor the bar makes. */
  async function findWithoutStation(): Promise<string[]> {
    const boards = ['', '?prepKind=kitchen', '?prepKind=bar'].map(readDishes)
    // If one board fails, the whole search gives nothing. With the kitchen's board missing, all
    // its dishes would pass for dishes that nobody makes. With a, b and c on the menu, a in the
    // kitchen and b at the bar, c is left.
    const [all = [], ...made] = await Promise.all(boards).catch(() => [])
    const known = new Set(made.flat().map(({ id }) => id))
    return all.map(({ id }) => id).filter((id) => !known.has(id))
  }

  // No prices without the stock cards; without the book, the semi-finished products are merely
  // left out.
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
      // Undefined means that the yield wasn't touched, while null is a new value and is passed on.
      if (recipeYield !== undefined) setYield(type, id, recipeYield)
      void recipes.load()
    },
  })

  function setYield(type: RecipeOwner['type'], id: string, batchYield: number | null) {
    if (type === 'semi') return library.changeOne(id, { batchYield })
    // A dish for one portion carries no yield: 20 stays 20, but 1, 0 and null become undefined.
    const recipeYield = batchYield && batchYield > 1 ? batchYield : undefined
    // Puts the new yield into the answer already held, without reading the menu again.
    menu.show(dishes.value.map((one) => (one.id === id ? { ...one, recipeYield } : one)))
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
    // While the book is unknown nothing is called missing; otherwise every semi-finished product
    // would be.
    if (!book.value) return new Set()
    // These are the dishes of the whole book, whereas the semi-finished products below are only
    // those of the chosen station.
    const dishes = missingRecipes(book.value, () => true).flatMap((group) => group.dishes)
    // Compared by name, not by id. A product that is in the book without lines counts as
    // unwritten, like one that isn't there at all.
    const written = new Set(
      book.value.semis.flatMap(({ name, lines }) => (lines.length ? name : [])),
    )
    const semis = owners.value.filter(({ type, name }) => type === 'semi' && !written.has(name))
    return new Set([...dishes, ...semis].map(({ id }) => id))
  })

  /** What the station works with stands first. */
  const offeredIngredients = computed(() => {
    const all = library.ingredients
    // Both halves keep the library's own order.
    return [...all.filter(library.isHere), ...all.filter((one) => !library.isHere(one))]
  })

  function changeStation(next: RecipeStation) {
    // While the editor is busy the station stays, so the open recipe isn't taken away in the
    // middle of its saving.
    if (editor.busy || next === station.value) return
    // The open recipe belongs to the station before, so it is closed first.
    void editor.open(null)
    station.value = next
  }

  const { running: settingAccess, error: accessError, run: attempt } = useTask()
  const setRecipeAccess = (isAllowed: boolean) =>
    attempt(async () => {
      // Held for the whole task: the station may change while the request is under way, and the
      // answer must still go to the right that was sent.
      const right = rightOf[station.value]
      const body = { [right]: isAllowed }
      await changeOrLook(
        apiCall('/menu/recipe-access', { method: 'PATCH', body }),
        access.load,
        () => access.answer.value?.[right] === isAllowed,
      )
      // Spread over the present answer, so the other station's right stays as it was.
      if (access.answer.value) access.show({ ...access.answer.value, ...body })
    })

  /** The portions that the recipes of all dishes make. */
  async function readYields(): Promise<ReadonlyMap<string, number>> {
    // Read anew without a station, because the printed book holds all categories and `dishes` only
    // those of one station.
    const all = await readDishes('?availability=1')
    return new Map(all.map(({ id, recipeYield }) => [id, recipeYield ?? 1]))
  }

  // Each part loads by itself and at the same time; the assistant and the stock cards aren't among
  // them.
  const load = () => Promise.all([library, menu, access, recipes].map((part) => part.load()))

  return reactive({
    isOwner,
    station,
    changeStation,
    mayEdit,
    stationMayEdit,
    settingAccess,
    setRecipeAccess,
    error: joinFailures(toRef(library, 'error'), [
      accessError,
      menu.failure,
      access.failure,
      // Without the book nobody sees which dishes still lack their recipe.
      recipes.failure,
    ]),
    loading: computed(
      () =>
        !loaded.value &&
        (library.loading || menu.loading.value || access.loading.value || !bookCame.value),
    ),
    loaded,
    load,
    dishes,
    book,
    loadBook: recipes.load,
    readYields,
    withoutStation: computed(() => new Set(recipes.answer.value?.withoutStation)),
    hasAssistant: computed(() => assistant.value?.available === true),
    costOf,
    library,
    editor,
    owners,
    missing,
    offeredIngredients,
  })
}

/**
 * Taken from the reactive object, so its refs are already unwrapped: `station` is a plain
 * `RecipeStation` here.
 */
export type RecipesPageState = ReturnType<typeof useRecipesPage>
