/*
 * Turns the stored menu into the form its editors read, without the fields that only the platform
 * needs. The order number of a category is its position at the time of reading. The editing routes
 * also use editedItem alone, to answer with a single dish.
 */
import type {
  MenuCategory as EditedCategory,
  MenuItem as EditedItem,
} from '../../../src/menu/editor/records.ts'
import { without } from '../../server/without.ts'
import type { Venue } from '../../server/world.ts'
import { menuOf } from '../menu.ts'
import { hasPhoto } from '../photos.ts'
import type { MenuItem } from '../records.ts'

/** What only the platform needs of a dish. */
const innerFields = [
  'englishName',
  'optionGroups',
  'packaging',
  'fiscalCode',
  'look',
  'photo',
  'edited',
] as const

export function editedItem(categoryId: string, item: MenuItem): EditedItem {
  // Photo and questions are removed here, so both flags are taken from the full dish. Questions
  // that come from the category don't count for hasOptions.
  return {
    ...without(item, ...innerFields),
    categoryId,
    hasPhoto: hasPhoto(item),
    hasOptions: item.optionGroups.length > 0,
  }
}

/** The menu as its editors see it. */
export function editedMenu(venue: Venue): EditedCategory[] {
  return menuOf(venue).map((category, sortOrder) => {
    const { id, name, vatCode, channelsOff, portionsEnabled, configurable, items } = category
    return {
      id,
      name,
      vatCode,
      channelsOff,
      portionsEnabled,
      configurable,
      sortOrder,
      items: items.map((item) => editedItem(id, item)),
    }
  })
}
