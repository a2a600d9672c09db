import { useAuthStore } from '../session/auth'
import { workingDay } from '../time/parseVenueTime'
import { venueTimeZone } from '../time/venueTime'
import { liveChannel, liveConnected } from './channel'

const lookEvery = 60_000
/** A device's clock may be ahead, and the server has to be in the new day already (ms). */
const clocksDiffer = 15 * 60_000

/**
 * A tablet that stands open all night goes on showing yesterday as today: that a new day has begun is
 * no change which anybody makes, so no event tells of it. Everything is asked for anew then, as after a
 * lost connection.
 */
export function followNewDay() {
  const auth = useAuthStore()
  const today = () => workingDay(Date.now() - clocksDiffer, venueTimeZone(auth.venueTimezone))

  let known = today()
  setInterval(() => {
    const day = today()
    if (day === known) return
    known = day
    // Without a stream, all is asked for once there is one again.
    if (liveConnected.value) liveChannel.announceOwn('reconnected')
  }, lookEvery)
}
