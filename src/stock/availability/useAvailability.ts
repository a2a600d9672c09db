import { computed, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useAuthStore } from '@/core/session/auth'
import { loadVenueChannels, venueChannels } from '@/core/session/channels'
import { isLowPortions } from '@/menu/portionSeverity'
import type { MenuAvailability } from './records'
import { byScarcity, shownPortions } from './shownPortions'

type StationFilter = 'all' | 'kitchen' | 'bar'

/** One step of the service brings several events at once. */
const settleFor = 350

/** How many portions of each dish the stock still allows, at one station or in the whole venue. */
export function useAvailability() {
  const auth = useAuthStore()
  const chosen = ref<StationFilter>('all')

  /** Cooks and bartenders see their own. */
  const station = computed(() => {
    const { venueRole } = auth
    return venueRole === 'kitchen' || venueRole === 'bar' ? venueRole : null
  })
  const tracksStock = computed(() => venueChannels.value.stockTrackingEnabled)
  void loadVenueChannels()

  const {
    answer: dishes,
    loading,
    failure,
    load,
  } = useLiveAnswer(
    (wanted) => {
      const prepKind = station.value ?? (wanted === 'all' ? undefined : wanted)
      return apiCall<readonly MenuAvailability[]>('/menu/availability', { query: { prepKind } })
    },
    {
      chosen,
      follows: ['order.changed', 'menu.changed', 'stock.changed'],
      debounce: settleFor,
    },
  )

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
