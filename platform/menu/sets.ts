/*
 * Keeps a set menu as an ordinary menu item with isSet on, whose option groups are its slots.
 * Reading turns the groups into slots with slotOf, and saving turns slots back into groups through
 * readSet and groupOf. Both writing endpoints read the whole body before they touch the menu, so a
 * refused slot leaves nothing half saved, and they announce the change at the end.
 */
import type { MenuSet, MenuSetSlot, OptionGroup } from '../../src/menu/editor/records.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { numberOf, textOf } from '../server/inputs.ts'
import { nextEdit } from '../server/staleEdit.ts'
import { newId, type Venue } from '../server/world.ts'
import { owners } from '../venue/rights.ts'
import {
  changeCategory,
  changeItem,
  findCategory,
  findDish,
  findItem,
  isOnCard,
  moveItem,
} from './menu.ts'
import { menuChanged } from './menuChanges.ts'
import { newItem } from './seed/readCard.ts'

/** A slot is a question whose answers are dishes. */
function slotOf({ name, options }: OptionGroup): MenuSetSlot {
  // Options that point to no dish are dropped. A surcharge of 0 is left out of the slot, and
  // groupOf reads a missing one as 0 again.
  const choices = options.flatMap(({ menuItemRefId: menuItemId, priceDelta }) =>
    menuItemId ? { menuItemId, ...(priceDelta && { surcharge: priceDelta }) } : [],
  )
  return { name, choices }
}

function groupOf(
  venue: Venue,
  { name, choices }: MenuSetSlot,
  old: readonly OptionGroup[],
): OptionGroup {
  // Ids survive an edit: a group is recognised by the name of its slot, then each option by its
  // dish within that group. Renaming a slot therefore gives new ids to the group and to all its
  // options.
  const known = old.find((group) => group.name === name)
  const options = choices.map(({ menuItemId, surcharge = 0 }) => {
    if (!isOnCard(venue, menuItemId)) throw new Refusal(400, 'SET_CHOICE_NOT_FOUND')
    const { item } = findDish(venue, menuItemId)
    if (item.isSet) throw new Refusal(400, 'SET_NESTED_FORBIDDEN')
    const same = known?.options.find(({ menuItemRefId }) => menuItemRefId === menuItemId)
    return {
      id: same?.id ?? newId(),
      name: item.name,
      priceDelta: surcharge,
      isDefault: false,
      isActive: true,
      menuItemRefId: menuItemId,
    }
  })
  return { id: known?.id ?? newId(), name, selectionType: 'single', required: true, options }
}

type SetCall = StaffCall<Partial<MenuSet>>

function readSet({ venue, body }: SetCall, old: readonly OptionGroup[] = []) {
  const { slots = [] } = body
  // One empty slot is enough to refuse the set, as every slot becomes a required question and
  // nobody could answer it.
  if (!slots.length || slots.some(({ choices }) => !choices.length)) {
    throw new Refusal(400, 'BAD_REQUEST')
  }
  return {
    name: textOf(body.name),
    price: numberOf(body.price, 0),
    optionGroups: slots.map((slot) => groupOf(venue, slot, old)),
  }
}

export const setEndpoints: Endpoint[] = [
  staff('GET', '/menu/sets/:id', ({ venue, params }): MenuSet => {
    const { category, item } = findDish(venue, params.id)
    const { name, price, optionGroups } = item
    return { name, price, categoryId: category.id, slots: optionGroups.map(slotOf) }
  }),

  owners<Partial<MenuSet>>('POST', '/menu/sets', (call) => {
    const { venue, body } = call
    const { id, items } = findCategory(venue, body.categoryId)
    const set = readSet(call)
    // After readSet there is a first slot with at least one choice, so the set gets its station
    // from that dish.
    const [firstDish] = body.slots?.[0]?.choices ?? []
    // Later entries win: the groups from set replace the empty list of newItem, and isSet replaces
    // its false.
    const item = {
      ...newItem,
      ...set,
      id: newId(),
      isSet: true,
      englishName: set.name,
      shortName: null,
      description: null,
      allergens: null,
      tags: null,
      look: '',
      // Somebody has to see that there is something to cook.
      prepStationId: findDish(venue, firstDish?.menuItemId).item.prepStationId,
    }
    changeCategory(venue, id, { items: [...items, item] })
    menuChanged(call)
    return { id: item.id }
  }),

  owners<Partial<MenuSet>>('PUT', '/menu/sets/:id', (call) => {
    const { venue, params, body, user } = call
    const item = findItem(venue, params.id)
    const { category } = findDish(venue, item.id)
    // Without a category in the body the set stays where it is. The target is looked up before the
    // item changes.
    const target = findCategory(venue, body.categoryId ?? category.id)
    // The present groups go along so that groupOf can reuse their ids.
    const set = readSet(call, item.optionGroups)
    changeItem(venue, item.id, { ...set, ...nextEdit(item, user) })
    moveItem(venue, item.id, target.id)
    menuChanged(call)
  }),
]
