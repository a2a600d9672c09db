import { ref, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { isDay } from '@/core/time/days'
import { isOpen } from './board/staffing'
import type { Publishing } from './publishing/usePublishing'
import type { FreedShifts } from './substitutes/useFreedShifts'
import type { Schedule } from './useSchedule'

/**
 * What other screens and messages lead here for: a day, its publication, or the shifts that an
 * absence freed.
 */
export function useScheduleLinks(schedule: Schedule, publishing: Publishing, freed: FreedShifts) {
  const route = useRoute()
  const router = useRouter()
  const ownPath = route.path
  /** The next page may have such words in its address too, and this one is still leaving. */
  const asked = (word: string) =>
    route.path === ownPath ? (route.query[word]?.toString() ?? '') : ''

  const wantsToPublish = ref(false)
  watch(
    [() => asked('day'), () => asked('publish')],
    ([day, publish]) => {
      if (!day && !publish) return
      if (isDay(day) && !Number.isNaN(Date.parse(day))) schedule.goTo(day)
      if (publish === '1') wantsToPublish.value = true
      // Done once, and not again whenever somebody comes back to this page.
      const { day: _day, publish: _publish, ...query } = route.query
      void router.replace({ query })
    },
    { immediate: true },
  )
  watch(
    () => wantsToPublish.value && !schedule.loading && !!schedule.state,
    (isReady) => {
      if (!isReady) return
      wantsToPublish.value = false
      publishing.asksToPublish = publishing.canPublish
    },
    { flush: 'post' },
  )

  const handled = new Set<string>()
  watch(
    [() => schedule.state, () => asked('absence')],
    ([state, id], [, idBefore]) => {
      if (!id || handled.has(id)) return
      if (idBefore !== undefined && id !== idBefore) void schedule.load()
      const absence = state?.absences.find((one) => one.id === id)
      if (!absence) return
      handled.add(id)
      const shift = absence.freed.find(isOpen)
      if (shift) freed.find(shift)
    },
    { immediate: true },
  )
}
