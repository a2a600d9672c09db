import { useActs } from '@/components/useActs'
import { changeAndRead } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { deleteRecord } from '@/core/api/deleteRecord'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { StaffDiscount } from './records'
import { staffDiscountBody, staffDiscountForm, type StaffDiscountForm } from './staffDiscountForm'

/** The discounts that the owner lets staff give. */
export function useStaffDiscountList() {
  const ask = () => apiCall<StaffDiscount[]>('/promotions/staff')
  const { answer: discounts, unread, loading, failure, failing, load, take } = useLiveAnswer(ask)
  const { write } = createRepeatableWrite()
  const { busy, act } = useActs(() => undefined, failing)

  /** Reads them anew, and fails with what the server said. */
  const loadStaffDiscounts = () => take(ask())

  // A discount travels whole, and what was stored before may be sent again: without a key, so that
  // the values of now count also where the same ones were sent, and answered to nobody, before.
  const change = (id: string, form: StaffDiscountForm) =>
    apiCall(`/promotions/staff/${id}`, { method: 'PUT', body: staffDiscountBody(form) })

  /** Without an answer it may be stored all the same, and then stands in the list. */
  async function saveStaffDiscount(id: string | undefined, form: StaffDiscountForm) {
    const saving = id
      ? change(id, form)
      : write('/promotions/staff', { body: staffDiscountBody(form) })
    await saving.finally(load)
  }

  const find = (id: string) => discounts.value?.find((discount) => discount.id === id)

  function toggleStaffDiscount(listed: StaffDiscount) {
    return act(listed.id, async () => {
      // Another owner may have changed the rest since it was listed here.
      const newest = (await loadStaffDiscounts()).find(({ id }) => id === listed.id) ?? listed
      const turned = { ...staffDiscountForm(newest), isActive: !listed.isActive }
      const isTurned = () => find(listed.id)?.isActive === turned.isActive
      await changeAndRead(change(listed.id, turned), load, isTurned)
    })
  }

  const remove = (id: string) =>
    changeAndRead(deleteRecord(`/promotions/staff/${id}`), load, () => !find(id))

  return {
    discounts,
    unread,
    loading,
    failure,
    busy,
    load,
    loadStaffDiscounts,
    saveStaffDiscount,
    toggleStaffDiscount,
    remove,
  }
}
