import { computed, ref, shallowRef, watch } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { loadVenueChannels, venueChannels } from '@/core/session/channels'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import { isLowPortions } from '@/menu/portionSeverity'
import type { MenuAvailability } from './records'
import { byScarcity, shownPortions } from './shownPortions'

type StationFilter = 'all' | 'kitchen' | 'bar'

/** One step of the service brings several events at once. */
const settleFor = 350

/** How many portions of each dish the stock still allows, at one station or in the whole venue. */
export function useAvailability() {
  const auth = useAuthStore()
  const { failure, failToLoad, loaded } = useBoardFailure()
  const nextAnswer = dropLateAnswers()
  const dishes = shallowRef<readonly MenuAvailability[]>()
  const loading = ref(false)
  const chosen = ref<StationFilter>('all')

  /** Cooks and bartenders see their own. */
  const station = computed(() => {
    const { venueRole } = auth
    return venueRole === 'kitchen' || venueRole === 'bar' ? venueRole : null
  })
  const filter = computed(() => station.value ?? chosen.value)
  const tracksStock = computed(() => venueChannels.value.stockTrackingEnabled)

  async function load() {
    const isNewest = nextAnswer()
    const isTheirs = sameSession()
    const wanted = filter.value
    const isAsked = () => isTheirs() && wanted === filter.value && isNewest()
    const query = wanted === 'all' ? '' : `?prepKind=${wanted}`
    loading.value = true
    try {
      const list = await apiCall<MenuAvailability[]>(`/menu/availability${query}`)
      if (!isAsked()) return
      dishes.value = list
      loaded()
    } catch (error) {
      if (!isAsked()) return
      failToLoad(error)
    }
    loading.value = false
  }

  /** What was shown says nothing of another station or venue. */
  function begin() {
    dishes.value = undefined
    return load()
  }

  watch(filter, begin)
  onEachSession(() => Promise.all([loadVenueChannels(), begin()]))
  onLive(['order.changed', 'menu.changed', 'stock.changed', 'reconnected'], load, {
    debounce: settleFor,
  })

  const sorted = computed(() => byScarcity(dishes.value ?? [], tracksStock.value))

  return {
    station,
    chosen,
    tracksStock,
    failure,
    loading,
    isLoaded: computed(() => dishes.value !== undefined),
    load,
    dishes: sorted,
    lowDishes: computed(() =>
      sorted.value.filter((dish) => isLowPortions(shownPortions(dish, tracksStock.value))),
    ),
  }
}
