import { computed, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useThemeMode } from '@/core/look/themeMode'
import { useUiStyle } from '@/core/look/uiStyle'
import type { ShoppingList } from '../shopping/records'
import type { PromoConfig, PromoMatch, RetailPromotion } from './records'

/** What of the shopping list is cheaper in the venue's chains today. All of it may fail in silence. */
export function useRetailPromotions() {
  const { isDark } = useThemeMode()
  const { style } = useUiStyle()
  const offers = shallowRef<ReadonlyMap<string, RetailPromotion[]>>(new Map())
  const { answer: config } = useLiveAnswer(() =>
    apiCall<PromoConfig>('/promo/config', { silentBackground: true }),
  )
  /** Nobody has said yet in which chains the venue buys. */
  const isUnset = computed(
    () => !!config.value && !config.value.networks?.length && !config.value.optedOut,
  )
  const asked = new Set<string>()
  /** On a full evening the list changes faster than the provider answers. */
  const asking = new Set<string>()

  async function look({ buy, radar }: ShoppingList) {
    const names = new Set([...buy, ...radar].map(({ name }) => name).filter((name) => name.trim()))
    const skladniki = [...names].filter((name) => !asked.has(name) && !asking.has(name))
    if (!skladniki.length) return
    skladniki.forEach((name) => asking.add(name))
    const theme = isDark.value ? 'dark' : 'light'
    const body = { skladniki, style: style.value, theme }
    const reply = await apiCall<{ matches: PromoMatch[] }>('/promo/lookup', {
      method: 'POST',
      body,
    }).catch(() => null)
    skladniki.forEach((name) => asking.delete(name))
    const found = new Map(offers.value)
    for (const { skladnik, matched, promotions } of reply?.matches ?? []) {
      asked.add(skladnik)
      if (matched && promotions.length) found.set(skladnik, promotions)
    }
    offers.value = found
  }

  /** Everything is asked anew with the next list. */
  function forget() {
    asked.clear()
    offers.value = new Map()
  }

  return { offers, isUnset, look, forget }
}
