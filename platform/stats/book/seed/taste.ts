import type { MenuItem } from '../../../menu/records.ts'
import { seedMenu } from '../../../menu/seed/menu.ts'
import { chanceOf, type Chance } from '../chance.ts'

/** Dishes that guests know the venue for, and those that hardly anybody asks for. */
const favour: Record<string, number> = {
  'pierogi-ruskie': 5,
  'zurek-na-zakwasie': 5,
  'rosol-z-kury': 4,
  'kaczka-z-jablkami': 6,
  'stek-z-antrykotu': 4,
  'kotlet-schabowy': 5,
  margherita: 4,
  'burger-klasyczny': 4,
  'piwo-jasne-z-beczki': 4,
  'sernik-krakowski': 3,
  'lemoniada-cytrynowa': 3,
  'flat-white': 3,
  'pasztet-z-dziczyzny': 0.2,
  'flaki-po-warszawsku': 0.15,
}

/** Categories by how often one of their dishes is chosen as this course. */
const courses = {
  starter: { przystawki: 2, zupy: 3 },
  main: { 'dania-glowne': 5, pierogi: 2, makarony: 2, pizza: 2, burgery: 2, salatki: 1 },
  side: { dodatki: 1 },
  dessert: { desery: 1 },
  coffee: { 'kawa-i-herbata': 1 },
  soft: { lemoniady: 2, 'napoje-zimne': 3 },
  alcohol: { piwo: 4, wino: 3, 'koktajle-i-mocniejsze': 2 },
  /** What is taken away. */
  quick: { pizza: 4, burgery: 3, pierogi: 3, zupy: 1 },
} satisfies Record<string, Record<string, number>>

export type Course = keyof typeof courses

interface Choice {
  item: MenuItem
  weight: number
}

/**
 * What guests choose off the card that the venue began with, as often as they like it. Reads that
 * card once for a whole book.
 */
export function guestTaste(): (course: Course, chance: Chance) => MenuItem | undefined {
  const menu = new Map(seedMenu().map(({ id, items }) => [id, items]))
  const choices = new Map(
    Object.entries(courses).map(([course, categories]) => [course, choicesOf(menu, categories)]),
  )
  return (course, chance) => chance.pick(choices.get(course) ?? [], ({ weight }) => weight)?.item
}

function choicesOf(menu: ReadonlyMap<string, MenuItem[]>, categories: Record<string, number>) {
  return Object.entries(categories).flatMap(([category, share]): Choice[] => {
    const items = menu.get(category) ?? []
    const sold = items.filter(({ isAvailable, price }) => isAvailable && price > 0)
    const liked = sold.map(({ id }) => favour[id] ?? 0.4 + chanceOf(id).next() * 1.6)
    const total = liked.reduce((sum, weight) => sum + weight, 0)
    return sold.map((item, index) => ({ item, weight: (share * (liked[index] ?? 0)) / total }))
  })
}
