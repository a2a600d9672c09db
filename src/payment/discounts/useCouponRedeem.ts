import { ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import type { AppliedDiscount, CouponPreview, PromoCodeResult } from './records'

interface CouponBill {
  sessionId?: string
  /** Without it, the whole order. */
  billNo?: number
}

/** Looks up the codes that guests bring, and takes what they are worth off a bill. */
export function useCouponRedeem(bill: () => CouponBill) {
  const labels = useLabels()
  const { write, forget } = createRepeatableWrite()
  const { running: busy, error, run } = useTask()
  const info = ref('')
  const coupon = shallowRef<{ code: string; preview: CouponPreview }>()
  let guests = 0

  /** One thing at a time: the camera goes on reading while a code is looked up. */
  async function act<Result>(work: () => Promise<Result>): Promise<Result | undefined> {
    let result: Result | undefined
    await run(async () => {
      info.value = ''
      result = await work()
    })
    return result
  }

  function check(code: string) {
    const guest = guests
    return act(async () => {
      const request = { method: 'POST', body: { code } }
      const preview = await apiCall<CouponPreview>('/coupons/check', request)
      // What the guest before brought is nothing for this one.
      if (guest === guests) coupon.value = { code, preview }
    })
  }

  function applyCoupon(): Promise<AppliedDiscount | undefined> {
    const { sessionId, billNo } = bill()
    const code = coupon.value?.code
    if (!sessionId || !code) return Promise.resolve(undefined)
    return act(() =>
      write<AppliedDiscount>(`/sessions/${sessionId}/coupon`, { body: { code, billNo } }),
    )
  }

  /** Nothing when the code takes nothing off; the reason is shown then. */
  function applyPromoCode(text: string): Promise<AppliedDiscount | undefined> {
    const { sessionId, billNo } = bill()
    const code = text.trim()
    if (!sessionId || !code) return Promise.resolve(undefined)
    return act(async () => {
      const path = `/sessions/${sessionId}/promo-code`
      const { discount, orderTotal, already } = await write<PromoCodeResult>(path, {
        body: { code, billNo },
      })
      if (discount > 0) return { discount, orderTotal }
      if (already) info.value = labels.PROMO_CODE_APPLIED
      else error.value = labels.PROMO_CODE_NO_MATCH
      return undefined
    })
  }

  function clearMessages() {
    error.value = ''
    info.value = ''
  }

  function dropCoupon() {
    coupon.value = undefined
    clearMessages()
  }

  function begin() {
    guests++
    forget()
    dropCoupon()
  }

  return {
    busy,
    error,
    info,
    coupon,
    check,
    applyCoupon,
    applyPromoCode,
    clearMessages,
    dropCoupon,
    begin,
  }
}
