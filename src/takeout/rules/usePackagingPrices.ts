import { ref, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { roundMoney } from '@/core/money'
import type { PackagingPriceList } from '../records'

/** What guests pay for packaging. The list changes with the bag and the switches, so ask anew. */
export function usePackagingPrices(onError: (text: string) => void) {
  const labels = useLabels()
  const prices = shallowRef<PackagingPriceList>({ items: [] })
  const fetched = ref(false)
  const nextAnswer = dropLateAnswers()

  async function load() {
    const isCurrent = nextAnswer()
    try {
      const reply = await apiCall<PackagingPriceList>('/menu/packaging/prices')
      if (isCurrent()) prices.value = reply
    } catch {
      // The list stays as it was.
    } finally {
      fetched.value = true
    }
  }

  async function save(productId: string, price: number | null) {
    const isCurrent = nextAnswer()
    const guestPrice = price && price > 0 ? roundMoney(price) : null
    try {
      const reply = await apiCall<PackagingPriceList>(`/menu/packaging/prices/${productId}`, {
        method: 'PATCH',
        body: { guestPrice },
      })
      if (isCurrent()) prices.value = reply
    } catch (error) {
      onError(errorText(labels, error))
    }
  }

  return { prices, fetched, load, save }
}
