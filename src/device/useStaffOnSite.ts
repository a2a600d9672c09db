import { computed, onScopeDispose, ref, shallowRef, watchEffect } from 'vue'
import { isNative } from '@/core/api/device'
import { useLabels } from '@/core/i18n/labels'
import { venueChannels } from '@/core/session/channels'
import type { VenueRole } from '@/core/session/roles'
import { isOnSite, type Position } from './onSite'

/** A device whose location was off is asked again this often. */
const askAgainEvery = 15_000

/** Who takes orders and money: their devices know where they are before a screen asks. */
const watchedRoles: readonly (VenueRole | null)[] = ['owner', 'manager', 'waiter', 'bar']

const users = ref(0)
const isRoleWatched = ref(false)
const isVisible = ref(true)
const position = shallowRef<Position>()
const isOff = ref(false)

const geofence = computed(() => (isNative() ? venueChannels.value.staffGeofence : null))
const state = computed(() => {
  if (!geofence.value) return 'ok'
  if (isOff.value) return 'off'
  if (!position.value) return 'pending'
  return isOnSite(geofence.value, position.value) ? 'ok' : 'away'
})

/**
 * Some venues want orders, payments and receipts to be taken on their premises only. While a
 * screen uses this, it knows whether the phone is there.
 */
export function useStaffOnSite() {
  const labels = useLabels()
  users.value++
  onScopeDispose(() => users.value--)
  return {
    state,
    blocked: computed(() => state.value === 'away' || state.value === 'off'),
    /** Why it is blocked, else empty. */
    hint: computed(() => {
      if (state.value === 'away') return labels.ONSITE_AWAY
      return state.value === 'off' ? labels.ONSITE_OFF : ''
    }),
  }
}

/** Follows the device for as long as the calling component is there and the role calls for it. */
export function activateStaffOnSite(role: () => VenueRole | null) {
  watchEffect(() => (isRoleWatched.value = watchedRoles.includes(role())))
  onScopeDispose(() => (isRoleWatched.value = false))
}

const readVisibility = () => (isVisible.value = document.visibilityState === 'visible')
document.addEventListener('visibilitychange', readVisibility)
readVisibility()

watchEffect((onCleanup) => {
  const isWanted = users.value > 0 || isRoleWatched.value
  if (geofence.value && isVisible.value && isWanted) onCleanup(watchPosition())
})

/** Follows the device until the returned function is called. */
function watchPosition(): () => void {
  const { geolocation } = navigator
  if (!geolocation) {
    isOff.value = true
    return () => undefined
  }
  const begin = () =>
    geolocation.watchPosition(
      ({ coords: { latitude: lat, longitude: lng, accuracy } }) => {
        position.value = { lat, lng, accuracy }
        isOff.value = false
      },
      ({ code, TIMEOUT }) => {
        // The last place still counts while the next fix takes its time.
        if (code !== TIMEOUT || !position.value) isOff.value = true
      },
      { timeout: 20_000, maximumAge: 30_000 },
    )
  let watch = begin()
  const timer = setInterval(() => {
    if (!isOff.value) return
    geolocation.clearWatch(watch)
    watch = begin()
  }, askAgainEvery)
  return () => {
    clearInterval(timer)
    geolocation.clearWatch(watch)
  }
}
