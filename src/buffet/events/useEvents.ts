/*
 * Gathers what the events page reads: events of the chosen scope, event templates, rooms, and how
 * many goods lack a stock card. Events and templates report to one shared failure, while rooms and
 * the card counts are read without it. Lists are empty until their first answer, so the loaded and
 * known flags tell an empty list from one that hasn't come.
 */
import { computed, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { ShoppingList } from '@/stock/shopping/records'
import type { BuffetEvent, BuffetService } from '../menu/records'

type EventScope = 'upcoming' | 'past'

/** By event, how many of its goods have no stock card. */
async function countWithoutCard() {
  const { buy, radar } = await apiCall<ShoppingList>('/shopping', { silentBackground: true })
  const counts: Record<string, number> = {}
  // Goods already ordered are left out. Two rows of one event that need a card give it a 2, and an
  // event with none gets no entry.
  for (const { eventId, needsCard } of [...buy, ...radar]) {
    if (eventId && needsCard) counts[eventId] = (counts[eventId] ?? 0) + 1
  }
  return counts
}

/**
 * The same path also gives services that aren't events, which must not be offered as templates.
 */
async function readTemplates() {
  const services = await apiCall<BuffetService[]>('/buffet/services')
  return services.filter(({ kind }) => kind === 'event')
}

/** The venue's events, with what a new one can begin from and take place in. */
export function useEvents() {
  const failing = useBoardFailure()
  const scope = ref<EventScope>('upcoming')
  // Somebody else may plan events too, or change their menus.
  const planned = { follows: ['buffet.changed'], debounce: 500, failing } as const
  const events = useLiveAnswer((which) => apiCall<BuffetEvent[]>(`/buffet/events?scope=${which}`), {
    ...planned,
    chosen: scope,
  })
  const templates = useLiveAnswer(readTemplates, planned)
  const rooms = useLiveAnswer(() => apiCall<{ id: string; name: string }[]>('/rooms'))
  // Both the list and the menus can change these counts, so either message brings a new reading.
  const withoutCard = useLiveAnswer(countWithoutCard, {
    follows: ['shopping.changed', 'buffet.changed'],
    debounce: 500,
  })

  function noCardOf({ id, recipeCoverage }: BuffetEvent): number {
    // A number told with the event itself wins, even 0; the count from the shopping list only
    // stands in for a missing one.
    const told = recipeCoverage?.noCard
    return typeof told === 'number'
      ? Math.max(0, Math.floor(told))
      : (withoutCard.answer.value?.[id] ?? 0)
  }

  return {
    scope,
    events: computed(() => events.answer.value ?? []),
    loaded: computed(() => !!events.answer.value),
    loading: events.loading,
    templates: computed(() => templates.answer.value ?? []),
    areTemplatesKnown: computed(() => !!templates.answer.value),
    loadTemplates: templates.load,
    /** Nothing while they couldn't be read. */
    rooms: rooms.answer,
    roomsLoading: rooms.loading,
    loadRooms: rooms.load,
    failure: failing.failure,
    refuse: failing.refuse,
    load: events.load,
    loadAll: () => Promise.all([events.load(), templates.load()]),
    noCardOf,
  }
}
