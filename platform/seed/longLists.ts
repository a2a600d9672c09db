import { changeCategory, menuOf } from '../menu/menu.ts'
import { shareThumbnail } from '../menu/photos.ts'
import { planOf } from '../prep/tasks.ts'
import { ingredientsOf } from '../recipes/ingredients.ts'
import { newId, type Venue } from '../server/world.ts'
import { activeCards, cardsOf } from '../stock/cards.ts'

/** As many more as are missing, each after the next of those that are there. */
function more<Model, Copy>(
  models: readonly Model[],
  wanted: number,
  copy: (model: Model, number: number) => Copy,
): Copy[] {
  return Array.from({ length: Math.max(0, wanted - models.length) }, (_, index) => {
    const model = models[index % models.length]
    return model === undefined ? [] : [copy(model, models.length + index)]
  }).flat()
}

/** Fills the card up with more of what is on it. */
export function lengthenMenu(venue: Venue, dishes: number) {
  const card = menuOf(venue).flatMap(({ id, items }) => items.map((item) => ({ id, item })))
  const copies = more(card, dishes, ({ id, item }, number) => {
    const copy = { ...item, id: `${item.id}-${number}`, name: `${item.name} ${number}` }
    shareThumbnail(venue, item.id, copy.id)
    return { id, item: copy }
  })
  for (const { id, items } of menuOf(venue)) {
    const added = copies.filter((one) => one.id === id).map(({ item }) => item)
    changeCategory(venue, id, { items: [...items, ...added] })
  }
}

/** The store room gets more cards of what it has. */
export function fillStore(venue: Venue, cards: number) {
  const copies = more(activeCards(venue), cards, (card, number) => {
    return { ...card, id: newId(), name: `${card.name} ${number}` }
  })
  for (const card of copies) cardsOf(venue).set(card.id, card)
}

/** The hot kitchen has to make so much ahead today, and has it on its screen. */
export function fillPlan(venue: Venue, tasks: number) {
  const products = [...ingredientsOf(venue).values()].filter((one) => one.isSemiFinished)
  const planned = Array.from({ length: tasks }, (_, index) => {
    const product = products[index % products.length]
    if (!product) return []
    return {
      id: newId(),
      refType: 'semi' as const,
      ingredientId: product.id,
      name: `${product.name} ${index + 1}`,
      quantity: 1 + (index % 9),
      unit: 'kg',
      targetTime: `${12 + (index % 12)}:${index % 2 ? '30' : '00'}`,
      note: '',
      stationId: 'kitchen-hot',
      released: true,
    }
  })
  planOf(venue).tasks.push(...planned.flat())
}
