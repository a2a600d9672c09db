import { watch } from 'vue'
import { showNotice } from '@/components/notices/notices'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { OrderSession } from './useOrderSession'

/**
 * A colleague may close or release the table while its waiter still chooses dishes. The dialog goes
 * then, so what was chosen is told: the guests may sit elsewhere by now.
 */
export function useLostDraft(
  { host, open, order, isBusy }: OrderSession,
  chosenDishes: () => string[],
) {
  const labels = useLabels()
  watch(
    () => order.value.status,
    async (status, before) => {
      const isOver = before === 'seated' && status !== 'seated'
      if (!isOver || !open.value || isBusy('cancel')) return
      const dishes = chosenDishes()
      const { tableLabel } = host
      if (!dishes.length) return
      await loadPolishLabels().catch(() => undefined)
      const isGone = [tableLabel, labels.SESSION_NOT_FOUND].filter(Boolean).join(': ')
      showNotice({ text: [isGone, ...dishes], color: 'warning', timeout: 0 })
    },
    // The dialog closes in the same moment.
    { flush: 'sync' },
  )
}
