import { computed, ref } from 'vue'
import { errorText } from '@/core/api/errorText'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { fetchMe } from '@/core/session/calls'
import { onEachSession } from '@/core/session/onEachSession'
import type { Gender } from '@/core/session/records'
import { roleLabels } from '@/core/session/roles'
import { sameSession } from '@/core/session/sessionReset'
import { listMyVenues } from '@/core/session/venueSwitch'
import { useOwnSwitch } from './useOwnSwitch'

/** Who is signed in and where, and what they chose for their account. */
export function useStaffAccount(onSaved: (text: string) => void) {
  const labels = useLabels()
  const auth = useAuthStore()
  /** Null until it is known whether there is one. */
  const venueName = ref<string | null>(null)
  const genderBusy = ref(false)
  const error = ref('')
  /** Why a switch went back: said below the switches, and not below what follows them. */
  const switchError = ref('')
  const textOf = (failure?: unknown) => (failure ? errorText(labels, failure) : '')
  const tell = (failure?: unknown) => (switchError.value = textOf(failure))
  const photoToGuests = useOwnSwitch('/auth/photo-to-guests', false, readSwitches, tell)
  const scheduleReserve = useOwnSwitch('/auth/schedule-reserve', true, readSwitches, tell)

  /** How the switches stand couldn't be read: turned, they might turn back what was chosen. */
  const isUnread = ref(false)
  const isReading = ref(false)

  const roleName = computed(() => (auth.venueRole ? labels[roleLabels[auth.venueRole]] : '—'))

  onEachSession(load)

  /** Without an answer the card shows what it can. */
  function load() {
    void loadSwitches()
    void loadVenueName()
      .catch(() => auth.venueName)
      .then((name) => (venueName.value = name))
  }

  /** Nobody turns a switch before it is known how it stands: a late answer would turn it back. */
  async function loadSwitches() {
    photoToGuests.busy = scheduleReserve.busy = isReading.value = true
    isUnread.value = !(await readSwitches())
    photoToGuests.busy = scheduleReserve.busy = isReading.value = false
  }

  async function readSwitches(): Promise<boolean> {
    const me = await fetchMe().catch(() => null)
    if (!me) return false
    photoToGuests.on = me.user.photoToGuests === true
    scheduleReserve.on = me.user.scheduleReserve !== false
    return true
  }

  async function loadVenueName() {
    if (!auth.userEmail) await auth.hydrateActiveVenue()
    if (!auth.activeVenueId) return ''
    const venues = await listMyVenues()
    const active = venues.find(({ venue }) => venue.id === auth.activeVenueId)
    return active?.venue.name ?? ''
  }

  async function chooseGender(gender?: string | null) {
    if (!isGender(gender) || gender === auth.userGender) return
    const isCurrent = sameSession()
    genderBusy.value = true
    error.value = ''
    try {
      await changeOrLook(
        apiCall('/auth/gender', { method: 'POST', body: { gender } }),
        () => auth.hydrateActiveVenue(),
        () => auth.userGender === gender,
      )
      if (!isCurrent()) return
      auth.userGender = gender
      onSaved(labels.SAVED)
    } catch (failure) {
      if (isCurrent()) error.value = textOf(failure)
    } finally {
      genderBusy.value = false
    }
  }

  return {
    photoToGuests,
    scheduleReserve,
    isUnread,
    isReading,
    load,
    venueName,
    roleName,
    genderBusy,
    chooseGender,
    error,
    switchError,
  }
}

function isGender(value: unknown): value is Gender {
  return value === 'male' || value === 'female'
}
