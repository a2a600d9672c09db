import type { MenuCategory, MenuItem } from '../records.ts'
import { barCard } from './barCard.ts'
import { categoryQuestions, dishQuestions } from './choices.ts'
import { kitchenCard } from './kitchenCard.ts'
import { idOf, readCard } from './readCard.ts'

const alcohol = ['PIWO', 'WINO', 'KOKTAJLE I MOCNIEJSZE']
const coldKitchen = ['PRZYSTAWKI', 'SAŁATKI', 'DESERY']
const unpacked = [...alcohol, 'KAWA I HERBATA', 'LEMONIADY', 'NAPOJE ZIMNE']

/** How things stand in the middle of the evening. */
const tonight: Record<string, Partial<MenuItem>> = {
  'Zupa rybna': { portions: 0 },
  'Kaczka z jabłkami': { portions: 3, engClass: 'star' },
  'Stek z antrykotu': { portions: 9, engClass: 'star' },
  'Bigos staropolski': { portions: 14, reservedForBuffet: 12 },
  'Makowiec z lodami': { isAvailable: false },
  'Żurek na zakwasie': { engClass: 'star' },
  'Pierogi ruskie': { engClass: 'plow' },
  'Rosół z kury': { engClass: 'plow' },
  'Pasztet z dziczyzny': { engClass: 'puzzle' },
  'Flaki po warszawsku': { engClass: 'dog' },
  // A fondant doesn't survive the ride.
  'Fondant czekoladowy': { channelOverrides: { takeout: 'off', delivery: 'off' } },
}

/** What guests order most, the very first first. */
const favourites = [
  'Żurek na zakwasie',
  'Pierogi ruskie',
  'Kotlet schabowy',
  'Piwo jasne z beczki',
  'Rosół z kury',
  'Margherita',
  'Lemoniada cytrynowa',
  'Kaczka z jabłkami',
  'Szarlotka na ciepło',
  'Cappuccino',
]

/** The demo venue's menu: a bistro with a bar. */
export function seedMenu(): MenuCategory[] {
  const cards = Object.entries({ ...kitchenCard, ...barCard })
  const read = cards.map(([name, card]) => ({ name, items: readCard(card) }))
  const all = read.flatMap(({ items }) => items)
  return read.map(({ name, items }) => ({
    id: idOf(name),
    name,
    configurable: name === 'PIZZA',
    portionsEnabled: name === 'ZUPY' || name === 'PIEROGI',
    ...(!unpacked.includes(name) && { packagingPrice: name === 'PIZZA' ? 2.5 : 1.5 }),
    optionGroups: categoryQuestions(name),
    items: items.map((item) => ({
      ...item,
      isAlcohol: alcohol.includes(name),
      prepStationId: stationOf(name),
      sold: favourites.toReversed().indexOf(item.name) + 1,
      optionGroups: dishQuestions(name, item, all),
      ...tonight[item.name],
    })),
  }))
}

function stationOf(category: string): string {
  if (category in barCard) return 'bar'
  return coldKitchen.includes(category) ? 'kitchen-cold' : 'kitchen-hot'
}
