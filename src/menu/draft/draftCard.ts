/*
 * Turns a menu that was read from pages into categories and dishes of the preview, filling in
 * defaults for what an import doesn't tell. Ids come from the caller, so the draft's numbering
 * stays in the caller's hands.
 */
import { parseTypedNumber } from '@/components/fields/numberEntry'
import { assignPreviewShortName } from '../names/shortName'
import type { ImportedMenu, MenuPreviewCategory, MenuPreviewItem } from './records'

export const newCategory: Omit<MenuPreviewCategory, 'id' | 'name' | 'items'> = {
  vatCode: null,
  channelsOff: [],
  portionsEnabled: false,
  configurable: false,
  sortOrder: 0,
}

/**
 * Has a value for every field but the id, so a dish can be made from just the few that are known.
 */
export const newItem: Omit<MenuPreviewItem, 'id'> = {
  categoryId: '',
  name: '',
  shortName: null,
  price: 0,
  description: null,
  prepTimeMinutes: null,
  prepStationId: null,
  isAvailable: true,
  portionsDisabled: false,
  allergens: null,
  tags: null,
  productId: null,
  vatCode: null,
  channelOverrides: null,
  isAlcohol: false,
  recommendBoost: 'auto',
  minOrderQty: null,
  prepMode: 'to_order',
  excludeFromPromotions: false,
  editVersion: 0,
  hasPhoto: false,
  hasOptions: false,
  isSet: false,
}

/** Makes a draft of a menu that was read somewhere; the kitchen can tell its dishes apart. */
export function draftCard(
  menu: ImportedMenu,
  newId: (kind: 'c' | 'i') => string,
): MenuPreviewCategory[] {
  // The names come from the whole card and not from one category, because a short name must not
  // occur twice anywhere on it.
  const names = menu.categories.flatMap(({ items }) => items.map(({ name }) => ({ name })))
  return menu.categories.map(({ name, items }) => {
    // Taken before the dishes are made, since they carry it as their categoryId.
    const id = newId('c')
    // A price passes through text, so 9 and '12,50' are read the same way, and a missing or
    // unreadable one becomes 0. Empty descriptions and stations become null, but a preparation
    // time of 0 is kept.
    return {
      ...newCategory,
      id,
      name,
      items: items.map((item) => ({
        ...newItem,
        id: newId('i'),
        categoryId: id,
        name: item.name,
        shortName: assignPreviewShortName(item.name, item.shortName, names),
        price: parseTypedNumber(String(item.price ?? '')) ?? 0,
        description: item.description || null,
        prepTimeMinutes: item.prepTimeMinutes ?? null,
        prepStationId: item.prepStationId || null,
      })),
    }
  })
}
