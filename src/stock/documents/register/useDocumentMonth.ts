/*
 * Holds which month of purchase documents is looked at and keeps two live answers for it: the
 * documents themselves and the months that can be chosen. The caller owns the kind and passes it
 * as a getter, so a change of tab asks anew while month and switch stay.
 */
import { computed, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useAuthStore } from '@/core/session/auth'
import { venueDay, venueTimeZone } from '@/core/time/venueTime'
import type { PurchaseDocument, PurchaseDocumentKind } from '../records'

const live = { follows: ['stock.changed', 'menu.changed'], debounce: 700 } as const

/** The documents of one kind and month. The month stays when another kind is looked at. */
export function useDocumentMonth(kindOf: () => PurchaseDocumentKind) {
  const auth = useAuthStore()
  // Near midnight the venue's month may differ from the device's. The first seven characters of
  // 2026-03-15 leave 2026-03.
  const month = ref(venueDay(new Date(), venueTimeZone(auth.venueTimezone)).slice(0, 7))
  const withWithdrawn = ref(false)

  const chosen = computed({
    get: () => ({ kind: kindOf(), month: month.value, withdrawn: withWithdrawn.value }),
    // An earlier choice written back restores month and switch; the kind isn't ours to set.
    set(before) {
      month.value = before.month
      withWithdrawn.value = before.withdrawn
    },
  })
  const { answer, loading, failure, load } = useLiveAnswer(
    ({ withdrawn, ...query }) =>
      apiCall<readonly PurchaseDocument[]>('/market-intake', {
        query: { ...query, withdrawn: withdrawn ? 1 : undefined },
      }),
    { chosen, ...live },
  )

  // The kind is that of the page's tab, which stays whatever can't be read.
  const kind = computed({ get: kindOf, set: () => undefined })
  const { answer: months } = useLiveAnswer(
    (asked) => apiCall<readonly string[]>('/market-intake/months', { query: { kind: asked } }),
    { chosen: kind, ...live },
  )

  return {
    month,
    months: computed(() => months.value ?? []),
    withWithdrawn,
    documents: answer,
    loading,
    error: failure,
    load,
  }
}
