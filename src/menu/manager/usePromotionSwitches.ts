/*
 * Reads the promotions and lets managers switch them on and off. A switch shows at once as a
 * pending edit laid over the stored list, is then sent, and is written into that list when it has
 * succeeded; success or refusal is reported to the board under the promotion's name. The list is
 * read on creation and again after each reconnection.
 */
import { shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { changeOrLook } from '@/core/api/changeAndRead'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { hasCome } from '@/core/layout/hasCome'
import { onLive } from '@/core/live/onLive'
import type { PromotionSwitch } from './records'
import { useQuickChanges } from './useQuickChanges'

/** The venue's promotions. When they can't be read, the menu is shown without them. */
export function usePromotionSwitches({ refuse, comeAbout }: BoardFailure) {
  const promotions = shallowRef<PromotionSwitch[]>([])

  async function load() {
    try {
      promotions.value = await apiCall('/promotions/switches', { silentBackground: true })
    } catch {
      // Those that are shown stay.
    }
  }

  const promotionOf = (id: string) => promotions.value.find((one) => one.id === id)

  const switches = useQuickChanges(async (id: string, body: { isActive: boolean }) => {
    const change = apiCall(`/promotions/${id}/active`, { method: 'PATCH', body })
    await changeOrLook(change, load, () => promotionOf(id)?.isActive === body.isActive)
    // Written before useQuickChanges drops the pending edit, so the switch doesn't jump back for a
    // moment. The shallowRef needs a new array to notice.
    promotions.value = promotions.value.map((one) => (one.id === id ? { ...one, ...body } : one))
  })

  async function switchPromotion(id: string, isActive: boolean) {
    // Taken before the wait, since a reload meanwhile may no longer have this promotion.
    const name = promotionOf(id)?.name
    try {
      await switches.make(id, { isActive })
      comeAbout(name)
    } catch (error) {
      refuse(error, name)
    }
  }

  const known = hasCome(load())
  onLive('reconnected', load)

  return {
    promotions,
    load,
    /** They have been read, or can't be. */
    known,
    switchPromotion,
    shown: switches.withEdits,
    isBusy: switches.isOnItsWay,
  }
}
