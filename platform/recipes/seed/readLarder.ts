import type { BaseUnit } from '../../../src/recipes/records.ts'
import { idOf } from '../../seed/idOf.ts'
import { larder, otherGoods } from './larder.ts'

/** One line of the larder. */
export interface Good {
  id: string
  name: string
  category: string
  /** In which recipes count it; null when none takes it. */
  unit: BaseUnit | null
  quantity: number
  stockUnit: string
  /** What one stock unit holds, where the units themselves don't say it. */
  perUnit?: number
  /** Gross, for one stock unit. */
  price: number
  allergens: string[]
  marks: { min?: number; par?: number; pack?: number; until?: number }
}

export function readLarder(): Good[] {
  return Object.entries({ ...larder, ...otherGoods }).flatMap(([category, goods]) =>
    goods
      .trim()
      .split('\n')
      .map((row) => readGood(category, row)),
  )
}

function readGood(category: string, row: string): Good {
  const [name = '', unit, stock = '', price, notes = ''] = row.split('|').map((cell) => cell.trim())
  const [quantity, stockUnit = '', perUnit] = stock.split(' ')
  const words = notes.split(' ').filter(Boolean)
  const numbers = words.filter((word) => word.includes('=')).map((word) => word.split('='))
  return {
    id: idOf(name),
    name,
    category,
    unit: unit === 'g' || unit === 'ml' || unit === 'pcs' ? unit : null,
    quantity: Number(quantity),
    stockUnit,
    ...(perUnit && { perUnit: Number(perUnit) }),
    price: Number(price),
    allergens: words.filter((word) => !word.includes('=')),
    marks: Object.fromEntries(numbers.map(([key, value]) => [key, Number(value)])),
  }
}
