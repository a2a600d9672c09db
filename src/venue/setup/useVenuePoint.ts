/*
 * Sets the venue's coordinates from its address, from the device's position or from a point handed
 * to put. Both searches take a while, so they note the coordinates at their start and give way if
 * these have changed by the end. Each leaves its outcome in message, where an error of the request
 * goes before the rest.
 */
import { computed, ref, type Ref } from 'vue'
import type { MapPoint } from '@/components/map/openTileMap'
import { apiCall } from '@/core/api/client'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import { currentPosition } from '@/device/currentPosition'
import type { GeocodeResult } from '../place/lookups'
import { coordinate } from '../settings/groups/place'
import type { VenueAnswers } from './venueAnswers'

const patience = 8000

/** The venue's point on the map: by its address, or where the owner stands. */
export function useVenuePoint(answers: Ref<VenueAnswers>) {
  const labels = useLabels()
  const message = ref('')
  const { running: isSearching, error, run } = useTask()
  const isLocating = ref(false)

  function put({ lat, lng }: MapPoint) {
    // Kept as text with six decimals: 52.2 is stored as 52.200000.
    answers.value.latStr = lat.toFixed(6)
    answers.value.lngStr = lng.toFixed(6)
  }

  /** For what is found after a while: whoever has typed the point meanwhile knows better. */
  function putLater() {
    // Both texts are compared as one: "52.1,21.0" at the start against "52.1,21.5" later means
    // that somebody typed, and the found point is dropped.
    const typed = () => [answers.value.latStr, answers.value.lngStr].join()
    const before = typed()
    return (point: MapPoint) => typed() === before && put(point)
  }

  async function findAddress() {
    const { street, city, postalCode, country } = answers.value
    error.value = ''
    message.value = street.trim() && city.trim() ? '' : labels.SETUP_GEO_NEED_ADDRESS
    if (message.value) return
    // Has to come before the request, since it notes the coordinates as they are now.
    const found = putLater()
    await run(async () => {
      const query = { street, city, postalCode, country }
      const { status, lat, lng } = await apiCall<GeocodeResult>('/venue/geocode', { query })
      if (status === 'ok' && lat !== undefined && lng !== undefined) {
        found({ lat, lng })
        message.value = labels.SETUP_GEO_CHECK_PIN
      } else if (status === 'unavailable') message.value = labels.SETUP_GEO_SERVICE_DOWN
      else message.value = labels.SETUP_GEO_NOT_FOUND
    })
  }

  async function useOwnPosition() {
    if (isLocating.value) return
    // Set before the wait, so that a second tap meanwhile returns at the check above.
    isLocating.value = true
    error.value = message.value = ''
    const found = putLater()
    const position = await currentPosition(patience, { precise: true })
    isLocating.value = false
    if (position) found({ lat: position.latitude, lng: position.longitude })
    message.value = position ? labels.SETUP_GEO_CHECK_PIN : labels.SETUP_GEO_FAILED
  }

  return {
    /** Nothing until both coordinates are numbers. */
    point: computed<MapPoint | null>(() => {
      // One missing coordinate makes the whole point null. The comparison is with undefined, so a
      // coordinate of 0 isn't taken for a missing one.
      const [lat, lng] = [coordinate(answers.value.latStr), coordinate(answers.value.lngStr)]
      return lat === undefined || lng === undefined ? null : { lat, lng }
    }),
    put,
    /** What came of the last search. */
    message: computed(() => error.value || message.value),
    isSearching,
    findAddress,
    isLocating,
    useOwnPosition,
  }
}
