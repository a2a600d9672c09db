import { computed, reactive, ref } from 'vue'
import type { SchedulePerson } from '@/schedule/records'

/**
 * Whether the schedule plans somebody, and what becomes of their shifts if it no longer does. Until
 * anybody here says otherwise, it is as the schedule has it now.
 */
export function useInSchedule(person: () => SchedulePerson | undefined) {
  const chosen = ref<boolean>()
  const releases = ref(true)

  const inSchedule = computed({
    get: () => chosen.value ?? person()?.inSchedule ?? true,
    set: (isPlanned: boolean) => (chosen.value = isPlanned),
  })
  const isChanged = computed(() => {
    const known = person()
    return !!known && inSchedule.value !== known.inSchedule
  })
  const futureShifts = computed(() => person()?.futureShifts ?? 0)
  const asksToRelease = computed(
    () => isChanged.value && !inSchedule.value && futureShifts.value > 0,
  )
  const input = computed(() => ({
    ...(isChanged.value && { inSchedule: inSchedule.value }),
    ...(asksToRelease.value && { releaseShifts: releases.value }),
  }))

  return reactive({ inSchedule, isChanged, futureShifts, asksToRelease, releases, input })
}
