import { ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { onLive } from '@/core/live/onLive'
import type { MenuItemAdjust } from '../editor/records'
import type { MenuBoard, MenuBoardItem } from '../records'
import { useQuickChanges } from './useQuickChanges'

type Correction = Partial<Pick<MenuBoardItem, 'isAvailable' | 'price'>>

/** The whole menu as it is sold, with what managers correct in it during the day. */
export function useSoldMenu({ failToLoad, refuse, loaded }: BoardFailure) {
  const menu = shallowRef<MenuBoard>()
  const loading = ref(false)
  let corrections = 0

  async function load(): Promise<void> {
    loading.value = true
    const before = corrections
    try {
      const reply = await apiCall<MenuBoard>('/menu/board', { query: { availability: 1 } })
      // It may not know yet what somebody has corrected meanwhile.
      if (before !== corrections) return await load()
      menu.value = reply
      loaded()
    } catch (error) {
      failToLoad(error)
    } finally {
      loading.value = false
    }
  }

  async function adjust(id: string, body: MenuItemAdjust & Correction) {
    try {
      await apiCall(`/menu/items/${id}/adjust`, { method: 'PATCH', body })
      menu.value = corrected(menu.value, id, body)
    } finally {
      corrections++
    }
  }

  async function correct(id: string, body: MenuItemAdjust & Correction) {
    try {
      await adjust(id, body)
    } catch (error) {
      // Nobody knows whether the dish is on sale now, or for how much.
      if (outcomeUnknown(error)) void load()
      throw error
    }
  }

  const switches = useQuickChanges<{ isAvailable: boolean }>(correct)

  async function switchItem({ id }: MenuBoardItem, isAvailable: boolean) {
    try {
      await switches.make(id, { isAvailable })
    } catch (error) {
      refuse(error)
    }
  }

  void load()
  onLive('reconnected', load)

  return {
    menu,
    loading,
    load,
    switchItem,
    /** The dish as it is to be shown, also while a change of it is on its way. */
    shown: switches.withEdits,
    isBusy: switches.isOnItsWay,
    changePrice: (id: string, price: number) => correct(id, { price }),
  }
}

function corrected(menu: MenuBoard | undefined, id: string, correction: Correction) {
  return menu?.map((category) =>
    category.items.some((item) => item.id === id)
      ? {
          ...category,
          items: category.items.map((item) => (item.id === id ? { ...item, ...correction } : item)),
        }
      : category,
  )
}
