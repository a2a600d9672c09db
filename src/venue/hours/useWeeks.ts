import { ref, shallowRef } from 'vue'
import type { OpeningInterval } from './records'
import { flattenWeek, isSameWeek, weekOf, type Week } from './week'

/** The venue's week and its couriers', who keep the venue's hours until somebody says otherwise. */
export function useWeeks() {
  const venueWeek = shallowRef<Week>(weekOf([]))
  const courierWeek = shallowRef<Week>(weekOf([]))
  const courierFollowsVenue = ref(true)

  function setVenueWeek(week: Week) {
    venueWeek.value = week
    if (courierFollowsVenue.value) courierWeek.value = week
  }

  function setCourierWeek(week: Week) {
    courierWeek.value = week
    courierFollowsVenue.value = isSameWeek(week, venueWeek.value)
  }

  function courierAsVenue() {
    setCourierWeek(venueWeek.value)
  }

  function showStoredCourierWeek(weekly: readonly OpeningInterval[]) {
    const stored = weekly.map(({ dayOfWeek, opensAt, closesAt }) => ({
      dayOfWeek,
      opensAt: opensAt.slice(0, 5),
      closesAt: closesAt.slice(0, 5),
    }))
    if (stored.length) setCourierWeek(weekOf(stored))
    else courierAsVenue()
  }

  /** A week without any hours can't be stored: it means those of the venue. */
  function showWhatCouriersHave() {
    if (!flattenWeek(courierWeek.value).length) courierAsVenue()
  }

  return {
    venueWeek,
    courierWeek,
    courierFollowsVenue,
    setVenueWeek,
    setCourierWeek,
    courierAsVenue,
    showStoredCourierWeek,
    showWhatCouriersHave,
  }
}
