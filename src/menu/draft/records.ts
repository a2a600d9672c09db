import type { Station } from '@/station/records'
import type { MenuCategory, MenuItem } from '../editor/records'

/** As in the menu, but known only here: nobody has stored them yet. */
export type MenuPreviewCategory = MenuCategory
export type MenuPreviewItem = MenuItem
/** The venue's own, or two that stand in for them in a sample. */
export type MenuPreviewStation = Station

/** What the platform reads off photos of a menu, or why it could read none. */
export type MenuImportResult = ImportedMenu | { success: false; reason: MenuImportReason }

export interface ImportedMenu {
  success?: true
  categories: { name: string; items: ImportedItem[] }[]
}

interface ImportedItem {
  name: string
  shortName?: string | null
  /** Also as it was printed: "12,50". */
  price?: number | string | null
  description?: string | null
  prepTimeMinutes?: number | null
  prepStationId?: string | null
}

type MenuImportReason = 'not_a_menu' | 'unreadable' | 'empty' | 'ai_unconfigured' | (string & {})

/** A whole card, to be stored at once. */
export interface MenuCommit {
  categories: { name: string; vatCode: string | null; items: CommittedItem[] }[]
}

type CommittedItem = Omit<
  MenuItem,
  'id' | 'categoryId' | 'recommendBoost' | 'editVersion' | 'hasPhoto' | 'hasOptions' | 'isSet'
>

/** A name that the platform has cut: the rest stands in the description now. */
export interface ShortenedName {
  from: string
  to: string
}
