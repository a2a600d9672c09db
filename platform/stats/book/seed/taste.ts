import type { MenuItem } from '../../../menu/records.ts'
import { seedMenu } from '../../../menu/seed/menu.ts'
import { chanceOf, type Chance } from '../chance.ts'

/** Dishes that guests know the venue for, and those that hardly anybody asks for. */
const favour: Record<string, number> = {
  'pierogi-ruskie': 5,
  'zurek-na-zakwasie': 7,
  'rosol-z-kury': 4,
  'kaczka-z-jablkami': 8,
  'stek-z-antrykotu': 8,
  'tatar-wolowy': 5,
  'deska-serow-i-wedlin': 3,
  'kotlet-schabowy': 5,
  margherita: 4,
  'burger-klasyczny': 4,
  'piwo-jasne-z-beczki': 4,
  'sernik-krakowski': 3,
  'lemoniada-cytrynowa': 3,
  'flat-white': 3,
  'pasztet-z-dziczyzny': 0.2,
  'flaki-po-warszawsku': 0.15,
  // Sets for the evening and for children: lunch is what people come for.
  'kolacja-dla-dwojga': 0,
  'zestaw-malego-glodomora': 0,
}

/** How often a dish of each category is chosen as this course. */
const courses = {
  starter: { przystawki: 3, zupy: 3 },
  main: { 'dania-glowne': 10, pierogi: 2, makarony: 1, pizza: 2, burgery: 3, salatki: 1 },
  lunch: { zestawy: 1 },
  child: { 'dla-dzieci': 1 },
  side: { dodatki: 1 },
  dessert: { desery: 1 },
  coffee: { 'kawa-i-herbata': 1 },
  soft: { lemoniady: 2, 'napoje-zimne': 3 },
  alcohol: { piwo: 4, wino: 4, 'koktajle-i-mocniejsze': 3 },
  /** What is taken away. */
  quick: { pizza: 4, burgery: 4, pierogi: 3, 'dania-glowne': 2 },
} satisfies Record<string, Record<string, number>>

export type Course = keyof typeof courses

/** What somebody chooses as a course. */
export type GuestTaste = (course: Course, chance: Chance) => MenuItem | undefined

/** Off the card that the venue began with, which is read once for a whole book. */
export function guestTaste(): GuestTaste {
  const menu = new Map(seedMenu().map(({ id, items }) => [id, items]))
  const choices = new Map(
    Object.entries(courses).map(([course, categories]) => [course, choicesOf(menu, categories)]),
  )
  return (course, chance) => {
    let left = chance.next()
    const taken = choices.get(course) ?? []
    return (taken.find(({ share }) => (left -= share) < 0) ?? taken.at(-1))?.item
  }
}

function choicesOf(menu: ReadonlyMap<string, MenuItem[]>, categories: Record<string, number>) {
  const parts = Object.values(categories).reduce((sum, part) => sum + part, 0)
  return Object.entries(categories).flatMap(([category, part]) => {
    const items = menu.get(category) ?? []
    const sold = items.filter(({ id, isAvailable }) => isAvailable && favour[id] !== 0)
    const liked = sold.map(({ id }) => favour[id] ?? 0.4 + chanceOf(id).next() * 1.6)
    const total = liked.reduce((sum, liking) => sum + liking, 0)
    return sold.map((item, index) => ({
      item,
      share: (part * (liked[index] ?? 0)) / total / parts,
    }))
  })
}
