import { computed, ref, shallowRef, watch } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { onLive } from '@/core/live/onLive'
import { onEachSession } from '@/core/session/onEachSession'
import type { ShoppingList } from '@/stock/shopping/records'
import type { BuffetEvent, BuffetService } from '../menu/records'

type EventScope = 'upcoming' | 'past'

/** The venue's events, with what a new one can begin from and take place in. */
export function useEvents() {
  const { failure, refuse, failToLoad, loaded: answered } = useBoardFailure()
  const scope = ref<EventScope>('upcoming')
  const events = shallowRef<readonly BuffetEvent[]>()
  const loading = ref(false)
  const templates = shallowRef<readonly BuffetService[]>([])
  const areTemplatesKnown = ref(false)
  const rooms = shallowRef<readonly { id: string; name: string }[]>([])
  /** By event, how many of its goods have no stock card. */
  const withoutCard = shallowRef<ReadonlyMap<string, number>>(new Map())
  const eventOrder = dropLateAnswers()
  const listOrder = dropLateAnswers()

  async function countWithoutCard() {
    const isNewest = listOrder()
    try {
      const { buy, radar } = await apiCall<ShoppingList>('/shopping', { silentBackground: true })
      if (!isNewest()) return
      const counts = new Map<string, number>()
      for (const { eventId, needsCard } of [...buy, ...radar]) {
        if (eventId && needsCard) counts.set(eventId, (counts.get(eventId) ?? 0) + 1)
      }
      withoutCard.value = counts
    } catch {
      // The counts of before are better than none.
    }
  }

  async function load() {
    const isNewest = eventOrder()
    loading.value = true
    void countWithoutCard()
    try {
      const answer = await apiCall<BuffetEvent[]>(`/buffet/events?scope=${scope.value}`)
      if (!isNewest()) return
      events.value = answer
      answered()
    } catch (error) {
      if (isNewest()) failToLoad(error)
    } finally {
      if (isNewest()) loading.value = false
    }
  }

  async function loadTemplates() {
    try {
      const services = await apiCall<BuffetService[]>('/buffet/services')
      templates.value = services.filter(({ kind }) => kind === 'event')
      areTemplatesKnown.value = true
    } catch (error) {
      refuse(error)
    }
  }

  async function loadRooms() {
    rooms.value = await apiCall<{ id: string; name: string }[]>('/rooms').catch(() => [])
  }

  const loadAll = () => Promise.all([load(), loadTemplates(), loadRooms()])

  onEachSession(() => {
    events.value = undefined
    templates.value = rooms.value = []
    areTemplatesKnown.value = false
    withoutCard.value = new Map()
    return loadAll()
  })
  watch(scope, () => {
    events.value = undefined
    return load()
  })
  onLive('shopping.changed', countWithoutCard, { debounce: 500 })
  // Somebody else may plan events too, or change their menus.
  onLive(['buffet.changed', 'reconnected'], () => Promise.all([load(), loadTemplates()]), {
    debounce: 500,
  })

  function noCardOf({ id, recipeCoverage }: BuffetEvent): number {
    const told = recipeCoverage?.noCard
    return typeof told === 'number'
      ? Math.max(0, Math.floor(told))
      : (withoutCard.value.get(id) ?? 0)
  }

  return {
    scope,
    events: computed(() => events.value ?? []),
    loaded: computed(() => !!events.value),
    loading,
    templates,
    areTemplatesKnown,
    loadTemplates,
    rooms,
    failure,
    refuse,
    load,
    loadAll,
    noCardOf,
  }
}
