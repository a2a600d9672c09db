import { computed, ref } from 'vue'
import { useAuthStore } from '@/core/session/auth'
import { venueClock, venueDateTime, venueDay, venueTimeZone } from '@/core/time/venueTime'

const minute = 60_000
const quarter = 15 * minute

/** The day and the time of day at which the reservation book is open, on the venue's own clock. */
export function useBookMoment() {
  const auth = useAuthStore()
  const zone = computed(() => venueTimeZone(auth.venueTimezone))
  const day = ref('')
  const time = ref('')
  const turnedTo = ref(0)
  /** Day and time as one ISO text; empty while either of them isn't one. */
  const moment = computed(
    () => venueDateTime(day.value, time.value, zone.value, turnedTo.value)?.toISOString() ?? '',
  )

  function turnTo(at: number) {
    turnedTo.value = at
    day.value = venueDay(at, zone.value)
    time.value = venueClock(at, zone.value)
  }

  /** The quarter of an hour that runs. */
  function turnToNow() {
    turnTo(Math.floor(Date.now() / quarter) * quarter)
  }

  function shift(minutes: number) {
    if (moment.value) turnTo(Date.parse(moment.value) + minutes * minute)
  }

  return { zone, day, time, moment, turnToNow, shift }
}
