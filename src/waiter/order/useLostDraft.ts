import { watch } from 'vue'
import { showNotice } from '@/components/notices/notices'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import type { OrderSession } from './useOrderSession'

/** What was chosen in this tab and not sent. */
interface ChosenDishes {
  dishes: string[]
  /** They were sent, and no answer came. */
  mayBeSent: boolean
}

interface UnsentOrder extends ChosenDishes {
  venueId: string | null
  tableLabel?: string
}

/**
 * A colleague may close or release the table while its waiter still chooses dishes, the session may
 * end, or the page be loaded anew. What was chosen is told then: the guests still wait for it.
 */
export function useLostDraft(
  { host, open, order, isBusy }: OrderSession,
  chosen: () => ChosenDishes,
) {
  const labels = useLabels()
  const auth = useAuthStore()

  async function tellLost(
    reason: () => string,
    { tableLabel, dishes }: Pick<UnsentOrder, 'tableLabel' | 'dishes'>,
  ) {
    await loadPolishLabels().catch(() => undefined)
    const text = [[tableLabel, reason()].filter(Boolean).join(': '), ...dishes]
    showNotice({ text, color: 'warning', timeout: 0 })
  }

  watch(
    () => order.value.status,
    (status, before) => {
      const isOver = before === 'seated' && status !== 'seated'
      if (!isOver || !open.value || isBusy('cancel')) return
      const { dishes } = chosen()
      const { tableLabel } = host
      if (dishes.length) void tellLost(() => labels.SESSION_NOT_FOUND, { tableLabel, dishes })
    },
    // The dialog closes in the same moment.
    { flush: 'sync' },
  )

  // On a shared tablet, only the waiter who chose the dishes reads that they weren't sent.
  const storageKey = `unsentOrder ${auth.userId}`
  const unsent = readUnsent(storageKey)
  sessionStorage.removeItem(storageKey)
  if (unsent && unsent.venueId === auth.activeVenueId) {
    const { mayBeSent } = unsent
    void tellLost(() => (mayBeSent ? labels.ORDER_MAYBE_SENT : labels.ORDER_NOT_SENT), unsent)
  }

  watch(
    () => (open.value ? chosen() : undefined),
    (draft) => {
      if (!draft?.dishes.length) return sessionStorage.removeItem(storageKey)
      const { tableLabel } = host
      const order: UnsentOrder = { ...draft, venueId: auth.activeVenueId, tableLabel }
      sessionStorage.setItem(storageKey, JSON.stringify(order))
    },
  )
}

function readUnsent(storageKey: string): UnsentOrder | null {
  try {
    return JSON.parse(sessionStorage.getItem(storageKey) ?? 'null') as UnsentOrder | null
  } catch {
    return null
  }
}
