/*
 * Proposes recipes and, in separate calls, applies what the cook accepted. Bases come from a fixed
 * list and become semi-finished products with batch recipes; dishes are read from their menu
 * descriptions; drinks that look bought are tied to stock cards instead. Proposing writes nothing.
 * Applying changes the data first and then announces the change, once for the whole request.
 */
import type { BaseProposal, GeneratedBases, GeneratedDishes } from '../../src/recipes/records.ts'
import { editItem, findCategory, findItem } from '../menu/menu.ts'
import { menuChanged } from '../menu/menuChanges.ts'
import type { MenuItem } from '../menu/records.ts'
import { Refusal, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { textOf, textsOf } from '../server/inputs.ts'
import type { Venue } from '../server/world.ts'
import { addCard } from '../stock/cardEditing.ts'
import { activeCards } from '../stock/cards.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { recipeEditors } from './access.ts'
import { readRecipe } from './estimate.ts'
import { ingredientsOf } from './ingredients.ts'
import { addIngredient, ingredientNamed } from './library.ts'
import { mostAlike } from './likeness.ts'
import { batchRecipesOf, dishRecipesOf } from './recipes.ts'
import { proposedBases } from './seed/bases.ts'

function proposeBases(venue: Venue): GeneratedBases {
  // One name already in the library empties the whole proposal, so applied bases don't come up
  // again.
  const isNew = ({ name }: BaseProposal) => !ingredientNamed(venue, name)
  // Lines point to other bases by their place, so it is all of them or none.
  const bases = proposedBases.every(isNew) ? proposedBases : []
  return {
    bases: bases.map((base) => ({
      ...base,
      lines: base.lines.map((line) => {
        // A line keeps its id only if the library knows the name; the rest stay bare and are
        // created on applying.
        const ingredientId = ingredientNamed(venue, line.name)?.id
        return { ...line, ...(ingredientId && { ingredientId }) }
      }),
    })),
    note: bases.length ? 'Sosy i farsze z karty, policzone na jeden garnek.' : '',
  }
}

/** Makes products of the bases, with their recipes and the ingredients that are missing. */
function applyBases({ venue, body }: StaffCall<{ bases?: BaseProposal[] }>) {
  const { bases = [] } = body
  const names = bases.map(({ name }) => textOf(name))
  // The second half catches repeats within the request: in "Sos, Sos" the one at place 1 is first
  // found at place 0, so it counts as taken.
  const isTaken = (name: string, index: number) =>
    ingredientNamed(venue, name) !== undefined || names.indexOf(name) !== index
  // All names are checked before the first product is added, so a refusal leaves nothing half
  // made.
  if (names.some(isTaken)) throw new Refusal(409, 'INGREDIENT_NAME_TAKEN')
  // Every product is made before any recipe is, because a line may point to a base further down
  // the list. The order matches that of the bases, which baseIndex relies on.
  const created = bases.map(({ unit, batchYield = null }, index) =>
    addIngredient(venue, {
      name: names[index] ?? '',
      unit,
      batchYield,
      categorySlug: 'semi-finished',
      isSemiFinished: true,
    }),
  )
  const rawCreated: string[] = []
  const ingredientFor = ({
    ingredientId,
    baseIndex,
    name,
    unit,
  }: BaseProposal['lines'][number]) => {
    // The place in the request wins, then the id, then the name. Only when all three fail is a raw
    // ingredient added and reported.
    const known =
      (baseIndex === undefined ? undefined : created[baseIndex]) ??
      ingredientsOf(venue).get(ingredientId ?? '') ??
      ingredientNamed(venue, name)
    if (known) return known.id
    rawCreated.push(name)
    return addIngredient(venue, { name: textOf(name), unit }).id
  }
  for (const [index, { lines }] of bases.entries()) {
    const recipe = lines.map((line) => {
      return { ingredientId: ingredientFor(line), quantity: line.quantity ?? 0 }
    })
    // The yield is null here because the product itself carries it as batchYield.
    batchRecipesOf(venue).set(created[index]?.id ?? '', {
      lines: recipe,
      recipeYield: null,
      editVersion: 1,
      history: [],
    })
  }
  return { created: created.map(({ name }) => ({ name })), rawCreated }
}

/** A bottle of a size that nobody pours by hand. */
function looksBought({ description }: MenuItem): boolean {
  // The word boundary keeps longer numbers out: "330 ml" matches, "1330 ml" doesn't. A dish
  // without a description counts as not bought.
  return /\b(250|330|500) ml/.test(description ?? '')
}

/** Reads the recipes of a category off what the menu tells of its dishes. */
function proposeDishes(venue: Venue, categoryId: unknown): GeneratedDishes {
  const { name, items } = findCategory(venue, categoryId)
  const library = ingredientsOf(venue)
  // Sets, dishes already sold from a stock card and dishes with recipe lines are passed over. A
  // recipe with no lines counts as none, so such a dish is still open.
  const open = items.filter(
    (item) => !item.isSet && !item.productId && !dishRecipesOf(venue).get(item.id)?.lines.length,
  )
  const cooked = open.filter((item) => !looksBought(item))
  const dishes = cooked.flatMap((item) => {
    const { lines } = readRecipe(library, { mode: 'new', text: item.description ?? '' })
    // Lines that match no ingredient of the library are dropped, and the names shown are the
    // library's, not the menu's wording.
    const known = lines.flatMap((line) => {
      const ingredient = library.get(line.ingredientId ?? '')
      if (!ingredient) return []
      return { ...line, name: ingredient.name, isSemiFinished: ingredient.isSemiFinished }
    })
    // A dish left with no known line isn't proposed but counted as silent: 5 cooked dishes with 3
    // proposals give 2.
    return known.length ? { menuItemId: item.id, name: item.name, lines: known } : []
  })
  return {
    category: name,
    dishes,
    resale: open.filter(looksBought).map((item) => ({ menuItemId: item.id, name: item.name })),
    silent: cooked.length - dishes.length,
  }
}

/** Sells a dish straight from the card of its name, or from a new one that has no stock yet. */
function sellAsBought({ venue, user }: StaffCall, id: string) {
  const { name } = findItem(venue, id)
  const bottles = activeCards(venue).filter(({ servedDirect }) => servedDirect)
  // Only cards that are served directly compete by likeness, so a kitchen ingredient of a similar
  // name isn't picked. A new card is added only when none is alike.
  const card = mostAlike(bottles, name) ?? addCard(venue, { name, servedDirect: true })
  editItem(venue, id, { productId: card.id }, user)
  return { menuItemId: id, name }
}

export const wizardEndpoints: Endpoint[] = [
  recipeEditors('POST', '/menu/recipes/generate/bases', ({ venue }) => proposeBases(venue)),

  recipeEditors<{ bases?: BaseProposal[] }>(
    'POST',
    '/menu/recipes/generate/bases/apply',
    (call) => {
      const result = applyBases(call)
      stockChanged(call)
      return result
    },
  ),

  recipeEditors<{ categoryId?: unknown }>(
    'POST',
    '/menu/recipes/generate/dishes',
    ({ venue, body }) => proposeDishes(venue, body.categoryId),
  ),

  recipeEditors<{ menuItemIds?: unknown }>(
    'POST',
    '/menu/recipes/generate/resale/apply',
    (call) => {
      // Both notices follow the whole batch: the dishes now point to cards, and some of those
      // cards may be new.
      const linked = textsOf(call.body.menuItemIds).map((id) => sellAsBought(call, id))
      menuChanged(call)
      stockChanged(call)
      return { linked }
    },
  ),
]
