import { round3, roundMoney } from '../../../src/core/money.ts'
import type { StockCard } from '../records.ts'
import { seedCards } from './cards.ts'

/** What was found of each good, against what the books said. */
export type Found = readonly (readonly [name: string, difference: number])[]

/** Every other week somebody counts what is dear. */
const found: { daysAgo: number; goods: Found }[] = [
  {
    daysAgo: 5,
    goods: [
      ['Rum biały', -1],
      ['Mąka pszenna', 0],
    ],
  },
  {
    daysAgo: 19,
    goods: [
      ['Antrykot sezonowany', -1.4],
      ['Gin', -1],
      ['Masło', 0.5],
      ['Kawa ziarnista', 0],
    ],
  },
  {
    daysAgo: 33,
    goods: [
      ['Filet z łososia', -1.2],
      ['Wódka ziemniaczana', -2],
      ['Polędwiczka wieprzowa', 0.4],
    ],
  },
  {
    daysAgo: 47,
    goods: [
      ['Whisky torfowa', -1],
      ['Ser dojrzewający', -0.6],
    ],
  },
  {
    daysAgo: 61,
    goods: [
      ['Polędwica wołowa', -1.5],
      ['Oliwa', 1],
    ],
  },
  {
    daysAgo: 75,
    goods: [
      ['Rum biały', -1],
      ['Kawa ziarnista', -1],
    ],
  },
]

export interface FoundGood {
  card: StockCard
  difference: number
  /** What the difference cost the venue, or brought it. */
  value: number
}

export function foundGoods(goods: Found): FoundGood[] {
  return goods.map(([name, difference]) => {
    const card = seedCards().find((one) => one.name === name)
    if (!card) throw new Error(`No card of ${name}`)
    return { card, difference, value: roundMoney(round3(difference) * (card.unitPrice ?? 0)) }
  })
}

/** The stocktakes that somebody has said yes to, the latest first. */
export function approvedCounts(): { daysAgo: number; goods: FoundGood[] }[] {
  return found.map(({ daysAgo, goods }) => ({ daysAgo, goods: foundGoods(goods) }))
}
