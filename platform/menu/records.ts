import type {
  MenuCategory as EditedCategory,
  MenuItem as EditedItem,
  OptionGroup,
  PackagingLink,
} from '../../src/menu/editor/records.ts'
import type { Edit } from '../server/staleEdit.ts'

/**
 * The menu as the venue keeps it: editors, boards and stations get views of it. Records are
 * replaced, never changed, since worlds share those that nobody has touched.
 */
export interface MenuCategory extends Omit<EditedCategory, 'sortOrder' | 'items'> {
  /** Asked with every dish of the category, after the dish's own. */
  optionGroups: OptionGroup[]
  /** What one of its dishes is packed in. */
  packaging: PackagingLink[]
  items: MenuItem[]
}

type ViewFields = 'categoryId' | 'hasPhoto' | 'hasOptions'

export interface MenuItem extends Omit<EditedItem, ViewFields> {
  englishName: string
  optionGroups: OptionGroup[]
  /** Null: packed as its category says. */
  packaging: PackagingLink[] | null
  /** Under which number the separate till knows it. */
  fiscalCode: string | null
  /** A drawing that stands in for its photo: a name and its colours. Empty without one. */
  look: string
  /** The photo itself, as a data URL. */
  photo?: string
  /** Portions kept for a buffet group. */
  reservedForBuffet?: number
  /** From how many portions on its goods are bought, and from how many somebody is asked. */
  minPortions: number
  criticalPortions: number
  stockMonitored: boolean
  edited?: Edit
}
