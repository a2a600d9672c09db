import { computed, ref, watch } from 'vue'
import { readStored, writeStored } from '@/core/deviceStorage'
import { deviceDay } from '@/core/time/days'
import { isWithin, lengthOf, periodOf, stepPeriod, type Period } from './schedulePeriod'
import type { PeriodLength } from './schedulePeriod'

const storedAs = 'morenta:schedule-mode'

/** The week or month that is shown, around one day of it. */
export function useSchedulePeriod() {
  const length = ref<PeriodLength>(readStored(storedAs) === 'month' ? 'month' : 'week')
  watch(length, (chosen) => writeStored(storedAs, chosen))

  const day = ref(deviceDay())
  /** Nobody has asked for a certain day: the one that the venue calls today comes into view. */
  let followsToday = true

  const period = computed<Period>({
    get: () => periodOf(length.value, day.value),
    set(chosen) {
      length.value = lengthOf(chosen)
      day.value = chosen.from
    },
  })

  function goTo(wanted: string) {
    followsToday = false
    day.value = wanted
  }

  /** After midnight the venue's day is still the one before, and the device's clock may be wrong. */
  function settleOn(today: string) {
    if (followsToday && !isWithin(period.value, today)) day.value = today
    followsToday = false
  }

  return {
    length,
    period,
    goTo,
    settleOn,
    step: (by: 1 | -1) => goTo(stepPeriod(length.value, day.value, by)),
  }
}
