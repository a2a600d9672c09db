import { computed } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useLabels } from '@/core/i18n/labels'
import { roundMoney } from '@/core/money'
import type { PackagingPriceList } from '../records'

/** What guests pay for packaging. The list changes with the bag and the switches, so ask anew. */
export function usePackagingPrices(onError: (text: string) => void) {
  const labels = useLabels()
  const { answer, load, take } = useLiveAnswer(() =>
    apiCall<PackagingPriceList>('/menu/packaging/prices'),
  )

  async function save(productId: string, price: number | null) {
    const path = `/menu/packaging/prices/${productId}`
    const guestPrice = price && price > 0 ? roundMoney(price) : null
    try {
      await take(apiCall<PackagingPriceList>(path, { method: 'PATCH', body: { guestPrice } }))
    } catch (error) {
      onError(errorText(labels, error))
    }
  }

  return {
    prices: computed((): PackagingPriceList => answer.value ?? { items: [] }),
    fetched: computed(() => !!answer.value),
    load,
    save,
  }
}
