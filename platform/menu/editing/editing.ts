/*
 * Lets owners write the menu's categories, dishes and order, and lets staff read it. The writing
 * routes are built with edit, which announces a change once the write has succeeded. What is sent
 * for a dish goes through stored, which cleans the fields that were given, and then through taxed,
 * for new and changed dishes alike. A changed dish also has its version checked before anything is
 * written.
 */
import type {
  MenuCategory as EditedCategory,
  MenuItem as EditedItem,
  MenuItemInput,
} from '../../../src/menu/editor/records.ts'
import { highestVatCode } from '../../../src/menu/vatRates.ts'
import { stationsOf } from '../../floor/stations.ts'
import { staff, type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import { numberOf, textOf } from '../../server/inputs.ts'
import { checkVersion, nextEdit } from '../../server/staleEdit.ts'
import { without } from '../../server/without.ts'
import { newId } from '../../server/world.ts'
import { owners } from '../../venue/rights.ts'
import { menuChanged } from '../menuChanges.ts'
import { editedItem, editedMenu } from './editedMenu.ts'
import {
  changeCategory,
  changeItem,
  findCategory,
  findDish,
  findItem,
  menuOf,
  moveItem,
  removeCategories,
  removeItems,
} from '../menu.ts'
import type { MenuCategory, MenuItem } from '../records.ts'
import { reorder, type NewOrder } from './reorder.ts'
import { newItem } from '../seed/readCard.ts'
import { splitName } from './splitName.ts'
import { vatRates } from '../vatRates.ts'

/** Whatever is written to the menu, every board hears of it. */
function edit<Body = unknown>(
  method: Endpoint['method'],
  path: string,
  write: (call: StaffCall<Body>) => unknown,
): Endpoint {
  return owners<Body>(method, path, (call) => {
    // A write that throws skips the announcement. The result isn't awaited, so write has to finish
    // its work before it returns.
    const reply = write(call)
    menuChanged(call)
    return reply
  })
}

/**
 * Only the empty text becomes null; 0 and false pass unchanged.
 */
const none = <Value>(value: Value) => (value === '' ? null : value)

/** The fields as they are kept: an empty text clears. */
function stored(input: MenuItemInput): Partial<MenuItem> {
  // These two steer the request and aren't kept on the dish. Fields that weren't sent stay absent
  // from the result, so { price: 40 } can't clear a description. A minimum quantity of 0 is kept
  // as null.
  const fields = without(input, 'categoryId', 'editVersion')
  const { shortName, description, prepStationId, productId, vatCode, minOrderQty } = fields
  return {
    ...fields,
    ...(fields.name !== undefined && { name: textOf(fields.name) }),
    ...(fields.price !== undefined && { price: numberOf(fields.price, 0) }),
    ...(shortName !== undefined && { shortName: none(shortName) }),
    ...(description !== undefined && { description: none(description) }),
    ...(prepStationId !== undefined && { prepStationId: none(prepStationId) }),
    ...(productId !== undefined && { productId: none(productId) }),
    ...(vatCode !== undefined && { vatCode: none(vatCode) }),
    ...(minOrderQty !== undefined && { minOrderQty: minOrderQty || null }),
  }
}

/** Alcohol has the highest rate, whatever its category says. */
function taxed(item: MenuItem): MenuItem {
  // Needs the complete dish: a request may bring only a rate, while isAlcohol is known from what
  // is stored.
  return item.isAlcohol ? { ...item, vatCode: highestVatCode(vatRates) } : item
}

type ItemCall = StaffCall<MenuItemInput>

export function newDish(input: MenuItemInput): MenuItem {
  // The order of the spreads matters: defaults first, then what was sent, then the id and names,
  // which the input can't replace. The name is read even if it is missing, unlike in stored.
  return taxed({
    ...newItem,
    shortName: null,
    description: null,
    allergens: null,
    tags: null,
    look: '',
    price: 0,
    ...stored(input),
    id: newId(),
    name: textOf(input.name),
    englishName: textOf(input.name),
  })
}

function addItem({ venue, body }: ItemCall): EditedItem {
  const { id: categoryId, items } = findCategory(venue, body.categoryId)
  const item = newDish(body)
  // A new dish goes to the end of its category.
  changeCategory(venue, categoryId, { items: [...items, item] })
  return editedItem(categoryId, item)
}

function updateItem({ venue, params, body, user }: ItemCall): EditedItem {
  const item = findItem(venue, params.id)
  const { category } = findDish(venue, item.id)
  // Has to come before any write. It is handed the dish as it stands now, for whoever must compare
  // the two.
  checkVersion(body.editVersion, item, () => editedItem(category.id, item))
  // Looked up before the dish is changed, so a failing search can't leave it half saved. Without a
  // category in the request the dish stays where it is.
  const target = findCategory(venue, body.categoryId ?? category.id)
  // Merged onto the whole dish so that taxed sees both sides: a lower rate sent for a beer still
  // ends as the highest one.
  const change = taxed({ ...item, ...stored(body), ...nextEdit(item, user) })
  const changed = changeItem(venue, item.id, change)
  moveItem(venue, item.id, target.id)
  return editedItem(target.id, changed)
}

export function newCategory(name: string, vatCode: string | null): MenuCategory {
  return {
    id: newId(),
    name,
    vatCode,
    channelsOff: [],
    portionsEnabled: false,
    configurable: false,
    optionGroups: [],
    packaging: [],
    items: [],
  }
}

type CategoryInput = Partial<Omit<EditedCategory, 'id' | 'sortOrder' | 'items'>>

export const menuEditingEndpoints: Endpoint[] = [
  staff('GET', '/menu', ({ venue }) => editedMenu(venue)),
  staff('GET', '/vat-rates', () => vatRates),
  staff('GET', '/stations', ({ venue }) => stationsOf(venue)),

  edit<CategoryInput>('POST', '/menu/categories', ({ venue, body }) => {
    const category = newCategory(textOf(body.name), body.vatCode || null)
    // Added to the menu's own array, so the new category comes last.
    menuOf(venue).push(category)
    return { id: category.id }
  }),

  edit<CategoryInput>('PATCH', '/menu/categories/:id', ({ venue, params, body }) => {
    const { name, vatCode, channelsOff, configurable, portionsEnabled } = body
    // An empty rate is kept as null. An empty list of channels is still written and opens them all
    // again, while a null list is ignored.
    changeCategory(venue, params.id, {
      ...(name !== undefined && { name: textOf(name) }),
      ...(vatCode !== undefined && { vatCode: vatCode || null }),
      ...(channelsOff && { channelsOff }),
      ...(configurable !== undefined && { configurable }),
      ...(portionsEnabled !== undefined && { portionsEnabled }),
    })
  }),

  edit('DELETE', '/menu/categories/:id', ({ venue, params }) =>
    removeCategories(venue, [findCategory(venue, params.id)]),
  ),
  edit('DELETE', '/menu', ({ venue }) => removeCategories(venue, menuOf(venue))),

  edit('POST', '/menu/items', addItem),
  edit('PATCH', '/menu/items/:id', updateItem),
  edit('DELETE', '/menu/items/:id', ({ venue, params }) => {
    // The search by id comes first; removeItems then needs the category that holds the dish.
    const item = findItem(venue, params.id)
    removeItems(venue, findDish(venue, item.id).category, [item])
  }),

  edit<NewOrder>('POST', '/menu/reorder', reorder),

  staff<{ name?: unknown }>('POST', '/menu/name-split', ({ body }) => splitName(textOf(body.name))),
]
