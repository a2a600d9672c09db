/*
 * Loads the staff discounts that the signed-in role may give, and gives or removes them on a line,
 * a bill or the whole order. Offers are fetched when the order opens and again after a reconnect.
 * ask sets the target and opens the dialog, and give sends the chosen promotion for that target.
 * Success is judged by comparing the order's discounts before and after, which also yields the
 * amount to announce if the reply has none.
 */
import { computed, ref, shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { fillText } from '@/core/i18n/fillText'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { roundMoney, sumMoney } from '@/core/money'
import { useAuthStore } from '@/core/session/auth'
import type { VenueRole } from '@/core/session/roles'
import type { StaffDiscountOffer, StaffDiscountOffers } from '@/payment/discounts/records'
import { isSplit } from '../bills/sessionBills'
import { tell, type OrderSession } from '../order/useOrderSession'
import type { OrderLine, SessionOrder } from '../records'

const givers: VenueRole[] = ['owner', 'manager', 'waiter', 'bar', 'kitchen']

/** The server refuses both in the words for a guest's coupon. */
function sayDiscount(failure: unknown): never {
  // Only this one message is exchanged, keeping its status code. Every other failure is thrown on
  // unchanged.
  const isNothing = failure instanceof ApiError && failure.message === 'COUPON_NOTHING_TO_DISCOUNT'
  throw isNothing ? new ApiError(failure.statusCode, 'STAFFDISC_NOTHING') : failure
}

/** What the party pays less for all its dishes. */
function allDiscounts({ items }: SessionOrder): number {
  // Line discounts are in minor units and are added up in major ones: 250 and 125 become 2.5 and
  // 1.25, together 3.75.
  return sumMoney(items.map(({ discountMinor }) => discountMinor / 100))
}

/** The discounts that this person may give to the party, and giving them. */
export function useStaffDiscounts(session: OrderSession) {
  const { host, open, order, error, pickedBill, money, make, change } = session
  const labels = useLabels()
  const auth = useAuthStore()

  const offers = shallowRef<StaffDiscountOffer[]>([])
  const dialogOpen = ref(false)
  /** Without a line, the discount is for the whole bill. */
  const line = shallowRef<OrderLine>()
  watch(dialogOpen, () => (error.value = ''))

  async function loadOffers() {
    if (!open.value || !auth.venueRole || !givers.includes(auth.venueRole)) return
    const options = { query: { channel: 'dine_in' }, silentBackground: true }
    const none: StaffDiscountOffers = { discounts: [] }
    // A failed request empties the list, so forLines and forBills both turn false until a later
    // load succeeds.
    offers.value = (
      await apiCall<StaffDiscountOffers>('/staff-discounts', options).catch(() => none)
    ).discounts
  }
  // On a slow network the dialog is open by the time it is made.
  watch(open, loadOffers, { immediate: true })
  onLive('reconnected', loadOffers)

  function ask(forLine?: OrderLine) {
    // Set on every call, also to undefined, so a line from an earlier call cannot become the
    // target of a discount for the bill.
    line.value = forLine
    dialogOpen.value = true
  }

  async function give({ id, qty }: { id: string; qty: number | null }) {
    // Kept for the comparison at the end: the dialog closes only if it still shows the line this
    // discount was for.
    const given = line.value
    // A null qty is sent as undefined. A bill number is sent only when the order is split.
    const target = line.value
      ? { orderItemId: line.value.id, qty: qty ?? undefined }
      : { billNo: isSplit(order.value) ? pickedBill.value : undefined }
    // Must be read before the request, since the check below measures the growth against it.
    const before = allDiscounts(order.value)
    const isGiven = await change('discount', async () => {
      const path = `/sessions/${host.sessionId}/staff-discount`
      const body = { promotionId: id, ...target }
      let more = 0
      const reply = await make<{ discount: number }>(path, { body }, (now) => {
        // With 3.75 before and 6.25 now, more is 2.5 and the discount counts as given. An
        // unchanged sum gives 0 and does not.
        more = roundMoney(allDiscounts(now) - before)
        return more > 0
      }).catch(sayDiscount)
      // The amount in the reply comes first. The measured growth stands in when there is no reply
      // or it names no discount.
      tell(fillText(labels.STAFFDISC_GIVEN, { '%s': money(reply?.discount ?? more) }))
    })
    // Meanwhile the waiter may look for a discount on the next dish.
    if (isGiven && line.value === given) dialogOpen.value = false
  }

  // Counts as done once the line is still on the order but has no discount. A line that has
  // vanished does not satisfy the check. The id in the key keeps removals on different lines
  // apart.
  function takeBack({ id }: OrderLine) {
    const path = `/sessions/${host.sessionId}/staff-discount/${id}`
    return change(
      `discount ${id}`,
      () =>
        make(path, { method: 'DELETE' }, ({ items }) =>
          items.some((line) => line.id === id && !line.discountMinor),
        ),
      labels.STAFFDISC_REMOVED,
    )
  }

  return {
    dialogOpen,
    line,
    forLines: computed(() => offers.value.some(({ scope }) => scope !== 'order')),
    forBills: computed(() => offers.value.some(({ scope }) => scope === 'order')),
    ask,
    give,
    takeBack,
  }
}
