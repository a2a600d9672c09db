import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { sentLines } from '@/ordering/draftLines'
import type { StaffDiscountOffer, StaffDiscountOffers } from '@/payment/discounts/records'
import { discountedPieces, staffLineDiscount } from '@/payment/discounts/staffLineDiscount'
import type { BagLine, LineStaffDiscount, SentStaffDiscount } from './records'

const givers = ['owner', 'manager', 'waiter', 'bar', 'kitchen']

interface PickedDiscount extends StaffDiscountOffer {
  qty: number | null
}

/** What makes this sale cheaper: a coupon of the guest, and discounts that the staff may give. */
export function useSaleDiscounts(bag: Ref<BagLine[]>) {
  const auth = useAuthStore()
  const coupon = shallowRef<{ code: string; label: string }>()
  const ofBill = shallowRef<{ id: string; name: string }>()
  const ofLines = shallowRef<ReadonlyMap<number, LineStaffDiscount>>(new Map())

  /** How many there are to choose among. */
  const offers = ref({ line: 0, bill: 0 })
  async function countOffers() {
    const query = { channel: 'counter' }
    const reply = await apiCall<StaffDiscountOffers>('/staff-discounts', { query }).catch(
      () => null,
    )
    const discounts = reply?.discounts ?? []
    const bill = discounts.filter(({ scope }) => scope === 'order').length
    offers.value = { bill, line: discounts.length - bill }
  }
  // A till stays open all day, and the owner may change them between two guests.
  watch(
    () => bag.value.length > 0,
    () => {
      if (givers.includes(auth.venueRole ?? '')) void countOffers()
    },
    { immediate: true },
  )

  function setOfLine(uid: number, discount: LineStaffDiscount | undefined) {
    const next = new Map(ofLines.value)
    if (discount) next.set(uid, discount)
    else next.delete(uid)
    ofLines.value = next
  }

  /** For one line, or without it for the whole bill. */
  function give({ id, name, benefit, value, qty }: PickedDiscount, uid?: number) {
    if (uid === undefined) ofBill.value = { id, name }
    else setOfLine(uid, { id, name, benefit, value, qty: qty ?? 1 })
  }

  /** What the staff discount takes off a line, as long as the server hasn't said. */
  function amountOf(line: BagLine): number {
    const discount = ofLines.value.get(line.uid)
    return discount ? staffLineDiscount(discount, line, discount.qty) : 0
  }

  const sent = computed(() => {
    const staffDiscounts = sentLines(bag.value).flatMap(
      ({ uid, qty }, line): SentStaffDiscount[] => {
        const discount = ofLines.value.get(uid)
        if (!discount) return []
        return [{ promotionId: discount.id, line, qty: discountedPieces(qty, discount.qty) }]
      },
    )
    if (ofBill.value) staffDiscounts.push({ promotionId: ofBill.value.id })
    return {
      ...(coupon.value && { couponCode: coupon.value.code }),
      ...(staffDiscounts.length > 0 && { staffDiscounts }),
    }
  })

  function clear() {
    coupon.value = undefined
    ofBill.value = undefined
    ofLines.value = new Map()
  }

  return { coupon, ofBill, ofLines, offers, sent, give, setOfLine, amountOf, clear }
}

export type SaleDiscounts = ReturnType<typeof useSaleDiscounts>
