/*
 * Keeps the packaging price list and stores single prices in it. A change is sent as a PATCH whose
 * reply is a whole list again, so it goes through `take` into the same `answer` that `items`,
 * `blocked` and `isKnown` are computed from.
 */
import { computed, reactive, type Ref } from 'vue'
import { tellAfterLeaving } from '@/components/notices/tellAfterLeaving'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useLabels } from '@/core/i18n/labels'
import { roundMoney } from '@/core/money'
import { showSaved } from '@/venue/settings/showSaved'
import type { PackagingPriceList } from '../records'

/** What guests pay for packaging. The list changes with the bag and the switches, so ask anew. */
export function usePackagingPrices(error: Ref<string>) {
  const labels = useLabels()
  const { answer, loading, load, take } = useLiveAnswer(() =>
    apiCall<PackagingPriceList>('/menu/packaging/prices'),
  )

  const tellLate = tellAfterLeaving()
  const itemOf = (id: string) => answer.value?.items.find(({ productId }) => productId === id)

  async function save(productId: string, price: number | null): Promise<boolean> {
    const path = `/menu/packaging/prices/${productId}`
    // Null, zero and negative prices all become null, which means that nothing is charged; others
    // are rounded first.
    const guestPrice = price && price > 0 ? roundMoney(price) : null
    const { name = '' } = itemOf(productId) ?? {}
    // Reads the list at the time of the call, not of the save. A missing price counts as null, so
    // it equals an emptied one.
    const isStored = () => (itemOf(productId)?.guestPrice ?? null) === guestPrice
    error.value = ''
    try {
      const answering = apiCall<PackagingPriceList>(path, { method: 'PATCH', body: { guestPrice } })
      await changeOrLook(take(answering), load, isStored)
      showSaved(labels)
      return true
    } catch (failure) {
      error.value = errorText(labels, failure)
      tellLate(name, failure)
      return false
    }
  }

  // `reactive` unwraps the refs, so `items` or `loading` is read without `.value`. Taking them out
  // by destructuring would lose later updates.
  return reactive({
    items: computed(() => answer.value?.items ?? []),
    /** Why nobody can be charged for packaging. */
    blocked: computed(() => answer.value?.blocked),
    loading,
    isKnown: computed(() => !!answer.value),
    load,
    /** Tells whether the price is stored. */
    save,
  })
}

export type PackagingPrices = ReturnType<typeof usePackagingPrices>
