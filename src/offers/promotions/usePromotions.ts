import { computed, reactive } from 'vue'
import { changeAndRead } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { deleteRecord } from '@/core/api/deleteRecord'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useActs } from '@/components/useActs'
import { alcoholOf, type PromotedCategory } from './promotionMenu'
import type { Promotion, PromotionInput, SavedPromotion } from './records'

async function readOffers() {
  const [promotions, menu, audience] = await Promise.all([
    apiCall<Promotion[]>('/promotions'),
    apiCall<PromotedCategory[]>('/menu'),
    // Without it, only the number of those who are told is missing.
    apiCall<{ count: number }>('/promotions/notify-audience', { silentBackground: true }).catch(
      () => undefined,
    ),
  ])
  return { promotions, menu, audience: audience?.count }
}

/** The venue's promotions with the card that they are made of. */
export function usePromotions() {
  const failing = useBoardFailure()
  const { answer, loading, load } = useLiveAnswer(readOffers, { failing })
  const { busy, act } = useActs(() => undefined, failing)
  const { write } = createRepeatableWrite()

  /**
   * These fail with what the server said, for whoever asked. Without an answer it may be stored all
   * the same: whoever then goes away without a second try finds it in the list.
   */
  function save(id: string | undefined, body: PromotionInput): Promise<SavedPromotion> {
    // What was sent before without an answer is meant anew where somebody has changed it since.
    const saving = id
      ? apiCall<SavedPromotion>(`/promotions/${id}`, { method: 'PUT', body })
      : write<SavedPromotion>('/promotions', { body })
    return saving.finally(load)
  }

  const listed = (id: string) => answer.value?.promotions.find((one) => one.id === id)

  /** The row shows what is so, which is told by the list that is read anew. */
  function turn({ id, isActive }: Promotion) {
    const body = { isActive: !isActive }
    const change = () => apiCall(`/promotions/${id}/active`, { method: 'PATCH', body })
    return act(id, () =>
      changeAndRead(change(), load, () => listed(id)?.isActive === body.isActive),
    )
  }

  const remove = ({ id }: Promotion) =>
    changeAndRead(deleteRecord(`/promotions/${id}`), load, () => !listed(id))

  const menu = computed(() => answer.value?.menu ?? [])
  return reactive({
    list: computed(() => answer.value?.promotions),
    menu,
    alcohol: computed(() => alcoholOf(menu.value)),
    /** How many guests a notice would reach today. */
    audience: computed(() => answer.value?.audience),
    loading,
    failure: failing.failure,
    busy,
    load,
    save,
    turn,
    remove,
  })
}

export type Promotions = ReturnType<typeof usePromotions>
