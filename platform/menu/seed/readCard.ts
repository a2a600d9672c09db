import type { MenuItem } from '../records.ts'

const tags = ['vege', 'vegan', 'spicy', 'gluten_free', 'lactose_free']

/** Reads the dishes of one category off a card. */
export function readCard(card: string): MenuItem[] {
  return card.trim().split('\n').map(readDish)
}

function readDish(row: string): MenuItem {
  const [name = '', shortName = '', price, description, marks = '', look = '', englishName = ''] =
    row.split('|').map((cell) => cell.trim())
  const words = marks.split(' ').filter(Boolean)
  return {
    id: idOf(name),
    name,
    shortName,
    englishName,
    price: Number(price),
    ...(description && { description }),
    allergens: words.filter((word) => !tags.includes(word)),
    tags: words.filter((word) => tags.includes(word)),
    isAlcohol: false,
    isAvailable: true,
    portions: null,
    prepStationId: null,
    optionGroups: [],
    look,
    sold: 0,
  }
}

/** A readable id: "Pierogi z kaczką" is "pierogi-z-kaczka". */
export function idOf(...names: string[]): string {
  return names
    .join(' ')
    .toLowerCase()
    .replaceAll('ł', 'l')
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
}
