/*
 * Proposes recipes for a service's dishes and stores the ones sent back. The first endpoint
 * answers with what propose makes of a guess from the card or the ingredients, and leaves the
 * dishes as they are. The second takes its lines from the request, without comparing them to an
 * earlier proposal; apply picks the dishes and keepLines writes each recipe, adding unknown
 * ingredients to the library. When that leaves no dish of an event without a recipe, the event's
 * purchases are counted from then on.
 */
import type {
  BuffetRecipeApplyResult,
  BuffetRecipeInput,
  BuffetRecipeProposal,
  BuffetRecipeProposalLine,
} from '../../src/buffet/assistant/records.ts'
import type { BuffetCategory } from '../../src/buffet/menu/records.ts'
import type { RecipeLineInput } from '../../src/recipes/records.ts'
import { allItems } from '../menu/menu.ts'
import { ingredientsOf } from '../recipes/ingredients.ts'
import { addIngredient, ingredientNamed } from '../recipes/library.ts'
import { mostAlike } from '../recipes/likeness.ts'
import { portionOf } from '../recipes/recipes.ts'
import { Refusal, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, numberOf, textOf, textsOf } from '../server/inputs.ts'
import type { Venue } from '../server/world.ts'
import { hasCard } from '../stock/cards.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { management } from '../venue/rights.ts'
import { countPurchases } from './purchases.ts'
import { hasRecipe } from './recipes.ts'
import { buffetMenuOf, dishesOf, type StoredDish } from './store.ts'

/** More are asked or stored in several requests. */
const mostAsked = 25
const mostStored = 50

/** What such a dish is rounded off with; few venues have thought of it. */
const finish: Readonly<Record<BuffetCategory, BuffetRecipeProposalLine>> = {
  hot: { name: 'Mieszanka ziół', qty: 2, unit: 'g' },
  cold: { name: 'Kiełki do dekoracji', qty: 5, unit: 'g' },
  bakery: { name: 'Masło porcjowane', qty: 1, unit: 'szt' },
  drinks: { name: 'Słomka', qty: 1, unit: 'szt' },
}

/** The recipe of the card's dish that sounds most like it, or else the ingredient that does. */
function guessRecipe(venue: Venue, { name }: StoredDish): RecipeLineInput[] {
  // Dishes without a written recipe are sifted out before the names are compared, or the closest
  // name could win and have no lines to offer.
  const written = allItems(venue).filter(({ id }) => portionOf(venue, id).length)
  const dish = mostAlike(written, name)
  if (dish) return portionOf(venue, dish.id).slice(0, 3)
  const ingredient = mostAlike(ingredientsOf(venue).values(), name)
  if (!ingredient) return []
  // There is no recipe to take an amount from, so a fixed one is given: 1 for an ingredient
  // counted in pieces, 60 of any other unit.
  return [{ ingredientId: ingredient.id, quantity: ingredient.unit === 'pcs' ? 1 : 60 }]
}

function propose(venue: Venue, dish: StoredDish): BuffetRecipeProposal[] {
  const known = guessRecipe(venue, dish).flatMap(({ ingredientId, quantity: qty }) => {
    const ingredient = ingredientsOf(venue).get(ingredientId)
    if (!ingredient) return []
    const { name, unit, isSemiFinished: semi } = ingredient
    // A missing stock card is flagged just for ingredients that aren't semi-finished, the same
    // ones coverageOf looks at when it counts noCard.
    return { ingredientId, name, qty, unit, noCard: !semi && !hasCard(venue, ingredientId), semi }
  })
  // Of the soup of the day nobody knows what it will be.
  if (!known.length || dish.name.endsWith(' dnia')) return []
  // One known line becomes two and two become three; three stay as they are. The added line has no
  // ingredientId, unlike those found by guessRecipe.
  const lines = known.length < 3 ? [...known, finish[dish.category]] : known
  return [{ itemId: dish.id, itemName: dish.name, lines }]
}

