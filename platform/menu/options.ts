/*
 * Reads and replaces the option groups that belong to a dish or to a whole category. Reads add
 * thumbnails on the way out without storing them. Writes send the complete list, which is matched
 * by name with the stored groups to keep their ids, and then takes their place.
 */
import type { MenuOption, OptionGroup, OptionGroupInput } from '../../src/menu/editor/records.ts'
import { staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { listOf } from '../server/inputs.ts'
import { newId, type Venue } from '../server/world.ts'
import { owners } from '../venue/rights.ts'
import { changeCategory, changeItem, findCategory, findDish, findItem } from './menu.ts'
import { menuChanged } from './menuChanges.ts'
import { optionThumb } from './photos.ts'

interface GroupsBody {
  groups?: OptionGroupInput[]
}

/**
 * Builds copies, so the stored groups stay free of thumbnails. With a category id each group is
 * marked as coming from there, which tells it from the dish's own.
 */
function shown(venue: Venue, groups: readonly OptionGroup[], fromCategoryId?: string) {
  return groups.map((group) => ({
    ...group,
    ...(fromCategoryId && { fromCategoryId }),
    options: group.options.map((option) => ({
      ...option,
      ...(option.photoId && { photoThumb: optionThumb(venue, option) }),
    })),
  }))
}

/**
 * The groups as they are sent, which have no ids: by their names they keep those they had, else an
 * order that somebody is just putting together would lose its choices.
 */
function withIds(old: readonly OptionGroup[], groups: readonly OptionGroupInput[]): OptionGroup[] {
  return groups.map((group) => {
    // Options are looked up only within the group of the same name, so renaming a group gives new
    // ids to the group and to all its options.
    const known = old.find(({ name }) => name === group.name)
    const options = group.options.map((option): MenuOption => {
      const same = known?.options.find(({ name }) => name === option.name)
      const menuItemRefId = same?.menuItemRefId
      // The order of the spreads decides: a sent isDefault replaces the false, while the id and a
      // stored menuItemRefId come last and win over whatever was sent.
      return {
        isDefault: false,
        ...option,
        id: same?.id ?? newId(),
        ...(menuItemRefId && { menuItemRefId }),
      }
    })
    return { ...group, id: known?.id ?? newId(), options }
  })
}

/**
 * Both PUT endpoints read their groups through here, so this is also the one place that announces
 * their change.
 */
function sentGroups(call: StaffCall<GroupsBody>): OptionGroupInput[] {
  const groups = listOf(call.body.groups)
  menuChanged(call)
  return groups
}

export const optionEndpoints: Endpoint[] = [
  staff('GET', '/menu/items/:id/options', ({ venue, params }) => {
    // A dish deleted under an open order still gets its options, which findItem would refuse.
    const { category, item } = findDish(venue, params.id)
    return [...shown(venue, item.optionGroups), ...shown(venue, category.optionGroups, category.id)]
  }),

  staff('GET', '/menu/categories/:id/options', ({ venue, params }) =>
    shown(venue, findCategory(venue, params.id).optionGroups),
  ),

  owners<GroupsBody>('PUT', '/menu/items/:id/options', (call) => {
    // Looked up first, so an unknown dish is refused before sentGroups announces anything.
    const { id, optionGroups } = findItem(call.venue, call.params.id)
    changeItem(call.venue, id, { optionGroups: withIds(optionGroups, sentGroups(call)) })
  }),

  owners<GroupsBody>('PUT', '/menu/categories/:id/options', (call) => {
    const { id, optionGroups } = findCategory(call.venue, call.params.id)
    changeCategory(call.venue, id, { optionGroups: withIds(optionGroups, sentGroups(call)) })
  }),
]
