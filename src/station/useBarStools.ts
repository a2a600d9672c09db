import { reactive, ref, shallowRef } from 'vue'
import { useActs } from '@/components/useActs'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { isOutsideHours } from '@/core/api/errors'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useLabels } from '@/core/i18n/labels'
import { loadVenueChannels } from '@/core/session/channels'
import { stoolLabel } from '@/floor/barStools'
import type { BarStool } from '@/waiter/records'

interface BarCounter {
  id: string
  label: string
  stools: BarStool[]
}

/** The stools of every bar, current while the screen is open, and the order of one of them. */
export function useBarStools() {
  const labels = useLabels()
  /** Nobody builds a bar in the evening: they are read once. */
  let counters: readonly Omit<BarCounter, 'stools'>[] | undefined
  const {
    answer: bars,
    loading,
    failing,
    load,
  } = useLiveAnswer(readBars, { follows: ['session.changed', 'order.changed'], debounce: 250 })
  const { busy, act } = useActs(() => undefined, failing)
  const orderOpen = ref(false)
  const order = shallowRef<{ sessionId: string; label: string }>()

  async function readBars(): Promise<BarCounter[]> {
    try {
      counters ??= (
        await Promise.all([apiCall<BarCounter[]>('/sessions/bars'), loadVenueChannels()])
      )[0]
    } catch (error) {
      if (isOutsideHours(error)) return []
      throw error
    }
    return Promise.all(counters.map(withStools))
  }

  async function withStools({ id, label }: Omit<BarCounter, 'stools'>): Promise<BarCounter> {
    const query = { barId: id }
    const reply = await apiCall<{ stools: BarStool[] }>('/sessions/bar', { query }).catch(
      (error: unknown) => {
        // The next change of an order asks again.
        const before = bars.value?.find((bar) => bar.id === id)
        if (!before) throw error
        return before
      },
    )
    return { id, label, stools: reply.stools }
  }

  function showOrder(bar: BarCounter, { stoolNo }: BarStool, sessionId: string) {
    order.value = { sessionId, label: stoolLabel(labels, bar.label, stoolNo) }
    orderOpen.value = true
  }

  const idOf = (bar: BarCounter, { stoolNo }: BarStool) => `${bar.id}-${stoolNo}`

  /** A tap on a stool: its order, for which a free stool is taken first. */
  function openStool(bar: BarCounter, stool: BarStool) {
    if (stool.status === 'seated' && stool.sessionId) return showOrder(bar, stool, stool.sessionId)
    void act(idOf(bar, stool), async () => {
      const body = { barElementId: bar.id, stoolNo: stool.stoolNo }
      const party = () =>
        bars.value
          ?.find(({ id }) => id === bar.id)
          ?.stools.find(({ stoolNo }) => stoolNo === stool.stoolNo)?.sessionId
      const seating = apiCall<{ id: string }>('/sessions/open-stool', { method: 'POST', body })
      const seated = await changeOrLook(seating, load, () => !!party())
      if (seated) await load()
      const sessionId = seated?.id ?? party()
      // Meanwhile somebody may have gone on to another stool.
      if (sessionId && !orderOpen.value) showOrder(bar, stool, sessionId)
    })
  }

  return reactive({
    bars,
    loading,
    failure: failing.failure,
    /** A party is being seated there. */
    isOpening: (bar: BarCounter, stool: BarStool) => busy.has(idOf(bar, stool)),
    openStool,
    order,
    orderOpen,
    load,
  })
}
