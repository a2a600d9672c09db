import { reactive, ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { hasCome } from '@/core/layout/hasCome'
import { onWindowEvent } from '@/core/onWindowEvent'
import type { PayoutAccount } from '../records'

/**
 * The venue's payout account; nothing while it is read, or when it can't be. `saveRest` tells whether
 * the page may be left.
 */
export function usePayoutAccount(saveRest: () => Promise<boolean>) {
  const labels = useLabels()
  const account = shallowRef<PayoutAccount | null>(null)
  const reading = ref(false)
  /** It is none of this person's business, and isn't mentioned. */
  const isBarred = ref(false)
  const connecting = ref(false)
  /** Why it couldn't be read or connected. */
  const error = ref('')

  async function load() {
    reading.value = true
    error.value = ''
    try {
      account.value = await apiCall<PayoutAccount>('/venue/stripe')
    } catch (failure) {
      account.value = null
      isBarred.value = failure instanceof ApiError && failure.statusCode === 403
      error.value = errorText(labels, failure)
    } finally {
      reading.value = false
    }
  }

  /** The processor's own pages take over, and lead back here. */
  async function connect() {
    if (connecting.value) return
    connecting.value = true
    error.value = ''
    if (!(await saveRest())) {
      connecting.value = false
      return
    }
    try {
      const body = { returnPath: '/owner/payments' }
      const { url } = await apiCall<{ url: string }>('/venue/stripe/onboarding-link', {
        method: 'POST',
        body,
      })
      location.assign(url)
    } catch (failure) {
      connecting.value = false
      error.value = errorText(labels, failure)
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
  return reactive({ account, known, isBarred, reading, load, connecting, connect, error })
}
