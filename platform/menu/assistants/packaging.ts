/*
 * Proposes takeaway packaging for the menu's categories and stores what the owner accepts.
 * Proposing picks a box for each category by its name, adds one bag for the order and links them
 * to stock cards of the same name. Applying first checks the whole input, then makes the missing
 * cards, links them to the categories and puts the bag in the venue's settings. Groups and bag
 * refer to products by their position in the list, so that order must survive the trip to the
 * owner and back.
 */
import type {
  PackagingAiGroup,
  PackagingAiInput,
  PackagingAiItem,
  PackagingAiProduct,
  PackagingAiReply,
  PackagingAiResult,
} from '../../../src/menu/assistants/records.ts'
import { packageUnits } from '../../../src/stock/units.ts'
import { idOf } from '../../seed/idOf.ts'
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import { numberOf, textOf } from '../../server/inputs.ts'
import type { Venue } from '../../server/world.ts'
import { addCard } from '../../stock/cardEditing.ts'
import { activeCards, findCard } from '../../stock/cards.ts'
import { stockChanged } from '../../stock/stockChanges.ts'
import { channelsOf } from '../../venue/channels.ts'
import { owners } from '../../venue/rights.ts'
import { changeSettings } from '../../venue/settings.ts'
import { changeCategory, findCategory, menuOf } from '../menu.ts'
import { menuChanged } from '../menuChanges.ts'

interface Box {
  /** Words in the names of the categories that go out in it; the first that fits counts. */
  dishes: RegExp
  name: string
  usedFor: string
  why: string
}

/**
 * The order decides: the last pattern fits any name and would take everything if it stood earlier.
 */
const boxes: readonly Box[] = [
  {
    dishes: /pizz/,
    name: 'Pudełko na pizzę 32 cm',
    usedFor: 'pizza na wynos',
    why: 'Pizza jedzie płasko, każda w swoim pudełku.',
  },
  {
    dishes: /zup/,
    name: 'Pojemnik na zupę z wieczkiem',
    usedFor: 'zupy i wywary',
    why: 'Zupa musi dojechać szczelnie zamknięta.',
  },
  {
    dishes: /kaw|herbat|lemoniad|napoj|sok/,
    name: 'Kubek z wieczkiem',
    usedFor: 'napoje nalewane na miejscu',
    why: 'Napoje z baru nalewamy do kubka.',
  },
  {
    dishes: /salat/,
    name: 'Miska na sałatkę z pokrywką',
    usedFor: 'sałatki, żeby się nie zgniotły',
    why: 'W pojemniku obiadowym liście więdną i się gniotą.',
  },
  {
    dishes: /./,
    name: 'Pojemnik obiadowy',
    usedFor: 'dania, przystawki i desery',
    why: 'Jedna porcja mieści się w jednym pojemniku.',
  },
]
/**
 * Kept apart from the boxes because it goes with the order and not with a category.
 */
const bag = { name: 'Torba papierowa', usedFor: 'całe zamówienie' }

function propose(venue: Venue): PackagingAiResult {
  // Bottles need no box, and alcohol never leaves the house.
  const packed = menuOf(venue).filter(({ items }) =>
    items.some(({ isAlcohol, productId }) => !isAlcohol && !productId),
  )
  // Gives the position in the full list of boxes, which is not yet the productIndex of the reply.
  const boxFor = (name: string) => boxes.findIndex(({ dishes }) => dishes.test(idOf(name)))
  const boxOf = new Map(packed.map(({ id, name }) => [id, boxFor(name)]))
  // Each box once, however many categories share it, in the order of the list above.
  const used = boxes.filter((_, index) => [...boxOf.values()].includes(index))
  const cards = activeCards(venue)
  // The bag comes last and only if there is a box at all, which is why its index below is
  // used.length.
  const products = [...used, ...(used.length ? [bag] : [])].map(({ name, usedFor }) => {
    // Found by its exact name. Without a card the product has no productId, and that is the sign
    // for apply to make one.
    const card = cards.find((one) => one.name === name)
    const product: PackagingAiProduct = { name, unit: card?.unit ?? 'szt', usedFor }
    return card ? { ...product, productId: card.id } : product
  })
  const groups = packed.flatMap(({ id, name }): PackagingAiGroup[] => {
    const box = boxes[boxOf.get(id) ?? -1]
    if (!box) return []
    // Counted among the used boxes: with only pizza and salad on the menu, the salad bowl is
    // fourth in the full list but has productIndex 1, and the bag has 2.
    const items = [{ productIndex: used.indexOf(box), qty: 1 }]
    return [{ categoryId: id, category: name, items, why: box.why }]
  })
  return {
    products,
    groups,
    bag: used.length ? { productIndex: used.length, qty: 1 } : null,
    note: '',
  }
}

function apply(venue: Venue, input: Partial<PackagingAiInput>): PackagingAiReply {
  const { products = [], groups = [], bag: orderBag } = input
  // All or nothing: what doesn't fit is told before anything is made.
  for (const { productId, name } of products) {
    // An existing product must have its card, a new one must have a name.
    if (productId) findCard(venue, productId)
    else textOf(name)
  }
  for (const { categoryId } of groups) findCategory(venue, categoryId)
  const named = [...groups.flatMap(({ items }) => items), ...(orderBag ? [orderBag] : [])]
  // Each index must lead to a product that was sent. A quantity of 0 is refused as well, since it
  // counts as false here.
  if (named.some(({ productIndex, qty }) => !products[productIndex] || !numberOf(qty, 0))) {
    throw new Refusal(400, 'BAD_REQUEST')
  }

  const created: PackagingAiReply['created'] = []
  // One id for each product in the same order, known or newly made, so a productIndex can be
  // looked up here directly.
  const ids = products.map(({ productId, name, unit }) => {
    if (productId) return productId
    // A unit that isn't among the package units becomes 'szt'.
    const known = packageUnits.find((one) => one === unit) ?? 'szt'
    const card = addCard(venue, { name, unit: known, categorySlug: 'packaging' })
    created.push({ id: card.id, name: card.name })
    return card.id
  })
  const link = ({ productIndex, qty }: PackagingAiItem) => {
    return { productId: ids[productIndex] ?? '', qty }
  }
  // The list sent becomes the category's packaging; categories that aren't named keep theirs.
  for (const { categoryId, items } of groups) {
    changeCategory(venue, categoryId, { packaging: items.map(link) })
  }
  // Without a bag in the input the settings stay as they are.
  if (orderBag) {
    const { productId, qty } = link(orderBag)
    changeSettings(venue, { packagingBagProductId: productId, packagingBagQty: qty })
  }
  return { created, linked: groups.length }
}

export const packagingAssistantEndpoints: Endpoint[] = [
  staff('GET', '/menu/packaging/ai/context', ({ venue }) => ({
    takeout: channelsOf(venue).salesChannels.includes('takeout'),
  })),

  owners('POST', '/menu/packaging/ai/generate', ({ venue }) => propose(venue)),

  owners<Partial<PackagingAiInput>>('POST', '/menu/packaging/ai/apply', (call) => {
    const reply = apply(call.venue, call.body)
    menuChanged(call)
    // The stock has changed only if cards were made; linking existing ones concerns the menu
    // alone.
    if (reply.created.length) stockChanged(call)
    return reply
  }),
]
