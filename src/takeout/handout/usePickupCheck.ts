import { onScopeDispose, ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'

/** What the account says of whoever ordered. */
interface GuestCheck {
  firstName?: string | null
  email?: string | null
  phone?: string | null
}

/** People read that it is all right before the dialog goes. */
const closeAfter = 900

interface CheckedOrder {
  sessionId: () => string
  /** The order is its collector's. */
  passed: () => void
  close: () => void
}

/** Finds out whether an order belongs to the person who wants it: a guest, or the courier. */
export function usePickupCheck({ sessionId, passed, close }: CheckedOrder) {
  const labels = useLabels()
  const { write, forget } = createRepeatableWrite()
  const busy = ref(false)
  const error = ref('')
  const success = ref('')
  const guest = shallowRef<GuestCheck>()
  let closing: ReturnType<typeof setTimeout> | undefined
  /** Grows with each opening: answers about the order before count no more. */
  let opening = 0

  function end() {
    opening++
    clearTimeout(closing)
  }

  function begin() {
    end()
    forget()
    busy.value = false
    error.value = ''
    success.value = ''
    guest.value = undefined
  }

  async function send(step: string, body: object | undefined, done: string) {
    if (busy.value || success.value) return
    const mine = opening
    busy.value = true
    error.value = ''
    try {
      await write(`/takeout/${sessionId()}/${step}`, { body })
      // Whoever closed the dialog meanwhile still wants the order to go.
      passed()
      if (mine !== opening) return
      success.value = done
      closing = setTimeout(close, closeAfter)
    } catch (failure) {
      if (mine === opening) error.value = errorText(labels, failure)
    } finally {
      if (mine === opening) busy.value = false
    }
  }

  async function loadGuest() {
    const mine = opening
    guest.value = undefined
    try {
      const reply = await apiCall<GuestCheck>(`/takeout/${sessionId()}/guest-check`)
      if (mine === opening) guest.value = reply
    } catch (failure) {
      if (mine === opening) error.value = errorText(labels, failure)
    }
  }

  onScopeDispose(() => clearTimeout(closing))

  return {
    busy,
    error,
    success,
    guest,
    begin,
    end,
    loadGuest,
    checkPin: (pin: string) => send('verify-pin', { pin }, labels.PICKUP_VERIFIED),
    checkToken: (token: string) => send('verify', { token }, labels.PICKUP_VERIFIED),
    confirmGuest: () => send('verify-manual', undefined, labels.PICKUP_VERIFIED),
    giveToCourier: (code: string) => send('handover', { code }, labels.TAKEOUT_HANDOVER_DONE),
  }
}
