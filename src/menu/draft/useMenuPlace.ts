import { computed, ref } from 'vue'
import type { MenuPlace } from '../editor/menuPlace'
import type { MenuItemInput } from '../editor/records'
import type { MenuPreviewItem } from './records'
import { useMenuPreviewStore } from './useMenuPreviewStore'

/** The menu in which the editor works: a draft as long as there is one, else the stored menu. */
export function useMenuPlace(stored: MenuPlace): MenuPlace {
  const preview = useMenuPreviewStore()
  const draft = draftPlace(preview)
  const now = () => (preview.active ? draft : stored)

  return {
    categories: computed(() => now().categories.value),
    isStored: computed(() => !preview.active),
    addCategory: (category) => now().addCategory(category),
    saveCategory: (id, category) => now().saveCategory(id, category),
    deleteCategory: (id) => now().deleteCategory(id),
    addItem: (item) => now().addItem(item),
    startNewItem: () => now().startNewItem(),
    saveItem: (id, item) => now().saveItem(id, item),
    changeItem: (id, change) => now().changeItem(id, change),
    deleteItem: (id) => now().deleteItem(id),
  }
}

/** Nothing leaves the device, and nothing can fail. */
function draftPlace(preview: ReturnType<typeof useMenuPreviewStore>): MenuPlace {
  return {
    categories: computed(() => preview.categories),
    isStored: ref(false),
    addCategory: async ({ name, vatCode }) => preview.addCategory(name, vatCode),
    saveCategory: async (id, { name, vatCode }) => preview.updateCategory(id, name, vatCode),
    deleteCategory: async (id) => preview.deleteCategory(id),
    addItem: async (item) => preview.addItem(drafted(item)),
    startNewItem: () => undefined,
    saveItem: async (id, item) => preview.updateItem(id, drafted(item)),
    changeItem: async (id, change) => preview.updateItem(id, change),
    deleteItem: async (id) => preview.deleteItem(id),
  }
}

/** What the platform would make of a filled-in form: an empty field says that there is none. */
function drafted(item: MenuItemInput): Partial<MenuPreviewItem> {
  return {
    ...item,
    description: item.description || null,
    prepTimeMinutes: item.prepTimeMinutes ?? null,
    prepStationId: item.prepStationId || null,
    vatCode: item.vatCode || null,
    productId: item.productId || null,
    minOrderQty: item.minOrderQty || null,
  }
}
