import type { Ref } from 'vue'
import type { SalesChannel } from '@/core/session/channels'
import type { MenuCategory, MenuItem, MenuItemInput } from './records'

export interface CategoryInput {
  name: string
  vatCode: string
  channelsOff?: SalesChannel[]
}

/** What is changed in a row, one field at a time. */
export type QuickChange =
  { isAvailable: boolean } | { name: string } | { shortName: string } | { price: number }

/**
 * Where the editor reads and writes: the venue's menu, or a draft of one that nobody has saved yet.
 * Its components know only this.
 */
export interface MenuPlace {
  /** As they are shown, with what is still on its way. */
  categories: Readonly<Ref<readonly MenuCategory[]>>
  /**
   * Its dishes are on sale: only then can they have photos, options and packaging of their own, or
   * be put into another order.
   */
  isStored: Readonly<Ref<boolean>>
  addCategory(category: CategoryInput): Promise<unknown>
  saveCategory(id: string, category: CategoryInput): Promise<unknown>
  deleteCategory(id: string): Promise<unknown>
  /** A form that was opened for a new dish; the dish as it is stored from then on. */
  addItem(item: MenuItemInput): Promise<MenuItem>
  /** The next dish that is added is another one than the last. */
  startNewItem(): void
  saveItem(id: string, item: MenuItemInput): Promise<MenuItem>
  changeItem(id: string, change: QuickChange): Promise<unknown>
  deleteItem(id: string): Promise<unknown>
}