/** Stores what fits into the dish's recipe, and creates the ingredients that are missing. */
function keepLines(venue: Venue, dish: StoredDish, lines: BuffetRecipeInput['lines']) {
  // Keyed by ingredient, so that two lines of the same one add up: 30 g and 20 g are stored as a
  // single line of 50 g.
  const recipe = new Map<string, number>()
  const created: { name: string }[] = []
  let skippedLines = 0
  for (const line of lines) {
    const name = textOf(line.name)
    const unit = choiceOf(line.unit, ['g', 'ml', 'pcs'])
    const qty = numberOf(line.qty, 0.01)
    // The id goes first and the name is tried when the id is missing or unknown. An ingredient is
    // created after both have failed.
    let ingredient = ingredientsOf(venue).get(line.ingredientId ?? '')
    ingredient ??= ingredientNamed(venue, name)
    if (!ingredient) {
      ingredient = addIngredient(venue, { name, unit })
      created.push({ name })
    }
    // Units aren't converted. A line in ml for an ingredient kept in g is left out of the recipe
    // and counted as skipped.
    if (ingredient.unit === unit) recipe.set(ingredient.id, (recipe.get(ingredient.id) ?? 0) + qty)
    else skippedLines++
  }
  dish.recipe = [...recipe].map(([ingredientId, quantity]) => ({ ingredientId, quantity }))
  return { created, skippedLines }
}

function apply({ venue, params, body }: StaffCall<{ proposals?: BuffetRecipeInput[] }>) {
  const { proposals = [] } = body
  if (proposals.length > mostStored) throw new Refusal(400, 'BAD_REQUEST')
  const dishes = dishesOf(venue, params.id ?? '')
  const createdIngredients: { name: string }[] = []
  const counts = { saved: 0, skipped: 0, skippedLines: 0, noCardLines: 0, semiLines: 0 }
  for (const { itemId, lines } of proposals) {
    const dish = dishes.find(({ id }) => id === itemId)
    // A dish of another service, or one that has a recipe by now, is passed over, so that a late
    // answer doesn't replace what somebody wrote in the meantime.
    if (!dish || hasRecipe(venue, dish)) {
      counts.skipped++
      continue
    }
    const { created, skippedLines } = keepLines(venue, dish, lines)
    createdIngredients.push(...created)
    counts.skippedLines += skippedLines
    // A dish can lose all its lines to wrong units; its recipe is then empty and it counts as
    // skipped, not saved.
    counts[dish.recipe.length ? 'saved' : 'skipped']++
    // Counts stored ingredients, after equal ones were merged, and not the lines that were sent.
    for (const { ingredientId } of dish.recipe) {
      if (ingredientsOf(venue).get(ingredientId)?.isSemiFinished) counts.semiLines++
      else if (!hasCard(venue, ingredientId)) counts.noCardLines++
    }
  }
  return { ...counts, createdIngredients } satisfies BuffetRecipeApplyResult
}

export const recipeAssistantEndpoints: Endpoint[] = [
  management<{ itemIds?: unknown }>('POST', '/buffet/services/:id/recipes/ai', (call) => {
    const { venue, params, body } = call
    const ids = textsOf(body.itemIds)
    if (ids.length > mostAsked) throw new Refusal(400, 'BAD_REQUEST')
    // Ids that aren't among this service's dishes drop out without an error.
    const asked = dishesOf(venue, params.id ?? '').filter(({ id }) => ids.includes(id))
    return { proposals: asked.flatMap((dish) => propose(venue, dish)) }
  }),

  management<{ proposals?: BuffetRecipeInput[] }>(
    'POST',
    '/buffet/services/:id/recipes/ai/apply',
    (call) => {
      // Has to run before the check below, which looks at the recipes it has just stored.
      const result = apply(call)
      const { venue, params, publish } = call
      // The id in the path may be a service's or an event's, and just an event has purchases to
      // count. Lead days set earlier are kept, as countPurchases is called without new ones.
      const event = buffetMenuOf(venue).events.find(({ id }) => id === params.id)
      if (event && dishesOf(venue, event.id).every((dish) => hasRecipe(venue, dish))) {
        countPurchases(event)
      }
      publish('buffet.changed')
      publish('shopping.changed')
      if (result.createdIngredients.length) stockChanged(call)
      return result
    },
  ),
]
