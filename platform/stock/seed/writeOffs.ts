/*
 * Makes up the write-offs of the last ninety days from three sources: dishes spoilt or eaten by
 * the crew, supplies used up, and goods that the approved stocktakes found missing. Each source
 * returns records that carry their age in days. seedWriteOffs puts them together, sorts them by
 * that age and only then replaces it with a point in time. The shortages are derived from the
 * seeded stocktakes, so a change there shows up here too.
 */
import { roundMoney } from '../../../src/core/money.ts'
import type { WriteOff } from '../../../src/stock/losses/records.ts'
import { nameOf } from '../../seed/people.ts'
import { newId } from '../../server/world.ts'
import { approvedCounts } from './approvedCounts.ts'

/**
 * A write-off before it has an id and a time: daysAgo takes the place of createdAt until the
 * sorting is done.
 */
type Told = Omit<WriteOff, 'id' | 'createdAt' | 'stockDeducted'> & { daysAgo: number }

/**
 * Also the number of dish records, as there is one for each day.
 */
const daysBehind = 90

interface LostDish {
  name: string
  quantity: number
  /** What one portion costs the venue, and the guest. */
  cost: number
  price: number
  stationName: string
  createdByName: string
  comment: string
}

/**
 * Cost and price are for one portion, in this order. Both are plain numbers, so the compiler won't
 * notice if they are swapped. The account is a key that nameOf turns into a person's name.
 */
function lost(
  [name, quantity, cost, price]: [string, number, number, number],
  [account, comment]: [account: string, comment: string],
  stationName = 'Kuchnia gorąca',
): LostDish {
  return { name, quantity, cost, price, createdByName: nameOf(account), comment, stationName }
}

/** What happens to dishes, over and over: every other day one of these. */
const accidents = [
  lost(['Żurek na zakwasie', 2, 4.7, 28], ['waiter', 'Taca się przechyliła przy stoliku 12']),
  lost(['Stek z antrykotu', 1, 48.8, 98], ['kitchen', 'Przesmażony']),
  lost(['Lemoniada malinowa', 3, 3.4, 18], ['bar', 'Stłuczone szklanki'], 'Bar'),
  lost(['Kaczka z jabłkami', 2, 30, 69], ['two', 'Pomylone zamówienie']),
  lost(['Sernik krakowski', 6, 3.5, 25], ['kitchen', 'Po terminie'], 'Kuchnia zimna'),
  lost(['Zupa rybna', 3, 9.2, 32], ['kitchen', 'Po terminie']),
  lost(['Margherita', 3, 5.4, 32], ['cook', 'Przypalone']),
]

/** What the crew eats before the evening. */
const crewMeals = [
  lost(['Pierogi ruskie', 6, 5.2, 32], ['manager', 'Obiad dla zmiany']),
  lost(['Gołąbki w sosie pomidorowym', 8, 5, 36], ['manager', 'Obiad dla zmiany']),
  lost(['Spaghetti carbonara', 8, 6.5, 39], ['manager', 'Obiad dla zmiany']),
]

const supplies: Told[] = [
  {
    type: 'supply',
    name: 'Płyn do zmywarki',
    quantity: 1,
    unit: 'opak',
    costValue: 72.36,
    saleValue: 0,
    comment: 'Zmywak',
    createdByName: 'Piotr',
    stationName: '',
    daysAgo: 1,
  },
  {
    type: 'supply',
    name: 'Ręczniki papierowe',
    quantity: 6,
    unit: 'szt',
    costValue: 31.7,
    saleValue: 0,
    comment: 'Sala i taras',
    createdByName: 'Kasia',
    stationName: '',
    daysAgo: 6,
  },
]

/** What the stocktakes found missing. */
function shortages(): Told[] {
  // Surpluses and exact counts are left out. A shortage has a negative difference and value, so
  // both signs are turned: 1.4 missing is written off as a quantity of 1.4 with a positive cost.
  return approvedCounts().flatMap(({ daysAgo, goods }) =>
    goods
      .filter(({ difference }) => difference < 0)
      .map(({ card: { name, unit }, difference, value }) => ({
        type: 'shortage' as const,
        name,
        unit,
        quantity: -difference,
        costValue: -value,
        saleValue: 0,
        comment: '',
        createdByName: nameOf('manager'),
        stationName: '',
        daysAgo,
      })),
  )
}

function dishLosses(): Told[] {
  return Array.from({ length: daysBehind }, (_, index): Told[] => {
    // Even indexes are waste and odd ones crew meals, so the two take turns day by day, beginning
    // with waste yesterday.
    const [type, dishes] =
      index % 2 ? (['staff', crewMeals] as const) : (['waste', accidents] as const)
    // Halving the index moves each list on by one at each of its turns: 0, 2 and 4 take the first
    // three accidents, 1, 3 and 5 the three meals. Index 14 is back at the first accident, index 7
    // at the first meal.
    const dish = dishes[Math.floor(index / 2) % dishes.length]
    if (!dish) return []
    // Cost and price per portion are taken out here, because a write-off carries the totals
    // instead.
    const { cost, price, quantity, ...told } = dish
    // Two portions of żurek at 4.7 and 28 come to a cost of 9.4 and a sale value of 56.
    const worth = {
      costValue: roundMoney(cost * quantity),
      saleValue: roundMoney(price * quantity),
    }
    return [{ type, ...told, quantity, unit: 'szt', ...worth, daysAgo: index + 1 }]
  }).flat()
}

/** What was lost in the last months, the newest first. */
export function seedWriteOffs(): WriteOff[] {
  // Has to sort while daysAgo is still there, since the next step drops it. The sort is stable, so
  // on the same day dishes come before supplies, and supplies before shortages.
  return [...dishLosses(), ...supplies, ...shortages()]
    .sort((one, other) => one.daysAgo - other.daysAgo)
    .map(({ daysAgo, ...writeOff }) => ({
      ...writeOff,
      id: newId(),
      stockDeducted: true,
      createdAt: new Date(Date.now() - daysAgo * 24 * 3_600_000).toISOString(),
    }))
}
