import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { ApiError, isNoAnswer } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { onLive } from '@/core/live/onLive'
import type { Ingredient } from '@/recipes/records'
import type { StockProduct } from '@/stock/records'
import type { ShoppingList } from '@/stock/shopping/records'
import type { Station } from '@/station/records'
import type { BuffetDish, BuffetService } from './records'
import { newIngredientsText } from './newIngredientsText'
import { useBuffetDishes } from './useBuffetDishes'
import { useBuffetServices } from './useBuffetServices'

export type BuffetMenu = ReturnType<typeof useBuffetMenu>

/** So many guests are reckoned with where nobody has said a number. */
const usualCovers = 20

/** What the house puts on its buffets, or what one event gets. */
export function useBuffetMenu(eventId: string, templateId: string) {
  const labels = useLabels()
  const error = ref('')
  const fail = (failure: unknown) => (error.value = errorText(labels, failure))
  const { write } = createRepeatableWrite()

  const store = useBuffetServices(eventId, templateId)
  const { event, selected, selection } = store
  const { dishes, isLoading, isLoaded, loadDishes } = useBuffetDishes(selection, fail)

  const ingredients = shallowRef<readonly Ingredient[]>([])
  const stations = shallowRef<readonly Pick<Station, 'id' | 'name' | 'kind'>[]>([])
  const products = shallowRef<readonly StockProduct[]>([])
  const areProductsKnown = ref(false)
  /** The ingredients that purchase orders can include; null where nobody can tell. */
  const cardIngredientIds = computed(() => {
    if (!areProductsKnown.value) return null
    const feeding = products.value.filter(
      ({ isActive, ingredientPerUnit }) => isActive !== false && (ingredientPerUnit ?? 0) > 0,
    )
    return [...new Set(feeding.flatMap(({ ingredientId }) => ingredientId ?? []))]
  })
  const loading = ref(false)
  /** Nothing is changed before all has been read. */
  const loaded = ref(false)

  async function load() {
    loading.value = true
    error.value = ''
    const before = selection.value
    void countUnstocked()
    try {
      const [, ...lists] = await Promise.all([
        store.loadServices(),
        apiCall<Ingredient[]>('/ingredients'),
        apiCall<typeof stations.value>('/buffet/stations'),
        // Not every venue keeps stock. Silence says nothing about it.
        apiCall<StockProduct[]>('/products').catch((failure: unknown) => {
          if (isNoAnswer(failure)) throw failure
          return null
        }),
      ])
      ;[ingredients.value, stations.value] = lists
      products.value = lists[2] ?? []
      areProductsKnown.value = lists[2] !== null
      loaded.value = true
      void countShopping()
      // Another selection has asked for its dishes by itself.
      if (selection.value === before) await loadDishes()
    } catch (failure) {
      fail(failure)
    } finally {
      loading.value = false
    }
  }

  function retryDishes() {
    error.value = ''
    return loadDishes()
  }

  const covers = computed(
    () => (eventId ? event.value?.guests : selected.value?.baselineCovers) || usualCovers,
  )
  const isPlated = computed(
    () => (eventId ? event.value?.style : selected.value?.style) === 'plated',
  )

  /** Of the restaurant's card; only plated services need them. */
  const cardDishes = shallowRef<readonly BuffetDish[]>()
  async function loadCardDishes() {
    cardDishes.value ??= await apiCall<BuffetDish[]>('/buffet/dishes')
  }
  watch(isPlated, (areNeeded) => areNeeded && loadCardDishes().catch(fail))

  /** Ingredients of the buffet that nobody can buy. */
  const unstocked = ref(0)
  async function countUnstocked() {
    const answer = await apiCall<{ buffet: number }>('/ingredients/bulk/unstocked').catch(
      () => null,
    )
    unstocked.value = answer?.buffet ?? 0
  }

  const withoutCard = ref(0)
  async function countShopping() {
    if (!eventId) return
    const list = await apiCall<ShoppingList>('/shopping', { silentBackground: true }).catch(
      () => null,
    )
    if (!list) return
    const entries = [...list.buy, ...list.radar]
    withoutCard.value = entries.filter((one) => one.needsCard && one.eventId === eventId).length
  }
  onLive('shopping.changed', countShopping)
  // Somebody else may plan here too. What is being typed stands in dialogs, which keep it.
  onLive(['buffet.changed', 'reconnected'], () => (loaded.value ? reload() : load()), {
    debounce: 500,
  })

  /** What was done last; it stays until it is closed. */
  const notice = ref('')
  const newIngredients = ref('')
  function tellNewIngredients(created: readonly { name: string }[] | undefined) {
    newIngredients.value = newIngredientsText(labels, created ?? [])
    void countUnstocked()
  }

  async function reloadServices() {
    try {
      await store.loadServices()
      void countShopping()
    } catch (failure) {
      fail(failure)
    }
  }

  /** After every write: the dishes, then what is counted of them. */
  async function reload() {
    await loadDishes()
    await reloadServices()
  }

  /** An event's goods stand on the shopping list by its dishes. */
  async function dishesChanged() {
    await reload()
    if (!eventId) return
    try {
      await apiCall(`/buffet/events/${eventId}/shopping`, { method: 'POST', body: {} })
      notice.value = labels.EVENT_SHOPPING_RECOMPUTED
    } catch (failure) {
      // That a dish has no recipe yet, the page says already.
      if (failure instanceof ApiError && failure.message === 'EVENT_RECIPES_MISSING') return
      error.value = `${labels.EVENT_SHOPPING}: ${errorText(labels, failure)}`
    }
  }

  /** The dishes whose recipes the assistant can propose. */
  const dishesToPropose = computed(() =>
    isPlated.value
      ? []
      : dishes.value
          .filter((dish) => dish.active && !dish.menuItemRefId && !dish.productId)
          .filter(({ recipeLines }) => !(recipeLines > 0))
          .map(({ id, name }) => ({ id, name })),
  )

  /** It may have brought ingredients along, and the server has counted an event's goods anew. */
  async function recipesProposed() {
    void countUnstocked()
    ingredients.value = await apiCall<Ingredient[]>('/ingredients').catch(() => ingredients.value)
    await reload()
    const { total = 0, with: ready = 0 } = event.value?.recipeCoverage ?? {}
    if (eventId && ready >= total) notice.value = labels.EVENT_SHOPPING_RECOMPUTED
  }

  const isSeeding = ref(false)
  /** It is offered where there is nothing: otherwise it was done, though no answer came. */
  async function seed(action: () => Promise<unknown>, isDone: () => boolean) {
    if (isSeeding.value) return
    isSeeding.value = true
    error.value = ''
    try {
      await changeOrLook(action(), store.loadServices, isDone)
    } catch (failure) {
      fail(failure)
    } finally {
      isSeeding.value = false
    }
  }

  const addUsualServices = () =>
    seed(
      async () => store.showServices(await write<BuffetService[]>('/buffet/services/seed')),
      () => store.inGroup.value.length > 0,
    )

  const addCelebrations = () =>
    seed(
      async () => {
        const { added, recipeLines, createdIngredients } = await write<{
          added: number
          recipeLines: number
          createdIngredients?: { name: string }[]
        }>('/buffet/event-templates/seed')
        notice.value = formatPlural(labels.EVENT_SEED_DONE_CNT, { n: added, r: recipeLines })
        tellNewIngredients(createdIngredients)
        await reload()
      },
      () => store.inGroup.value.length > 0,
    )

  return reactive({
    ...store,
    eventId,
    dishes,
    dishesLoading: isLoading,
    dishesLoaded: isLoaded,
    retryDishes,
    ingredients,
    stations,
    products,
    cardIngredientIds,
    cardDishes,
    loadCardDishes,
    dishesToPropose,
    recipesProposed,
    loading,
    loaded,
    load,
    error,
    covers,
    isPlated,
    unstocked,
    withoutCard,
    notice,
    newIngredients,
    tellNewIngredients,
    reload,
    reloadServices,
    dishesChanged,
    isSeeding,
    addUsualServices,
    addCelebrations,
  })
}
