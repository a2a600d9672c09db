/*
 * Carries out the two deeds on an existing event and keeps the state the page shows for them. Each
 * clears the old failure and note first. When a request fails, the list decides whether the deed
 * took place after all, so a lost answer isn't reported as a failure.
 */
import { ref } from 'vue'
import { useRemoval } from '@/components/editing/useRemoval'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import type { BuffetEvent } from '../menu/records'

interface EventList {
  failure: string
  events: readonly BuffetEvent[]
  load: () => Promise<unknown>
  refuse: (failure: unknown) => void
}

/** Sends an event's plan to the kitchen, or deletes the event. */
export function useEventDeeds(list: EventList) {
  const labels = useLabels()
  const { write } = createRepeatableWrite()
  /** What came of the last thing done with an event. */
  const note = ref('')

  function begin() {
    list.failure = ''
    note.value = ''
  }

  const sending = ref('')
  async function sendPlan({ id }: BuffetEvent) {
    // One plan at a time: while any event's is on its way, a tap on another does nothing.
    if (sending.value) return
    begin()
    sending.value = id
    try {
      await write(`/buffet/plan/${id}/release`)
      // The reload brings the release time that marks the plan as sent.
      await list.load()
    } catch (failure) {
      // Although no answer came, the kitchen may have it.
      if (!list.events.find((event) => event.id === id)?.planReleasedAt) list.refuse(failure)
    } finally {
      sending.value = ''
    }
  }

  const removal = useRemoval(async ({ id }: BuffetEvent) => {
    begin()
    try {
      const { removedRows: n = 0, boughtRows: k = 0 } = await write<{
        removedRows?: number
        boughtRows?: number
      }>(`/buffet/events/${id}`, { method: 'DELETE' })
      note.value =
        n > 0 || k > 0 ? formatPlural(labels.EVENT_DELETED_CNT, { n, k }) : labels.EVENT_DELETED
      // Not awaited, so a failing reload can't turn a finished deletion into an error.
      void list.load()
    } catch (failure) {
      // Still listed means not deleted, and the error goes to the removal question. Otherwise the
      // event is gone, only the counts are unknown.
      if (list.events.some((event) => event.id === id)) throw failure
      note.value = labels.EVENT_DELETED
    }
  })

  return { note, begin, sending, sendPlan, removal }
}
