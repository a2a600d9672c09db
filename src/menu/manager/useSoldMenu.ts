/*
 * Holds the menu board as the server has it and sends corrections of single dishes. Availability
 * goes through pending edits, so it shows before the server has answered, and its outcome is
 * reported to the board. A price takes the same way to the server but shows only once it is
 * stored.
 */
import { apiCall } from '@/core/api/client'
import { changeOrLook } from '@/core/api/changeAndRead'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { isAlike } from '@/core/keepUnchanged'
import type { MenuItemAdjust } from '../editor/records'
import type { MenuBoard, MenuBoardItem } from '../records'
import { useQuickChanges } from './useQuickChanges'

type Correction = Partial<Pick<MenuBoardItem, 'isAvailable' | 'price'>>

/** The whole menu as it is sold, with what managers correct in it during the day. */
export function useSoldMenu(failing: BoardFailure) {
  const {
    answer: menu,
    loading,
    load,
    show,
  } = useLiveAnswer(() => apiCall<MenuBoard>('/menu/board', { query: { availability: 1 } }), {
    failing,
  })

  async function correct(id: string, body: MenuItemAdjust & Correction) {
    const change = apiCall(`/menu/items/${id}/adjust`, { method: 'PATCH', body })
    // When the outcome is in doubt, the menu can be read again and the dish compared with what was
    // asked for.
    await changeOrLook(change, load, () => isCorrected(menu.value, id, body))
    if (menu.value) show(corrected(menu.value, id, body))
  }

  const switches = useQuickChanges<{ isAvailable: boolean }>(correct)

  async function switchItem({ id, name }: MenuBoardItem, isAvailable: boolean) {
    try {
      await switches.make(id, { isAvailable })
      failing.comeAbout(name)
    } catch (error) {
      failing.refuse(error, name)
    }
  }

  return {
    menu,
    loading,
    load,
    switchItem,
    /** The dish as it is to be shown, also while a change of it is on its way. */
    shown: switches.withEdits,
    isBusy: switches.isOnItsWay,
    // A failure is not reported to the board here but reaches the caller, who can keep the price
    // open for another try.
    changePrice: (id: string, price: number) => correct(id, { price }),
  }
}

function isCorrected(menu: MenuBoard | undefined, id: string, correction: Correction): boolean {
  const dish = menu?.flatMap(({ items }) => items).find((item) => item.id === id)
  // Laying the correction over the dish changes nothing if it is already in force: a price of 50
  // over a stored 50 is alike, over 46 it is not. A dish that is gone counts as not corrected.
  return !!dish && isAlike({ ...dish, ...correction }, dish)
}

function corrected(menu: MenuBoard, id: string, correction: Correction) {
  // Categories without the dish keep their identity, and a dish listed in several is corrected in
  // each.
  return menu.map((category) =>
    category.items.some((item) => item.id === id)
      ? {
          ...category,
          items: category.items.map((item) => (item.id === id ? { ...item, ...correction } : item)),
        }
      : category,
  )
}
