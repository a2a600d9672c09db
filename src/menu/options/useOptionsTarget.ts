import { reactive, ref, shallowRef } from 'vue'
import type { MenuCategory, MenuItem } from '../editor/records'
import type { OptionsTarget } from './useOptionsEditor'

/** Whose questions are being edited. */
export function useOptionsTarget() {
  const isOpen = ref(false)
  const target = shallowRef<OptionsTarget & { itemName?: string }>({})

  function openItem({ id, name }: MenuItem) {
    target.value = { itemId: id, itemName: name }
    isOpen.value = true
  }

  function openCategory({ id, name, configurable, items }: MenuCategory) {
    target.value = {
      categoryId: id,
      itemName: name,
      categoryConfigurable: configurable,
      categoryItemIds: items.map((item) => item.id),
    }
    isOpen.value = true
  }

  return reactive({ isOpen, target, openItem, openCategory })
}
