/*
 * Turns the text card of one menu category into dishes, one row for each. The row gives the names,
 * price, marks and look, and newItem is spread last to fill in the rest, so a key added there
 * under the name of a cell would override that cell.
 */
import { idOf } from '../../seed/idOf.ts'
import type { MenuItem } from '../records.ts'

/** What a dish is until somebody says more. */
export const newItem = {
  prepTimeMinutes: null,
  prepStationId: null,
  isAvailable: true,
  portionsDisabled: false,
  productId: null,
  vatCode: null,
  channelOverrides: null,
  isAlcohol: false,
  recommendBoost: 'auto',
  minOrderQty: null,
  prepMode: 'to_order',
  excludeFromPromotions: false,
  isSet: false,
  editVersion: 1,
  optionGroups: [],
  packaging: null,
  fiscalCode: null,
  minPortions: 5,
  criticalPortions: 0,
  stockMonitored: true,
} satisfies Partial<MenuItem>

const tags = ['vege', 'vegan', 'spicy', 'gluten_free', 'lactose_free']

/** Reads the dishes of one category off a card. */
export function readCard(card: string): MenuItem[] {
  return card.trim().split('\n').map(readDish)
}

function readDish(row: string): MenuItem {
  // Cells at the end may be left out, except the price: without it Number gives NaN.
  const [name = '', shortName = '', price, description, marks = '', look = '', englishName = ''] =
    row.split('|').map((cell) => cell.trim())
  // The marks share one cell: 'vege milk' gives the tag vege and the allergen milk, and a misspelt
  // tag lands among the allergens.
  const words = marks.split(' ').filter(Boolean)
  return {
    id: idOf(name),
    name,
    shortName,
    englishName,
    price: Number(price),
    description: description || null,
    allergens: words.filter((word) => !tags.includes(word)),
    tags: words.filter((word) => tags.includes(word)),
    look,
    ...newItem,
  }
}
