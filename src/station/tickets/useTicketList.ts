import { computed, ref, shallowRef, type Ref } from 'vue'
import { tableServiceOn, venueChannels } from '@/core/session/channels'
import type { StationTicket } from '../records'
import { sessionGroups, sortTickets, type SortMode } from './sessionGroups'
import { placeHints } from './ticketPlaces'

/** Which tickets the cook looks at, and in which order. */
export function useTicketList(tickets: Readonly<Ref<readonly StationTicket[]>>) {
  const tables = computed(() => tableServiceOn(venueChannels.value))
  const groups = computed(() => sessionGroups(tickets.value))

  const chosenSession = ref<string | null>(null)
  /** None any more as soon as its last ticket is done. */
  const pickedGroup = computed(() =>
    groups.value.find(({ sessionId }) => sessionId === chosenSession.value),
  )
  const pickedSession = computed({
    get: () => pickedGroup.value?.sessionId ?? null,
    set: (sessionId) => (chosenSession.value = sessionId),
  })

  const chosenMode = shallowRef<SortMode>('tables')
  const sortMode = computed({
    get: () => (chosenMode.value === 'tables' && !tables.value ? 'oldest' : chosenMode.value),
    set: (mode) => (chosenMode.value = mode),
  })

  return {
    /** The venue serves tables, not only orders. */
    tables,
    groups,
    hints: computed(() => placeHints(tickets.value)),
    pickedSession,
    pickedGroup,
    sortMode,
    shown: computed(() =>
      sortTickets(pickedGroup.value ? [pickedGroup.value] : groups.value, sortMode.value),
    ),
  }
}
