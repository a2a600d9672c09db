import { cardIdOf, idOf } from '../../seed/idOf.ts'
import { sharedSeed } from '../../server/sharedSeed.ts'
import type { MenuCategory, MenuItem } from '../records.ts'
import { barCard } from './barCard.ts'
import { categoryQuestions, dishQuestions } from './choices.ts'
import { kitchenCard } from './kitchenCard.ts'
import { readCard } from './readCard.ts'

const alcohol = ['PIWO', 'WINO', 'KOKTAJLE I MOCNIEJSZE']
const coldKitchen = ['PRZYSTAWKI', 'SAŁATKI', 'DESERY']
const unpacked = [...alcohol, 'KAWA I HERBATA', 'LEMONIADY', 'NAPOJE ZIMNE']

/** How things stand in the middle of the evening, and what is special about a dish. */
const special: Record<string, Partial<MenuItem>> = {
  'Zupa rybna': { prepMode: 'batch' },
  'Kaczka z jabłkami': { criticalPortions: 3 },
  'Stek z antrykotu': { minPortions: 10, criticalPortions: 4 },
  'Bigos staropolski': { prepMode: 'batch', reservedForBuffet: 12 },
  // Its recipe isn't written down yet either.
  'Makowiec z lodami': {
    isAvailable: false,
    prepStationId: null,
    prepTimeMinutes: null,
    description: null,
  },
  'Chleb z masłem': { prepStationId: null, prepTimeMinutes: null },
  'Zestaw surówek': { prepTimeMinutes: null },
  // A fondant doesn't survive the ride.
  'Fondant czekoladowy': { channelOverrides: { takeout: 'off', delivery: 'off' } },
  ...resale({
    'Woda gazowana': 'Woda gazowana 0,33 l',
    'Woda niegazowana': 'Woda niegazowana 0,33 l',
    Cola: 'Cola 0,25 l',
    Tonik: 'Tonik 0,25 l',
    'Piwo bezalkoholowe': 'Piwo bezalkoholowe 0,5 l',
    'Porter bałtycki': 'Porter bałtycki 0,33 l',
  }),
}

/** Sold as they were bought, straight from these stock cards. */
function resale(cards: Record<string, string>) {
  const dishes = Object.entries(cards).map(([dish, card]) => [dish, { productId: cardIdOf(card) }])
  return Object.fromEntries(dishes) as Record<string, Partial<MenuItem>>
}

/** Minutes that the dishes of a category take when nobody is in a hurry. */
const minutes: Record<string, number> = {
  PRZYSTAWKI: 10,
  ZUPY: 8,
  PIEROGI: 14,
  'DANIA GŁÓWNE': 22,
  PIZZA: 16,
  BURGERY: 16,
  DESERY: 8,
}

/** The demo venue's menu: a bistro with a bar. */
export const seedMenu = sharedSeed((): MenuCategory[] => {
  const cards = Object.entries({ ...kitchenCard, ...barCard })
  const read = cards.map(([name, card]) => ({ name, items: readCard(card) }))
  const all = read.flatMap(({ items }) => items)
  let fiscalCode = 0
  return read.map(({ name, items }) => ({
    id: idOf(name),
    name,
    vatCode: alcohol.includes(name) ? 'A' : 'B',
    channelsOff: [],
    configurable: name === 'PIZZA',
    portionsEnabled: name === 'ZUPY' || name === 'PIEROGI',
    packaging: unpacked.includes(name) ? [] : [{ productId: boxOf(name), qty: 1 }],
    optionGroups: categoryQuestions(name),
    items: items.map((item) => ({
      ...item,
      isAlcohol: alcohol.includes(name),
      vatCode: alcohol.includes(name) ? 'A' : null,
      prepStationId: stationOf(name),
      prepTimeMinutes: minutes[name] ?? (name in barCard ? 4 : 12),
      isSet: name === 'ZESTAWY',
      // The newest dishes the till doesn't know yet.
      fiscalCode: ++fiscalCode % 8 ? String(fiscalCode) : null,
      optionGroups: dishQuestions(name, item, all),
      ...special[item.name],
    })),
  }))
})

function boxOf(category: string): string {
  if (category === 'ZUPY') return cardIdOf('Pojemnik na zupę z wieczkiem')
  return cardIdOf(category === 'PIZZA' ? 'Pudełko na pizzę 32 cm' : 'Pojemnik obiadowy')
}

function stationOf(category: string): string {
  if (category in barCard) return 'bar'
  return coldKitchen.includes(category) ? 'kitchen-cold' : 'kitchen-hot'
}
