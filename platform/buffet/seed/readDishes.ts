import type { BuffetCategory, BuffetHandler } from '../../../src/buffet/menu/records.ts'
import { readLines } from '../../recipes/seed/readLines.ts'
import { newId } from '../../server/world.ts'
import type { StoredDish } from '../store.ts'

const categories: Record<string, BuffetCategory> = {
  ciepłe: 'hot',
  zimne: 'cold',
  pieczywo: 'bakery',
  napoje: 'drinks',
}

const handlers: Record<string, BuffetHandler> = {
  kuchnia: 'kitchen',
  bufet: 'buffet',
  bar: 'bar',
}

export const plainDish = {
  prepStationId: null,
  productId: null,
  menuItemRefId: null,
  weekdays: null,
  active: true,
  serveOffsetMin: null,
  prepMinutes: null,
  skippedLines: [],
}

/**
 * Dishes as a list tells them: name | kind | who makes it | what one guest takes | share of the
 * guests | recipe of one portion | minutes after the beginning, where it is served later.
 */
export function readBuffetDishes(serviceId: string, text: string): StoredDish[] {
  return text
    .trim()
    .split('\n')
    .map((row) => {
      const [name = '', kind = '', handler = '', portion = '', take, recipe = '', later] = row
        .split('|')
        .map((cell) => cell.trim())
      const [amount, unit] = portion.split(' ')
      return {
        ...plainDish,
        id: newId(),
        serviceId,
        name,
        category: categories[kind] ?? 'hot',
        handledBy: handlers[handler] ?? 'kitchen',
        portionPerCover: Number(amount) || null,
        portionUnit: unit === 'ml' || unit === 'szt' || unit === 'porcja' ? unit : 'g',
        takeRate: Number(take) || 100,
        recipe: recipe ? readLines(recipe) : [],
        serveOffsetMin: Number(later) || null,
      }
    })
}
