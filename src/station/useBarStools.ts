import { onMounted, ref, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { isOutsideHours } from '@/core/api/errors'
import { useBoardFailure } from '@/core/api/useBoardFailure'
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
  const { failure, refuse, failToLoad, loaded } = useBoardFailure()
  /** Counter and number of the stool at which a party is being seated. */
  const opening = ref('')
  const orderOpen = ref(false)
  const order = shallowRef<{ sessionId: string; label: string }>()

  /** Nobody knows yet whether there are any. */
  const firstLoadRunning = ref(true)
  let isListed = false
  const askInOrder = dropLateAnswers()

  async function load() {
    try {
      const [counters] = await Promise.all([
        apiCall<Omit<BarCounter, 'stools'>[]>('/sessions/bars'),
        loadVenueChannels(),
      ])
      isListed = true
      bars.value = counters.map((counter) => ({ ...counter, stools: [] }))
      await loadStools()
    } catch (error) {
      if (!isOutsideHours(error)) failToLoad(error)
    } finally {
      firstLoadRunning.value = false
    }
  }

  async function loadStools() {
    const mayShow = askInOrder()
    const current = await Promise.all(bars.value.map(withStools))
    if (!mayShow()) return
    bars.value = current
    loaded()
  }

  async function withStools(bar: BarCounter): Promise<BarCounter> {
    try {
      const query = { barId: bar.id }
      const { stools } = await apiCall<{ stools: BarStool[] }>('/sessions/bar', { query })
      return { ...bar, stools }
    } catch {
      return bar // The next change of an order asks again.
    }
  }

  function showOrder(bar: BarCounter, { stoolNo }: BarStool, sessionId: string) {
    order.value = { sessionId, label: stoolLabel(labels, bar.label, stoolNo) }
    orderOpen.value = true
  }

  /** A tap on a stool: its order, for which a free stool is taken first. */
  async function openStool(bar: BarCounter, stool: BarStool) {
    if (stool.status === 'seated' && stool.sessionId) return showOrder(bar, stool, stool.sessionId)
    opening.value = `${bar.id}-${stool.stoolNo}`
    failure.value = ''
    try {
      const body = { barElementId: bar.id, stoolNo: stool.stoolNo }
      const { id } = await apiCall<{ id: string }>('/sessions/open-stool', { method: 'POST', body })
      await loadStools()
      // Meanwhile somebody may have gone on to another stool.
      if (!orderOpen.value) showOrder(bar, stool, id)
    } catch (error) {
      refuse(error)
    } finally {
      opening.value = ''
    }
  }

  onMounted(load)
  onLive(
    ['session.changed', 'order.changed', 'reconnected'],
    // Without an answer at the start there are no bars to ask about yet.
    () => (isListed ? loadStools() : load()),
    { debounce: 250 },
  )

  return { bars, firstLoadRunning, failure, opening, openStool, order, orderOpen, loadStools }
}
