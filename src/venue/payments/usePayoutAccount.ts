import { ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { hasCome } from '@/core/layout/hasCome'
import { onWindowEvent } from '@/core/onWindowEvent'
import type { PayoutAccount } from '../records'

/** The venue's payout account; nothing while it is read, or when it can't be. */
export function usePayoutAccount(onError: (text: string) => void) {
  const labels = useLabels()
  const account = shallowRef<PayoutAccount | null>(null)
  const connecting = ref(false)

  async function load() {
    account.value = null
    try {
      account.value = await apiCall<PayoutAccount>('/venue/stripe')
    } catch (error) {
      const isForbidden = error instanceof ApiError && error.statusCode === 403
      if (!isForbidden) onError(errorText(labels, error))
    }
  }

  /** The processor's own pages take over, and lead back here. */
  async function connect() {
    if (connecting.value) return
    connecting.value = true
    try {
      const body = { returnPath: '/owner/payments' }
      const { url } = await apiCall<{ url: string }>('/venue/stripe/onboarding-link', {
        method: 'POST',
        body,
      })
      location.assign(url)
    } catch (error) {
      connecting.value = false
      onError(errorText(labels, error))
    }
  }

  async function start() {
    await load()
    // Whoever comes back from the processor is sooner here than its word is with the platform.
    if (location.search.includes('stripe=')) await load()
  }

  const known = hasCome(start())

  // Whoever comes back by the browser's own button may find the page as they left it.
  onWindowEvent('pageshow', ({ persisted }) => {
    if (!persisted) return
    connecting.value = false
    void load()
  })
  return { account, known, connecting, connect }
}
