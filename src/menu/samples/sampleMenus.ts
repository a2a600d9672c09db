import type { SampleItem, SampleKey, SampleMenu } from './sampleCountries'

const cards = import.meta.glob<string>('./cards/*.txt', {
  query: '?raw',
  import: 'default',
  eager: true,
})

/** A whole menu for each country, in its own language and money. */
export const sampleMenus = Object.fromEntries(
  Object.entries(cards).map(([path, card]) => [path.slice('./cards/'.length, -4), readCard(card)]),
) as Record<SampleKey, SampleMenu>

/**
 * "kitchen: Soups" begins a category that the kitchen cooks; each line below it is a dish:
 * name | price | minutes | description, and what isn't known is left out.
 */
function readCard(card: string): SampleMenu {
  const categories: SampleMenu['categories'] = []
  let station: SampleItem['station'] = 'kitchen'
  for (const line of card.trim().split('\n')) {
    const [, place, heading] = /^(kitchen|bar): (.+)$/.exec(line) ?? []
    if (heading) {
      station = place === 'bar' ? 'bar' : 'kitchen'
      categories.push({ name: heading, items: [] })
    } else {
      categories.at(-1)?.items.push(readItem(line, station))
    }
  }
  return { categories }
}

function readItem(line: string, station: SampleItem['station']): SampleItem {
  const [name = '', price, minutes, description] = line.split('|').map((cell) => cell.trim())
  return {
    name,
    price: Number(price),
    station,
    ...(minutes && { prepTimeMinutes: Number(minutes) }),
    ...(description && { description }),
  }
}
