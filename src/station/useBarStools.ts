import { onMounted, ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { loadVenueChannels } from '@/core/session/channels'
import { stoolLabel } from '@/floor/barStools'
import type { BarStool } from '@/waiter/records'

export interface BarCounter {
  id: string
  label: string
  stools: BarStool[]
}

/** The stools of every bar, current while the screen is open, and the order of one of them. */
export function useBarStools() {
  const labels = useLabels()
  const bars = shallowRef<BarCounter[]>([])
  const error = ref('')
  /** Counter and number of the stool at which a party is being seated. */
  const opening = ref('')
  const orderOpen = ref(false)
  const order = shallowRef<{ sessionId: string; label: string }>()

  async function load() {
    try {
      const [counters] = await Promise.all([
        apiCall<Omit<BarCounter, 'stools'>[]>('/sessions/bars'),
        loadVenueChannels(),
      ])
      bars.value = counters.map((counter) => ({ ...counter, stools: [] }))
      await loadStools()
    } catch (failure) {
      const closed = failure instanceof Error && failure.message === 'OUTSIDE_HOURS'
      // The closed venue shows itself.
      if (!closed) error.value = errorText(labels, failure)
    }
  }

  async function loadStools() {
    await Promise.all(bars.value.map(loadBar))
  }

  async function loadBar({ id }: BarCounter) {
    const query = { barId: id }
    const reply = await apiCall<{ stools: BarStool[] }>('/sessions/bar', { query }).catch(
      // The next change of an order asks again.
      () => null,
    )
    if (!reply) return
    const { stools } = reply
    bars.value = bars.value.map((bar) => (bar.id === id ? { ...bar, stools } : bar))
  }

  function showOrder(bar: BarCounter, { stoolNo }: BarStool, sessionId: string) {
    order.value = { sessionId, label: stoolLabel(labels, bar.label, stoolNo) }
    orderOpen.value = true
  }

  /** A tap on a stool: its order, for which a free stool is taken first. */
  async function openStool(bar: BarCounter, stool: BarStool) {
    if (stool.status === 'seated' && stool.sessionId) return showOrder(bar, stool, stool.sessionId)
    opening.value = `${bar.id}-${stool.stoolNo}`
    error.value = ''
    try {
      const body = { barElementId: bar.id, stoolNo: stool.stoolNo }
      const { id } = await apiCall<{ id: string }>('/sessions/open-stool', { method: 'POST', body })
      await loadBar(bar)
      showOrder(bar, stool, id)
    } catch (failure) {
      error.value = errorText(labels, failure)
    } finally {
      opening.value = ''
    }
  }

  onMounted(load)
  onLive(['session.changed', 'order.changed', 'reconnected'], loadStools, { debounce: 250 })

  return { bars, error, opening, openStool, order, orderOpen, loadStools }
}
